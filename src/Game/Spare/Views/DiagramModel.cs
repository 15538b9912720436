using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What one cell around a card has to do with its trait.</summary>
public sealed record DiagramPositionModel(bool IsSelf = false, bool IsAffected = false, bool IsContributing = false);

/// <summary>The arrow between a card and one cell.</summary>
public sealed record DiagramArrowModel(bool IsOutward = false, bool IsInward = false, bool IsLong = false);

/// <summary>The reach of a trait, by offsets from its card: x to the right and y forwards.</summary>
public sealed class DiagramModel
{
    public DiagramModel(TraitDiagram? diagram = null)
    {
        if (diagram?.Positions is null)
            return;

        Show = true;
        foreach (var cell in diagram.Positions)
            Positions[GameStateUtils.PositionCodeToVector2Int(cell.Position)] = new(
                false,
                cell.IsAffected,
                cell.IsContributing
            );

        var listsSelf = Positions.TryGetValue(default, out var self);
        Positions[default] = (self ?? new()) with { IsSelf = true };
        foreach (var (offset, cell) in Positions.Where(entry => entry.Value.IsAffected || entry.Value.IsContributing))
            Arrows[offset] = new(
                cell.IsAffected,
                cell.IsContributing && listsSelf,
                Math.Abs(offset.X) > 1 || Math.Abs(offset.Y) > 1
            );
    }

    public bool Show { get; set; }
    public Dictionary<Vector2Int, DiagramPositionModel> Positions { get; } = [];
    public Dictionary<Vector2Int, DiagramArrowModel> Arrows { get; } = [];
}
