namespace Games.Quillmoor.Engine.Injection;

/// <summary>Marks a field or property that the container fills, or a method that it calls once all members are filled.</summary>
[AttributeUsage(
    AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method | AttributeTargets.Parameter
)]
public sealed class InjectAttribute : Attribute
{
    /// <summary>Picks the binding made with the same id: a text or an enumeration member.</summary>
    public object? Id { get; set; }

    /// <summary>Leaves the member as it is when nothing is bound.</summary>
    public bool Optional { get; set; }
}

/// <summary>Adds a feature's services to a container. A component that is one is run when its scene loads.</summary>
public interface IInstaller
{
    void Install(Bindings bindings);
}

/// <summary>A dependency could not be supplied.</summary>
public sealed class InjectionException(string message) : Exception(message);
