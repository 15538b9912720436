using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.Diffing;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The slots of the board, and whatever blocks support on it.</summary>
public sealed class BoardState : StateRecord<BoardState>
{
    [JsonProperty(ItemConverterType = typeof(ConvertedOnce))]
    public Dictionary<string, BoardSlot> Slots { get; set; } = [];

    public List<SupportBlocker> SupportBlockers { get; set; } = [];

    /// <summary>The cards that back up each conflict by its slot, once that is settled.</summary>
    public Dictionary<string, List<CharacterRef>>? Backers { get; set; }

    public static BoardState TestData
    {
        get
        {
            var layout = BoardTemplate.TestData.Slots;
            var slots = layout.ToDictionary(
                slot => slot.ID,
                slot => new BoardSlot
                {
                    Position = new(slot.PositionX, slot.PositionY),
                    AdjacentSlots = Neighbours(slot, layout),
                    GridCounter = GridCounter.TestData,
                    BoardVisual = BoardVisual.TestData,
                }
            );

            foreach (var slot in layout)
            {
                foreach (var line in slot.InitialConnections)
                {
                    slots[slot.ID]
                        .Connections.Add(
                            new()
                            {
                                TeamID = 0,
                                OtherSlot = line.OtherSlot,
                                Permanent = true,
                            }
                        );
                    slots[line.OtherSlot]
                        .Connections.Add(
                            new()
                            {
                                TeamID = 1,
                                OtherSlot = slot.ID,
                                Permanent = true,
                            }
                        );
                }
            }

            return new() { Slots = slots };
        }
    }

    // The sample layout lists its slots row by row, three to a row.
    static Dictionary<Direction, string> Neighbours(BoardTemplateSlot slot, List<BoardTemplateSlot> layout)
    {
        const int columns = 3;
        var index = layout.IndexOf(slot);
        var neighbours = new Dictionary<Direction, string>();
        if (index + columns < layout.Count)
            neighbours[Direction.Forward] = layout[index + columns].ID;
        if (index % columns > 0)
            neighbours[Direction.Left] = layout[index - 1].ID;
        if (index % columns < columns - 1)
            neighbours[Direction.Right] = layout[index + 1].ID;
        if (index >= columns)
            neighbours[Direction.Backward] = layout[index - columns].ID;
        return neighbours;
    }

    protected override void Detach()
    {
        Slots = Slots.CloneEach();
        SupportBlockers = SupportBlockers.CloneEach();
        Backers = Backers?.ToDictionary(conflict => conflict.Key, conflict => conflict.Value.CloneEach());
    }
}

/// <summary>One slot: its place, the lines that leave it and the support that arrives at it.</summary>
public sealed class BoardSlot : StateRecord<BoardSlot>
{
    public Position Position { get; set; } = new();
    public List<BoardSlotConnection> Connections { get; set; } = [];
    public Dictionary<Direction, string> AdjacentSlots { get; set; } = [];
    public GridCounter? GridCounter { get; set; }
    public BoardVisual? BoardVisual { get; set; }

    /// <summary>The support arriving here, by team.</summary>
    public Dictionary<int, List<SupportState>>? SupportState { get; set; }
    public SlotType Type { get; set; }

    /// <summary>The slot's stand-offs, by team.</summary>
    public Dictionary<int, StandoffState>? StandoffState { get; set; }

    protected override void Detach()
    {
        Position = Position.Clone();
        Connections = Connections.CloneEach();
        AdjacentSlots = new(AdjacentSlots);
        GridCounter = GridCounter?.Clone();
        BoardVisual = BoardVisual?.Clone();
        SupportState = SupportState?.ToDictionary(team => team.Key, team => team.Value?.CloneEach() ?? []);
        StandoffState = StandoffState?.ToDictionary(team => team.Key, team => new StandoffState(team.Value ?? []));
    }
}

/// <summary>A line along which one team's support leaves a slot.</summary>
public sealed class BoardSlotConnection : StateRecord<BoardSlotConnection>
{
    public int TeamID { get; set; }
    public string OtherSlot { get; set; } = "";
    public bool Permanent { get; set; }
    public string Source { get; set; } = "";
}

/// <summary>Support arriving at a slot, from the board's edge or from another slot.</summary>
public sealed class SupportState : StateRecord<SupportState>
{
    public int Distance { get; set; }
    public SupportSourceType SourceType { get; set; }

    /// <summary>The supporting slot; none for the board's edge.</summary>
    public string? Source { get; set; }
    public bool Blocked { get; set; }
    public bool IsStandOff { get; set; }
}

/// <summary>Pairs the slots that are in a stand-off.</summary>
public sealed class StandoffState : Dictionary<string, string>
{
    public StandoffState() { }

    public StandoffState(IDictionary<string, string> partners)
        : base(partners) { }
}

/// <summary>An effect that keeps slots or cards from giving support.</summary>
public sealed class SupportBlocker : StateRecord<SupportBlocker>
{
    public string SourceId { get; set; } = "";

    /// <summary>The teams that are blocked; none means both.</summary>
    public List<int>? TeamIds { get; set; }
    public List<string> AffectedSlots { get; set; } = [];
    public List<CharacterRef> AffectedCards { get; set; } = [];
    public int TurnsRemaining { get; set; }
    public CharacterRef? SourceCharacter { get; set; }
    public string? VFX { get; set; }

    protected override void Detach()
    {
        TeamIds = TeamIds?.ToList();
        AffectedSlots = [.. AffectedSlots];
        AffectedCards = AffectedCards.CloneEach();
        SourceCharacter = SourceCharacter?.Clone();
    }
}

/// <summary>A place on the board's grid.</summary>
public sealed class Position : StateRecord<Position>
{
    public Position() { }

    public Position(float x, float y) => (X, Y) = (x, y);

    public Position(Vector2 vector)
        : this(vector.X, vector.Y) { }

    public float X { get; set; }
    public float Y { get; set; }

    public static Position? FromVector2(Vector2? vector) => vector is { } value ? new(value) : null;

    public Vector2 ToVector2() => new(X, Y);

    public override string ToString() => FormattableString.Invariant($"{X}_{Y}");
}

/// <summary>The counter that a slot carries.</summary>
public sealed class GridCounter : StateRecord<GridCounter>
{
    public CharacterStat? InfluenceCounter { get; set; }

    public static GridCounter TestData => new() { InfluenceCounter = new() };

    protected override void Detach() => InfluenceCounter = InfluenceCounter?.Clone();
}

/// <summary>The effects shown on a slot.</summary>
public sealed class BoardVisual : StateRecord<BoardVisual>
{
    [JsonProperty("board_effects")]
    public List<BoardEffect> Effects { get; set; } = [];

    public static BoardVisual TestData => new();

    protected override void Detach() => Effects = Effects.CloneEach();
}

/// <summary>What a slot does to the card in it.</summary>
public sealed class BoardEffect : StateRecord<BoardEffect>
{
    public string? Source { get; set; }
    public bool IsPositive { get; set; }
    public int InfluenceValue { get; set; }
    public int ManaValue { get; set; }
}
