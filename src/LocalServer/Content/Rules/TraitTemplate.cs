namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>An ability as the client reads it. The name and the description are text keys.</summary>
public sealed record TraitTemplate(
    string Name,
    string Description,
    Dictionary<Trigger, TriggerParameters> Trigger,
    TraitDiagram? Diagram,
    int Order,
    Effect Vfx
)
{
    public static TraitTemplate Of(Ability ability, string traitId, int order) =>
        new($"{traitId}_name", $"{traitId}_description", TriggerOf(ability), DiagramOf(ability), order, ability.Effect);

    public static Dictionary<Trigger, TriggerParameters> TriggerOf(Ability ability) =>
        new() { [ability.Trigger] = new(ability.Attacking ? "attacker" : null) };

    static TraitDiagram? DiagramOf(Ability ability)
    {
        var cells = ability.Targets.Where.Concat(ability.Slots).SelectMany(Cells).Distinct().ToList();
        var counts = ability.Effect == Effect.Score;
        return cells is [] or ["Self"]
            ? null
            : new([.. cells.Select(cell => new DiagramPosition(cell, IsAffected: !counts, IsContributing: counts))]);
    }

    static string[] Cells(Reach reach) =>
        reach switch
        {
            Reach.Here => ["Self"],
            Reach.Ahead => ["F"],
            Reach.Beside => ["L", "R"],
            Reach.Adjacent => ["F", "L", "R", "B"],
            Reach.Lane => ["FF", "F", "B", "BB"],
        };
}

/// <summary>What the client is told about a trigger.</summary>
public sealed record TriggerParameters(string? ConflictRole);

/// <summary>The slots around a card that an ability reaches.</summary>
public sealed record TraitDiagram(IReadOnlyList<DiagramPosition> Positions);

/// <summary>One cell of a diagram, as steps from the card.</summary>
public sealed record DiagramPosition(string Position, bool IsAffected, bool IsContributing);
