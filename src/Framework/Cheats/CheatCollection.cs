using System.Reflection;

namespace Games.Quillmoor.Cheats;

/// <summary>The registry of every method that is marked as a cheat, by group.</summary>
public static class CheatCollection
{
    const BindingFlags OwnStaticMethods =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Lock GroupsLock = new();

    static readonly Queue<Assembly> Unsearched = [];
    static List<Group> groups = [];

    /// <summary>The groups, by name. Searching loads every type, so it is put off until someone looks.</summary>
    public static List<Group> Groups
    {
        get
        {
            lock (GroupsLock)
            {
                while (Unsearched.TryDequeue(out var assembly))
                    Search(assembly);
                return groups;
            }
        }
        set => groups = value;
    }

    public static void Clear()
    {
        lock (GroupsLock)
        {
            Unsearched.Clear();
            groups.Clear();
        }
    }

    /// <summary>Adds the cheats of an assembly to their groups.</summary>
    public static void PopulateFrom(Assembly assembly)
    {
        lock (GroupsLock)
            Unsearched.Enqueue(assembly);
    }

    static void Search(Assembly assembly)
    {
        foreach (var method in assembly.GetTypes().SelectMany(type => type.GetMethods(OwnStaticMethods)))
            if (method.GetCustomAttributes(typeof(ICheatAttribute), inherit: false) is [ICheatAttribute marker, ..])
                GroupNamed(marker.Group).Cheats.Add(new Cheat(marker, method));

        groups.Sort((a, b) => StringComparer.CurrentCulture.Compare(a.Name, b.Name));
    }

    static Group GroupNamed(string name)
    {
        if (groups.Find(existing => existing.Name == name) is not { } group)
            groups.Add(group = new Group(name));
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
