/*
 * Checks the order in which components receive their hooks, from injection to destruction, and
 * when scenes and components release what they hold. The calls list is bound as an instance in the
 * engine, so every Probe gets it by injection and writes its object's name and the hook. Taken
 * returns what has gathered and empties the list, so a test compares one stage at a time.
 */
namespace Games.Quillmoor.Engine.Tests.Core;

public class LifeCycleTests
{
    readonly List<string> calls = [];

    [Fact]
    public void ASubtreeIsInjectedWholeBeforeAnyOfItWakes()
    {
        using var engine = NewEngine();
        var hidden = Probed("hidden");
        // Deactivated before it is added, so it is injected with the rest but does not wake.
        hidden.SetActive(false);
        var root = Probed("root").WithChildren(Probed("child"), hidden);
        Assert.Empty(calls);

        engine.Add(root);
        // Injection reaches the whole subtree first; then each active object is created and
        // enabled, parent before child.
        Assert.Equal(
            "root inject, child inject, hidden inject, root create, root enable, child create, child enable",
            Taken()
        );

        engine.Step();
        // A stage finishes for the whole tree before the next begins, so the child has started
        // before the root updates.
        Assert.Equal("root start, child start, root update, child update, root late, child late", Taken());

        root.Destroy();
        // The hidden probe gets its destroy although it had no create, because injection may
        // already have handed it something to release.
        Assert.Equal("root disable, child disable, root destroy, child destroy, hidden destroy", Taken());
        Assert.False(hidden.Exists());
    }

    [Fact]
    public void AComponentThatNeverWokeReleasesWhatItWasGiven()
    {
        using var engine = NewEngine();
        var holder = new Holder();
        var hidden = new SceneObject("hidden", holder);
        hidden.SetActive(false);
        engine.Add(new SceneObject("root").WithChildren(hidden)).Destroy();

        Assert.True(holder.Given.IsDisposed);
    }

    [Fact]
    public void TogglingRunsTheHooksAtOnceAndNeverUpdatesTwice()
    {
        using var engine = NewEngine();
        var probe = engine.Add(Probed("a")).GetComponent<Probe>()!;
        // This frame uses up the first start and update, and Taken drops them, leaving just the
        // effect of toggling.
        engine.Step();
        Taken();

        probe.Enabled = false;
        probe.Enabled = true;
        engine.Step();

        Assert.Equal("a disable, a enable, a update, a late", Taken());
    }

    [Fact]
    public void ASceneInheritsSharedServicesAndDisposesItsOwnWhenUnloaded()
    {
        var own = new BooleanDisposable();
        var menu = new SceneTemplate(
            "Menu",
            scene =>
            {
                // Nothing in the scene asks for this object, so Eager has it made on loading. The
                // scene then owns it and disposes it on unloading.
                scene.Bindings.Factory(_ => own).Eager();
                // The probe's list is bound in the engine and not in the scene, so its injection
                // shows that the scene inherits.
                scene.Add(Probed("menu"));
            }
        );
        using var engine = new TestEngine(bindings => bindings.Instance(calls), menu);

        var load = engine.Application.Scenes.LoadAsync("Menu", held: true);
        // While activation is withheld, frames pass without the probe even being injected.
        engine.Step(3);
        Assert.Empty(calls);

        load.AllowActivation = true;
        var scene = engine.Run(load.Completion);
        Assert.Contains("menu enable", calls);

        engine.Application.Scenes.Unload(scene);
        Assert.Contains("menu destroy", calls);
        Assert.True(own.IsDisposed);
    }

    [Fact]
    public void AFailingHookIsLoggedAndTheFrameGoesOn()
    {
        using var engine = NewEngine();
        engine.ExpectError("broken");
        // Added ahead of the probe, so a frame cut short by the exception would lack the probe's
        // update.
        engine.Add(new Broken());
        engine.Add(Probed("a"));

        engine.Step();

        Assert.True(engine.HasLogged("broken"));
        Assert.Contains("a update", calls);
    }

    TestEngine NewEngine() => new(bindings => bindings.Instance(calls));

    static SceneObject Probed(string name) => new(name, new Probe());

    string Taken()
    {
        var taken = string.Join(", ", calls);
        calls.Clear();
        return taken;
    }

    sealed class Broken : Component
    {
        protected override void OnUpdate() => throw new InvalidOperationException("broken");
    }

    sealed class Holder : Component
    {
        public BooleanDisposable Given { get; } = new();

        /// <summary>
        /// Runs even if the component's object was inactive all its life.
        /// </summary>
        protected override void OnDestroyed() => Given.Dispose();
    }

    sealed class Probe : Component
    {
        [Inject]
        List<string> calls = null!;

        /// <summary>
        /// Writes through the injected list, so fields must be filled before injected methods run.
        /// </summary>
        [Inject]
        void Initialise() => Note("inject");

        protected override void OnCreated() => Note("create");

        protected override void OnEnabled() => Note("enable");

        protected override void OnStart() => Note("start");

        protected override void OnUpdate() => Note("update");

        protected override void OnLateUpdate() => Note("late");

        protected override void OnDisabled() => Note("disable");

        protected override void OnDestroyed() => Note("destroy");

        void Note(string hook) => calls.Add($"{SceneObject.Name} {hook}");
    }
}
