using System.Reflection;

namespace Games.Quillmoor.Cheats;

/// <summary>An entry of the open cheat menu, which draws its controls and acts on them.</summary>
public interface ICheatAction : IDisposable
{
    void Render();

    // Most entries hold nothing that needs releasing.
    void IDisposable.Dispose() => GC.SuppressFinalize(this);
}

/// <summary>A button that calls a method with freshly resolved arguments.</summary>
public sealed class SimpleCheatAction(string label, MethodInfo method, Container container) : ICheatAction
{
    public void Render()
    {
        if (Gui.Button(label))
            method.Call(method.ResolveArguments(container));
    }
}

/// <summary>A panel that a method draws on every pass.</summary>
public sealed class VoidAction(MethodInfo method, object[] parameters) : ICheatAction
{
    public void Render() => method.Call(parameters);
}

static class CheatMethods
{
    public static object[] ResolveArguments(this MethodInfo method, Container container) =>
        [.. method.GetParameters().Select(parameter => container.Resolve(parameter.ParameterType))];

    public static object? Call(this MethodInfo method, object[] arguments) =>
        method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
