/*
 * Builds services on an Autofac scope and does the member injection itself. Build collects
 * bindings, registers them, then makes the eager ones. Resolving goes through Supply, which asks
 * the scope; for anything but an external instance the recipe comes back through Binding.Make into
 * Construct, which queues the new object in the Injector. Supply then settles that queue, so
 * filling starts after the scope has handed the object over.
 */
using System.Reflection;
using System.Runtime.ExceptionServices;
using Autofac;
using Autofac.Core;

namespace Games.Quillmoor.Engine.Injection;

/// <summary>Supplies services by type. A child container sees its parent's bindings and may add to or replace them.</summary>
public sealed class Container : IDisposable
{
    readonly ILifetimeScope scope;
    readonly Injector injector;
    readonly Bindings bindings;
    readonly Stack<IDisposable> owned = new();

    internal Container(Bindings bindings, Container? parent)
    {
        this.bindings = bindings;
        // A child shares its parent's injector, so one queue orders the objects made by both and a
        // cycle that crosses them is still noticed.
        injector = parent?.injector ?? new Injector();
        if (parent is not null)
        {
            // Register runs during this call, before scope is assigned, so it may only record
            // recipes and must not resolve.
            scope = parent.scope.BeginLifetimeScope(Register);
            return;
        }

        var builder = new ContainerBuilder();
        Register(builder);
        scope = builder.Build();
    }

    public static Container Build(Action<Bindings> install, Container? parent = null)
    {
        var bindings = new Bindings();
        install(bindings);
        var container = new Container(bindings, parent);
        container.Start();
        return container;
    }

    public T Resolve<T>(object? id = null) => (T)Resolve(typeof(T), id);

    public object Resolve(Type type, object? id = null) => Supply(new(type, id, Optional: false, "a caller"))!;

    public T? TryResolve<T>(object? id = null)
        where T : class => (T?)TryResolve(typeof(T), id);

    public object? TryResolve(Type type, object? id = null) => Supply(new(type, id, Optional: true, "a caller"));

    /// <summary>Everything bound as <typeparamref name="T"/>, in binding order.</summary>
    public IReadOnlyList<T> ResolveAll<T>() => Resolve<IReadOnlyList<T>>();

    /// <summary>Fills an object that was made by hand, then calls its injected methods.</summary>
    public T Inject<T>(T instance)
        where T : class
    {
        if (!InjectionPlan.For(instance.GetType()).IsEmpty)
        {
            injector.Enqueue(instance, this);
            injector.Settle();
        }

        return instance;
    }

    /// <summary>Makes and injects an object that the caller owns. The arguments are matched to its constructor by type.</summary>
    public T Create<T>(params object[] arguments)
        where T : class => (T)Create(typeof(T), arguments);

    public object Create(Type type, params object[] arguments)
    {
        var instance = Construct(type, null, arguments, null);
        injector.Settle();
        return instance;
    }

    /// <summary>Disposes the services that it made, newest first.</summary>
    public void Dispose()
    {
        // A dependency first made for a constructor is pushed before the service that takes it. If
        // A's constructor takes B, A is disposed while B still works.
        while (owned.TryPop(out var service))
            EngineLog.Guard(service.Dispose);
        scope.Dispose();
    }

    internal void Start()
    {
        // Binding.Register also keys each closed type by its binding, so this makes the right
        // service even if a later binding has replaced its contracts.
        foreach (var binding in bindings.All.Where(binding => binding.IsEager))
            Resolve(typeof(object), binding);
    }

    internal void Own(IDisposable service) => owned.Push(service);

    internal object Construct(Type type, Func<Container, object>? create, object[] arguments, Action<object>? onCreated)
    {
        // The type counts as under construction only during this call, which lets the Injector
        // postpone members that need the unfinished object. The constructor serves when there is
        // no factory or it gives null.
        var instance = injector.Construct(type, () => create?.Invoke(this) ?? CallConstructor(type, arguments));
        injector.Enqueue(instance, this, onCreated);
        return instance;
    }

    internal object? Supply(Dependency need)
    {
        var instance = Find(need.Id is null ? new TypedService(need.Type) : new KeyedService(need.Id, need.Type));
        if (instance is null && !need.Optional)
            throw new InjectionException(
                $"Nothing is bound as {need.Type.Name}{(need.Id is null ? "" : $" '{need.Id}'")}, which {need.Site} needs."
            );

        // Must follow Find: by now the scope has stored a single instance, so a cycle back to it
        // gets the same object.
        injector.Settle();
        return instance;
    }

    object? Find(Service service)
    {
        try
        {
            return scope.TryResolveService(service, out var instance) ? instance : null;
        }
        catch (DependencyResolutionException wrapper) when (wrapper.InnerException is not null)
        {
            // Callers catch the game's own failures by type.
            var cause = wrapper.InnerException;
            // Nested resolutions can wrap a failure several times, so this digs down to the
            // innermost cause. ExceptionDispatchInfo then keeps its stack trace.
            while (cause is DependencyResolutionException { InnerException: { } deeper })
                cause = deeper;
            ExceptionDispatchInfo.Throw(cause);
            throw;
        }
    }

    object CallConstructor(Type type, object[] given)
    {
        var constructor =
            type.GetConstructors().MaxBy(candidate => candidate.GetParameters().Length)
            ?? throw new InjectionException($"{type.Name} has no public constructor.");
        // Each given argument is used once. Given "a" and 3, a constructor (int, string) takes 3
        // first and then "a".
        var unused = given.ToList();
        var arguments = Array.ConvertAll(constructor.GetParameters(), ArgumentFor);
        return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);

        object? ArgumentFor(ParameterInfo parameter)
        {
            // A parameter with a default counts as optional, so Supply gives null instead of
            // throwing and the default steps in.
            if (unused.Find(parameter.ParameterType.IsInstanceOfType) is not { } argument)
                return Supply(InjectionPlan.NeedOf(parameter))
                    ?? (parameter.HasDefaultValue ? parameter.DefaultValue : null);

            unused.Remove(argument);
            return argument;
        }
    }

    void Register(ContainerBuilder builder)
    {
        // Asking for a Container gives the one being asked. External ownership keeps scope.Dispose
        // from calling Dispose here again.
        builder.RegisterInstance(this).ExternallyOwned();
        foreach (var binding in bindings.All)
            binding.Register(builder, this);
    }
}
