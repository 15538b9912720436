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

    /// <summary>From a grunt's slot to the edge of the table.</summary>
    const float BaseLineLength = 4.3f;

    /// <summary>How far every line reaches, even beneath its slot: its arrows are shown that long over a card.</summary>
    const float ShortestLine = 1;
    const int RoundCorners = 48;

    /// <summary>That of a card.</summary>
    const float SlotHalfHeight = CardTemplates.WorldHeight * CardScale / 2;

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
            ways.Where(way => isOnEdge(way.Value)).ToDictionary(way => way.Key, way => HalfLine(way.Value, outline));
    }

    static bool Leads(BoardTemplateSlot from, BoardTemplateSlot to) =>
        from.InitialConnections.Exists(line => line.OtherSlot == to.ID);

    static Vector2 PlaceOf(BoardTemplateSlot slot) => new Vector2(slot.PositionX, slot.PositionY) * Pitch;

    static Vector2[] OutlineOf(SlotType type) =>
        type switch
        {
            SlotType.Pawn => Chamfered(3.3f, SlotHalfHeight, 0.35f),
            SlotType.Rook => Chamfered(3.5f, SlotHalfHeight, 1.1f),
            SlotType.Knight =>
            [
                new(4.4f, 0),
                new(2.8f, SlotHalfHeight),
                new(-2.8f, SlotHalfHeight),
                new(-4.4f, 0),
                new(-2.8f, -SlotHalfHeight),
                new(2.8f, -SlotHalfHeight),
            ],
            _ =>
            [
                .. Enumerable
                    .Range(0, RoundCorners)
                    .Select(i => MathF.Tau * i / RoundCorners)
                    .Select(angle => new Vector2(4.8f * MathF.Cos(angle), 4 * MathF.Sin(angle))),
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

    /// <summary>From a slot's edge to half way. Its u is the distance up the board from that point, so both halves join.</summary>
    static Mesh HalfLine(Vector2 way, Vector2[] outline)
    {
        var length = MathF.Max((1 - ShareWithin(outline, way)) * way.Length(), ShortestLine);
        var from = way * (1 - length / way.Length());
        var start = -MathF.CopySign(length, way.Y);
        var aside = Vector2.Normalize(new(way.Y, -way.X)) * LineWidth / 2;
        return new(
            [OnTable(from - aside), OnTable(way - aside), OnTable(way + aside), OnTable(from + aside)],
            [0, 1, 2, 0, 2, 3],
            [new(start, 0), new(0, 0), new(0, 1), new(start, 1)]
        );
    }

    /// <summary>The share of a way from the middle that lies within an outline with no dents.</summary>
    static float ShareWithin(Vector2[] outline, Vector2 way) =>
        outline
            .Zip([.. outline.Skip(1), outline[0]], (from, to) => Cross(from, to - from) / Cross(way, to - from))
            .Where(share => share > 0)
            .Min();

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
