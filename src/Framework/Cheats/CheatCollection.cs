using System.Reflection;

namespace Games.Quillmoor.Cheats;

/// <summary>The registry of every method that is marked as a cheat, by group.</summary>
public static class CheatCollection
{
    const BindingFlags OwnStaticMethods =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Lock GroupsLock = new();

    public static List<Group> Groups { get; set; } = [];

    public static void Clear()
    {
        lock (GroupsLock)
            Groups.Clear();
    }

    /// <summary>Adds the cheats of an assembly to their groups, and sorts the groups by name.</summary>
    public static void PopulateFrom(Assembly assembly)
    {
        lock (GroupsLock)
        {
            foreach (var method in assembly.GetTypes().SelectMany(type => type.GetMethods(OwnStaticMethods)))
                if (method.GetCustomAttributes(typeof(ICheatAttribute), inherit: false) is [ICheatAttribute marker, ..])
                    GroupNamed(marker.Group).Cheats.Add(new Cheat(marker, method));

            Groups.Sort((a, b) => StringComparer.CurrentCulture.Compare(a.Name, b.Name));
        }
    }

    static Group GroupNamed(string name)
    {
        if (Groups.Find(existing => existing.Name == name) is not { } group)
            Groups.Add(group = new Group(name));
        return group;
    }

    /// <summary>The cheats that share a heading in the menu.</summary>
    public sealed class Group(string name)
    {
        public string Name => name;
        public List<Cheat> Cheats { get; } = [];
    }
}

/// <summary>One marked method.</summary>
public sealed class Cheat(ICheatAttribute attribute, MethodInfo method)
{
    readonly Func<Container, ICheatAction?>? action = attribute.CreateAction(method);

    public string Group => attribute.Group;

    public ICheatAction? CreateAction(Container container) => action?.Invoke(container);
}
