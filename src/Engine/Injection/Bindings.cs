using Autofac;

namespace Games.Quillmoor.Engine.Injection;

/// <summary>Collects what a container will offer. Where a type is bound twice the later binding wins, and lists keep binding order.</summary>
public sealed class Bindings
{
    readonly List<Binding> all = [];

    internal IReadOnlyList<Binding> All => all;

    /// <summary>One instance, made on first use, offered as itself and as each of its interfaces, and disposed with the container.</summary>
    public Binding Single<T>()
        where T : class => Single(typeof(T));

    public Binding Single(Type type) => Add(new Binding(type, BindingLife.Single));

    /// <summary>A new instance for each request. The type may be an open generic.</summary>
    public Binding Transient(Type type) => Add(new Binding(type, BindingLife.Transient));

    /// <summary>An existing object, offered as <typeparamref name="T"/> and its interfaces. It is neither injected nor disposed.</summary>
    public Binding Instance<T>(T instance)
        where T : notnull => Add(new Binding(typeof(T), BindingLife.External, _ => instance));

    /// <summary>Like <see cref="Single{T}"/>, but made by <paramref name="create"/> and then injected.</summary>
    public Binding Factory<T>(Func<Container, T> create)
        where T : class => Add(new Binding(typeof(T), BindingLife.Single, create));

    public Bindings Install(IInstaller installer)
    {
        installer.Install(this);
        return this;
    }

    Binding Add(Binding binding)
    {
        all.Add(binding);
        return binding;
    }
}

enum BindingLife
{
    Single,
    Transient,
    External,
}

/// <summary>One entry of a container, open to refinement until the container is built.</summary>
public sealed class Binding
{
    readonly Type type;
    readonly BindingLife life;
    readonly Func<Container, object>? create;
    readonly List<Type> contracts = [];
    object[] arguments = [];
    object? id;
    Action<object>? onCreated;

    internal Binding(Type type, BindingLife life, Func<Container, object>? create = null)
    {
        this.type = type;
        this.life = life;
        this.create = create;
    }

    internal bool IsEager { get; private set; }

    /// <summary>Offers it only under the types named this way.</summary>
    public Binding As<TContract>() => As(typeof(TContract));

    public Binding As(Type contract)
    {
        contracts.Add(contract);
        return this;
    }

    public Binding WithId(object key)
    {
        id = key;
        return this;
    }

    /// <summary>Constructor arguments, matched by type; the container supplies the others.</summary>
    public Binding WithArguments(params object[] values)
    {
        arguments = values;
        return this;
    }

    /// <summary>Makes it as soon as the container is built.</summary>
    public Binding Eager()
    {
        IsEager = true;
        return this;
    }

    /// <summary>Runs after the instance's injected methods.</summary>
    public Binding OnCreated<T>(Action<T> action)
    {
        onCreated += instance => action((T)instance);
        return this;
    }

    internal void Register(ContainerBuilder builder, Container container)
    {
        if (type.IsGenericTypeDefinition)
        {
            builder
                .RegisterGeneric((_, closing) => Make(type.MakeGenericType(closing), container))
                .As([.. contracts.DefaultIfEmpty(type)])
                .ExternallyOwned();
            return;
        }

        var recipe = Autofac
            .Builder.RegistrationBuilder.ForDelegate(type, (_, _) => Make(type, container))
            .ExternallyOwned()
            .Keyed<object>(this);
        if (life != BindingLife.Transient)
            recipe.SingleInstance();
        foreach (var contract in contracts.Count > 0 ? contracts : type.GetInterfaces().Append(type))
            _ = id is null ? recipe.As(contract) : recipe.Keyed(id, contract);
        builder.RegisterComponent(Autofac.Builder.RegistrationBuilder.CreateRegistration(recipe));
    }

    object Make(Type concrete, Container container)
    {
        if (life == BindingLife.External)
            return create!(container);

        var instance = container.Construct(concrete, create, arguments, onCreated);
        if (life == BindingLife.Single && instance is IDisposable owned)
            container.Own(owned);
        return instance;
    }
}
