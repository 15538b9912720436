using System.Reflection;

namespace Games.Quillmoor.Cheats;

/// <summary>Marks a static method as an entry of the cheat menu. Its parameters come from the container.</summary>
public interface ICheatAttribute
{
    string Group { get; }

    Func<Container, ICheatAction?>? CreateAction(MethodInfo? method);
}

/// <summary>Puts a static method in the cheat menu as a button, under a name such as "Group/Label".</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CheatActionAttribute(string name) : Attribute, ICheatAttribute
{
    public string Name { get; set; } = name;

    public string Group => Name[..Math.Max(Name.LastIndexOf('/'), 0)];

    public string ShortName => Name[(Name.LastIndexOf('/') + 1)..];

    public Func<Container, ICheatAction?>? CreateAction(MethodInfo? method) =>
        method is null ? null : container => new SimpleCheatAction(ShortName, method, container);
}

/// <summary>Puts a static method in the cheat menu as a panel that it draws itself, or whose <see cref="ICheatAction"/> it returns.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CheatGUIAttribute(string group) : Attribute, ICheatAttribute
{
    public string Group { get; set; } = group;

    public Func<Container, ICheatAction?>? CreateAction(MethodInfo? method) =>
        method is null ? null : container => CreatePanel(method, method.ResolveArguments(container));

    static ICheatAction? CreatePanel(MethodInfo method, object[] arguments) =>
        method.ReturnType.IsAssignableTo(typeof(ICheatAction))
            ? (ICheatAction?)method.Call(arguments)
            : new VoidAction(method, arguments);
}
