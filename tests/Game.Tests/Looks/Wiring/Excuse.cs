using System.Reflection;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Why some scene-wired fields of a component may be left empty.</summary>
sealed record Excuse(Type Component, string Reason, string[] Fields)
{
    /// <summary>Every excuse in the static fields of <see cref="Excuses"/>.</summary>
    public static IReadOnlyList<Excuse> All { get; } =
    [
        .. typeof(Excuses)
            .GetFields(BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.Static)
            .SelectMany(field => field.GetValue(null) as Excuse[] ?? []),
    ];

    /// <summary>With no fields named, it covers all that the type declares or inherits.</summary>
    public static Excuse For<T>(string reason, params string[] fields) => new(typeof(T), reason, fields);

    public bool Covers(Type type, FieldInfo field) =>
        type.IsAssignableTo(Component)
        && (Fields.Length == 0 ? Component.GetField(field.Name) != null : Fields.Contains(field.Name));
}
