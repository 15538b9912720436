/*
 * Walks the components below a set of roots, reads their wired public fields by reflection and
 * records each fault under a key of type, field and fault. A template is built first and its root
 * walked, and a template held in a field is followed the same way, so the two Inspect overloads
 * call each other. Seen templates and problems pile up over the life of one inspector, so Problems
 * is read after the last Inspect.
 */
using System.Collections;
using System.Reflection;
using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Looks through dormant hierarchies, and the templates that they hold, for what a view would silently skip.</summary>
sealed class WiringInspector
{
    static readonly Assembly Engine = typeof(Component).Assembly;

    /// <summary>
    /// Keeps a template that is held in many places, or that holds itself, from being built again.
    /// </summary>
    readonly HashSet<object> seenTemplates = [];
    readonly Dictionary<string, string> problems = [];

    /// <summary>Each problem once, with the first place where it was found.</summary>
    public IEnumerable<string> Problems => problems.Select(problem => $"{problem.Key} (in {problem.Value})").Order();

    public void Inspect(string place, ITemplate<ISceneNode> template)
    {
        // The seen set cannot end a chain in which each build makes a new template, so depth is
        // limited too: a place with eight '>' signs is not built.
        if (seenTemplates.Add(template) && place.Count(letter => letter == '>') < 8)
            Inspect(place, [template.Build().SceneObject.Transform.Root.SceneObject]);
    }

    public void Inspect(string place, IReadOnlyList<SceneObject> roots)
    {
        var components = roots
            .SelectMany(root => root.GetComponentsInChildren<Component>(includeInactive: true))
            .ToList();
        FindDeadWaysOut(place, components);
        foreach (var component in components.Where(component => component.GetType().Assembly != Engine))
        foreach (var field in WiredFields(component.GetType()))
        {
            var value = field.GetValue(component);
            // Only a null field can be excused, so a stray part or an empty element within a list
            // is still reported. Count asks every excuse, where Any would stop at the first that
            // covers the field.
            if (
                FaultIn(value, roots) is { } fault
                && !(value is null && Excuse.All.Count(excuse => excuse.Covers(component, field, place)) > 0)
            )
                problems.TryAdd($"{component.GetType().Name}.{field.Name} {fault}", place);
            if (value is ITemplate<ISceneNode> template)
                Inspect($"{place} > {field.Name}", template);
        }
    }

    /// <summary>A close button that no view holds, and nothing listens to, closes nothing.</summary>
    void FindDeadWaysOut(string place, List<Component> components)
    {
        // Collects objects rather than components, so a view that holds any part on the same
        // object as the way back counts as holding it.
        var held = components
            .SelectMany(component => component.GetType().GetFields().Select(field => field.GetValue(component)))
            .SelectMany(value => value as IEnumerable<ISceneNode?> ?? [value as ISceneNode])
            .Select(node => node?.SceneObject)
            .ToHashSet();
        foreach (var way in components.OfType<WayBack>().Where(way => !held.Contains(way.SceneObject)))
        {
            if (way.GetComponent<Button>() is { HasListeners: false } button)
                problems.TryAdd($"The way back \"{button.SceneObject.Name}\" is held by no view", place);
        }
    }

    /// <summary>Plain strings and callbacks are settings, not references.</summary>
    static IEnumerable<FieldInfo> WiredFields(Type type) =>
        type.GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Where(field => char.IsLower(field.Name[0]) && field.DeclaringType!.Assembly != Engine)
            .Where(field =>
                !field.FieldType.IsValueType
                && field.FieldType != typeof(string)
                && !field.FieldType.IsAssignableTo(typeof(Delegate))
            )
            .Where(field => !field.IsDefined(typeof(InjectAttribute)) && !field.IsDefined(typeof(ModelAttribute)));

    /// <summary>
    /// Null and unattached values are sorted out first, since the next arm reads the node's root. A
    /// list gives only its first fault, and an empty list has none.
    /// </summary>
    static string? FaultIn(object? value, IReadOnlyList<SceneObject> roots) =>
        value switch
        {
            null => "is empty",
            Component { IsAttached: false } => "refers to a component that is on no object",
            ISceneNode node when !roots.Contains(node.SceneObject.Transform.Root.SceneObject) =>
                "refers to a part that was never nested",
            LocalisedString { IsEmpty: true } => "names no text",
            SoundEvent sound when !SoundEngine.Current.Knows(sound) => $"names the unknown sound {sound.Name}",
            IEnumerable<ISceneNode?> nodes => nodes
                .Select(node => FaultIn(node, roots))
                .FirstOrDefault(fault => fault is not null),
            _ when IsEmptyTable(value) => "is a table with neither rows nor a fallback",
            _ => null,
        };

    /// <summary>
    /// Reads the properties by name because the type arguments of the mapping are not known here; a
    /// value without FallbackData is no table.
    /// </summary>
    static bool IsEmptyTable(object value) =>
        value.GetType().GetProperty(nameof(BaseMapping<,>.FallbackData)) is { } fallback
        && fallback.GetValue(value) is null
        && value.GetType().GetProperty(nameof(BaseMapping<,>.Data))?.GetValue(value) is ICollection { Count: 0 };
}
