using System.Reflection;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Why some scene-wired fields of a component may be left empty, and in which scenes or templates.</summary>
sealed record Excuse(Type Component, string Reason, string[] Fields)
{
    readonly HashSet<string> needed = [];

    /// <summary>Every excuse in the static fields of <see cref="Excuses"/>.</summary>
    public static IReadOnlyList<Excuse> All { get; } =
    [
        .. typeof(Excuses)
            .GetFields(BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.Static)
            .SelectMany(field => field.GetValue(null) as Excuse[] ?? []),
    ];

    /// <summary>Where it holds, as in <see cref="In"/>; empty for a building block whose reason holds wherever it is used.</summary>
    public string[] Places { get; private init; } = [];

    /// <summary>The fields and places that it names for nothing.</summary>
    public IEnumerable<string> Idle =>
        Fields.Concat(Places).DefaultIfEmpty(Component.Name).Except(needed).Select(name => $"{Component.Name}: {name}");

    /// <summary>With no fields named, it covers all that the type declares or inherits.</summary>
    public static Excuse For<T>(string reason, params string[] fields) => new(typeof(T), reason, fields);

    /// <summary>Names scenes ("Match"), templates ("Widgets.Nameplate"), triggers of effects ("Buff"), or objects in any of them ("OpponentHand").</summary>
    public Excuse In(params string[] places) => this with { Places = places };

    public bool Covers(Component component, FieldInfo field, string place)
    {
        if (
            !component.GetType().IsAssignableTo(Component)
            || !(Fields is [] ? Component.GetField(field.Name) is not null : Fields.Contains(field.Name))
        )
            return false;

        var here = Places.Where(named => IsIn(component, place, named)).ToList();
        if (Places is not [] && here is [])
            return false;

        needed.UnionWith([Component.Name, field.Name, .. here]);
        return true;
    }

    static bool IsIn(Component component, string place, string named) =>
        place == named
        || place.StartsWith($"{named} > ", StringComparison.Ordinal)
        || Above(component.Transform).Any(node => node.SceneObject.Name == named);

    static IEnumerable<Transform> Above(Transform? node)
    {
        for (; node is not null; node = node.Parent)
            yield return node;
    }
}
