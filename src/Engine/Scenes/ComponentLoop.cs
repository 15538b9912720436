/*
 * Sorts components into one list per hook and runs those lists from stages registered with the
 * application. Adding a component puts it in the lists for the hooks its class overrides, found by
 * reflection and cached per type. Each stage runs the shared starting list before its own work.
 * Disabling removes nothing here: a list drops an inactive component the next time it runs.
 */
using System.Reflection;

namespace Games.Quillmoor.Engine.Scenes;

[Flags]
enum FrameHooks
{
    None = 0,
    Start = 1,
    FixedUpdate = 2,
    Update = 4,
    LateUpdate = 8,
}

/// <summary>Calls the per-frame hooks. A component is listed only for those that its class overrides.</summary>
sealed class ComponentLoop
{
    static readonly Dictionary<Type, FrameHooks> Overrides = [];

    readonly HookList starting = new(FrameHooks.Start);
    readonly HookList[] lists;
    float unsteppedTime;

    public ComponentLoop(Application application)
    {
        HookList fixedUpdate = new(FrameHooks.FixedUpdate),
            update = new(FrameHooks.Update),
            lateUpdate = new(FrameHooks.LateUpdate);
        lists = [starting, fixedUpdate, update, lateUpdate];

        application.Register(new Stage(FramePhase.FixedUpdate, starting, () => RunFixedSteps(fixedUpdate)));
        application.Register(new Stage(FramePhase.Update, starting, update.Run));
        application.Register(
            new Stage(
                FramePhase.LateUpdate,
                starting,
                () =>
                {
                    lateUpdate.Run();
                    // Starts what was enabled since this stage began, without waiting for the next
                    // frame's first stage.
                    starting.Run();
                }
            )
        );
    }

    public void Add(Component component)
    {
        var hooks = HooksOf(component.GetType());
        foreach (var list in lists)
        {
            if ((hooks & list.Hook) != 0)
                list.Add(component);
        }
    }

    void RunFixedSteps(HookList list)
    {
        // The remainder carries over: with a fixed step of 0.02, a frame of 0.05 runs two steps
        // and leaves 0.01; a shorter frame may run none.
        for (unsteppedTime += Time.Delta; unsteppedTime >= Time.FixedDelta; unsteppedTime -= Time.FixedDelta)
            list.Run();
    }

    static FrameHooks HooksOf(Type type)
    {
        if (Overrides.TryGetValue(type, out var hooks))
            return hooks;

        foreach (var hook in Enum.GetValues<FrameHooks>())
        {
            var method = type.GetMethod($"On{hook}", BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes);
            // The lookup yields the most derived declaration, so an override inherited from an
            // intermediate class counts too.
            if (method is not null && method.DeclaringType != typeof(Component))
                hooks |= hook;
        }

        return Overrides[type] = hooks;
    }

    sealed class Stage(FramePhase phase, HookList starting, Action run) : EngineSystem
    {
        public override FramePhase Phase => phase;

        protected internal override void Tick()
        {
            starting.Run();
            run();
        }
    }

    sealed class HookList(FrameHooks hook)
    {
        readonly List<Component> components = [];

        public FrameHooks Hook => hook;

        public void Add(Component component)
        {
            // The flag outlasts disabling until the next run, so a component toggled off and on in
            // between is not listed twice.
            if ((component.Listed & hook) != 0)
                return;

            component.Listed |= hook;
            components.Add(component);
        }

        public void Run()
        {
            var kept = 0;
            // The count is read afresh each time, so components added by a hook are visited in
            // this same pass.
            for (var i = 0; i < components.Count; i++)
            {
                var component = components[i];
                component.Run(hook);
                // Survivors move down over dropped entries, in order; starting entries are always
                // dropped, as they run once.
                if (component.IsActiveAndEnabled && hook != FrameHooks.Start)
                    components[kept++] = component;
                else
                    component.Listed &= ~hook;
            }

            components.RemoveRange(kept, components.Count - kept);
        }
    }
}
