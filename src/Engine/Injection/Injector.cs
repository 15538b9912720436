using System.Reflection;

namespace Games.Quillmoor.Engine.Injection;

/// <summary>
/// Orders the filling of new objects, for a container and all its children. Every member of every object in a cycle is
/// set before any of their injected methods runs, and a dependency's methods run before its dependant's.
/// </summary>
sealed class Injector
{
    readonly Queue<Job> fresh = new();
    readonly List<Job> filled = [];
    readonly List<Type> underConstruction = [];
    readonly List<(Type Wanted, Action Fill)> postponed = [];
    int filling;

    public object Construct(Type type, Func<object> create)
    {
        underConstruction.Add(type);
        try
        {
            return create();
        }
        finally
        {
            underConstruction.RemoveAt(underConstruction.Count - 1);
        }
    }

    public void Enqueue(object instance, Container container, Action<object>? onCreated = null) =>
        fresh.Enqueue(new(instance, container, onCreated));

    /// <summary>Fills what has been made since the last call, and initialises it unless a cycle is still open.</summary>
    public void Settle()
    {
        while (fresh.TryDequeue(out var job))
            WhileFilling(() => Fill(job));

        while (postponed.FindIndex(member => !IsUnderConstruction(member.Wanted)) is >= 0 and var index)
        {
            var member = postponed[index];
            postponed.RemoveAt(index);
            WhileFilling(member.Fill);
        }

        while (filling == 0 && postponed.Count == 0 && filled.Count > 0)
        {
            // Taken as a batch: a method that resolves something must not start its own dependants' methods.
            var batch = filled.ToArray();
            filled.Clear();
            foreach (var job in batch)
                Initialise(job);
        }
    }

    void WhileFilling(Action fill)
    {
        filling++;
        try
        {
            fill();
        }
        finally
        {
            filling--;
        }
    }

    void Fill(Job job)
    {
        var plan = InjectionPlan.For(job.Instance.GetType());
        foreach (var (need, set) in plan.Members)
        {
            Supply(
                need,
                job.Container,
                value =>
                {
                    if (value is not null)
                        set(job.Instance, value);
                }
            );
        }

        foreach (var method in plan.Methods)
            job.Calls.Add((method, SupplyArguments(method, job.Container)));
        filled.Add(job);
    }

    object?[] SupplyArguments(MethodInfo method, Container container)
    {
        var parameters = method.GetParameters();
        var arguments = new object?[parameters.Length];
        foreach (var parameter in parameters)
            Supply(InjectionPlan.NeedOf(parameter), container, value => arguments[parameter.Position] = value);
        return arguments;
    }

    void Supply(Dependency need, Container container, Action<object?> take)
    {
        if (IsUnderConstruction(need.Type))
            postponed.Add((need.Type, () => take(container.Supply(need))));
        else
            take(container.Supply(need));
    }

    bool IsUnderConstruction(Type wanted) =>
        underConstruction.Exists(type =>
            wanted.IsAssignableFrom(type) || wanted.IsAssignableFrom(type.MakeArrayType())
        );

    static void Initialise(Job job)
    {
        foreach (var (method, arguments) in job.Calls)
        {
            if (method.Invoke(job.Instance, BindingFlags.DoNotWrapExceptions, null, arguments, null) is Task running)
                running.Forget();
        }

        job.OnCreated?.Invoke(job.Instance);
    }

    sealed record Job(object Instance, Container Container, Action<object>? OnCreated)
    {
        public List<(MethodInfo Method, object?[] Arguments)> Calls { get; } = [];
    }
}
