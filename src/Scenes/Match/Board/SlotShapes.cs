using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The shapes of the fifteen slots and of the lines between them.</summary>
public static class SlotShapes
{
    /// <summary>World units to one unit of a slot's position.</summary>
    public static readonly Vector2 Pitch = new(9.2f, 5.37f);

    const float LineWidth = 1.5f;
    const float BaseLineLength = 4.9f;
    const int RoundCorners = 48;

    public static SlotIdToSlotMeshListMapping Table { get; } = Survey(BoardTemplate.TestData.Slots);

    static SlotIdToSlotMeshListMapping Survey(List<BoardTemplateSlot> slots) =>
        new() { Rows = slots.Select(slot => (slot.ID, MeshesOf(slot, slots))) };

    static SlotMeshList MeshesOf(BoardTemplateSlot slot, List<BoardTemplateSlot> slots)
    {
        var outline = OutlineOf(slot.Type);
        var ways = slots
            .Where(other => Leads(slot, other) || Leads(other, slot))
            .ToDictionary(other => other.ID, other => (PlaceOf(other) - PlaceOf(slot)) / 2);
        if (slot.Type == SlotType.Pawn)
            ways[GameStateUtils.BaseSupportId] = new(0, MathF.CopySign(BaseLineLength, slot.PositionY));

        return new(
            OwnershipOverlay: Rim(outline, 0.26f),
            SlotHighlight: Rim(outline, 0.7f),
            FtueCardHighlight: Rim(Chamfered(2.7f, 3.7f, 0.4f), 0.6f),
            FtueSlotHighlight: Rim(outline, 1.1f),
            SlotCollision: Floor(outline),
            SupportBottom: Lines(way => way.Y < 0),
            SupportTop: Lines(way => way.Y > 0)
        );

        Dictionary<string, Mesh> Lines(Func<Vector2, bool> isOnEdge) =>
            ways.Where(way => isOnEdge(way.Value)).ToDictionary(way => way.Key, way => HalfLine(way.Value));
    }

    static bool Leads(BoardTemplateSlot from, BoardTemplateSlot to) =>
        from.InitialConnections.Exists(line => line.OtherSlot == to.ID);

    static Vector2 PlaceOf(BoardTemplateSlot slot) => new Vector2(slot.PositionX, slot.PositionY) * Pitch;

    static Vector2[] OutlineOf(SlotType type) =>
        type switch
        {
            SlotType.Pawn => Chamfered(3.6f, 3.05f, 0.35f),
            SlotType.Rook => Chamfered(3.8f, 3.05f, 1.3f),
            SlotType.Knight =>
            [
                new(4.3f, 0),
                new(2.6f, 3.3f),
                new(-2.6f, 3.3f),
                new(-4.3f, 0),
                new(-2.6f, -3.3f),
                new(2.6f, -3.3f),
            ],
            _ =>
            [
                .. Enumerable
                    .Range(0, RoundCorners)
                    .Select(i => MathF.Tau * i / RoundCorners)
                    .Select(angle => new Vector2(4.9f * MathF.Cos(angle), 3.9f * MathF.Sin(angle))),
            ],
        };

    static Vector2[] Chamfered(float x, float y, float cut) =>
        [
            new(x, y - cut),
            new(x - cut, y),
            new(cut - x, y),
            new(-x, y - cut),
            new(-x, cut - y),
            new(cut - x, -y),
            new(x - cut, -y),
            new(x, cut - y),
        ];

    static Vector3 OnTable(Vector2 point) => new(point.X, 0, point.Y);

    /// <summary>A fan whose v runs from 0 in the middle to 1 at the edge.</summary>
    static Mesh Floor(Vector2[] outline)
    {
        var mesh = new MeshBuilder();
        mesh.AddVertex(Vector3.Zero, new(0.5f, 0));
        foreach (var (i, corner) in outline.Index())
            mesh.AddTriangle(0, (i + 1) % outline.Length + 1, mesh.AddVertex(OnTable(corner), new(0.5f, 1)));
        return mesh.Build();
    }

    /// <summary>A band along the outline, whose v runs across it.</summary>
    static Mesh Rim(Vector2[] outline, float width)
    {
        var mesh = new MeshBuilder();
        foreach (var (i, corner) in outline.Index())
        {
            var next = (i + 1) % outline.Length;
            var (before, after) = (
                Outwards(outline[(i + outline.Length - 1) % outline.Length], corner),
                Outwards(corner, outline[next])
            );
            var mitre = (before + after) / (1 + Vector2.Dot(before, after)) * width / 2;
            var inner = mesh.AddVertex(OnTable(corner - mitre), new(0.5f, 0));
            var outer = mesh.AddVertex(OnTable(corner + mitre), new(0.5f, 1));
            mesh.AddTriangle(inner, 2 * next, outer).AddTriangle(outer, 2 * next, 2 * next + 1);
        }
        return mesh.Build();

        static Vector2 Outwards(Vector2 from, Vector2 to) => Vector2.Normalize(new(to.Y - from.Y, from.X - to.X));
    }

    /// <summary>From a slot's middle to half way. Its u is the distance up the board from that point, so both halves join.</summary>
    static Mesh HalfLine(Vector2 way)
    {
        var start = -MathF.CopySign(way.Length(), way.Y);
        var aside = Vector2.Normalize(new(way.Y, -way.X)) * LineWidth / 2;
        return new(
            [OnTable(-aside), OnTable(way - aside), OnTable(way + aside), OnTable(aside)],
            [0, 1, 2, 0, 2, 3],
            [new(start, 0), new(0, 0), new(0, 1), new(start, 1)]
        );
    }
}
