/*
 * Collects by reflection the templates that the exported classes of the scenes assembly hold in
 * public static properties and fields. Each becomes a record under its class's simple name and its
 * member's name, and the filter is applied to the two joined by a dot. The gallery tests take
 * their cases from the resulting list.
 */
using System.Reflection;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>A public static template of the scenes assembly, known by its class and its name.</summary>
sealed record Exhibit(string Feature, string Name, ITemplate<ISceneNode> Template)
{
    /// <summary>Narrows the looks tests to the templates and scenes whose full name contains one of its comma-separated parts.</summary>
    const string FilterVariable = "VELK_LOOKS";
    const BindingFlags PublicStatic = BindingFlags.Public | BindingFlags.Static;

    /// <summary>
    /// Filled once, when the type is initialised, so the filter must be set before that. Open
    /// generic types are passed over because their static members cannot be read without type
    /// arguments.
    /// </summary>
    public static IReadOnlyList<Exhibit> All { get; } =
    [
        .. typeof(SceneCatalogue)
            .Assembly.GetExportedTypes()
            .Where(type => !type.ContainsGenericParameters)
            .SelectMany(Of)
            .Where(exhibit => IsWanted(exhibit.FullName)),
    ];

    public string FullName => $"{Feature}.{Name}";

    /// <summary>
    /// One matching part is enough, whatever its case. A trailing comma leaves an empty part, which
    /// every name contains, and so lifts the filter.
    /// </summary>
    public static bool IsWanted(string name) =>
        (Environment.GetEnvironmentVariable(FilterVariable) ?? "")
            .Split(',')
            .Any(part => name.Contains(part.Trim(), StringComparison.OrdinalIgnoreCase));

    static IEnumerable<Exhibit> Of(Type feature)
    {
        var properties = feature
            .GetProperties(PublicStatic)
            .Where(property => IsTemplate(property.PropertyType))
            .Select(property => (property.Name, Value: property.GetValue(null)));
        var fields = feature
            .GetFields(PublicStatic)
            .Where(field => IsTemplate(field.FieldType))
            .Select(field => (field.Name, Value: field.GetValue(null)));
        return properties
            .Concat(fields)
            .Select(member => new Exhibit(feature.Name, member.Name, (ITemplate<ISceneNode>)member.Value!));
    }

    /// <summary>
    /// The declared type of the member decides, not the value it holds.
    /// </summary>
    static bool IsTemplate(Type type) => type.IsAssignableTo(typeof(ITemplate<ISceneNode>));
}
