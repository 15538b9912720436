namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>One of the board's fifteen slots, which lie in five rows of three. Team 0 starts from row 0.</summary>
public sealed class Slot
{
    const int Rows = 5;
    const int Columns = 3;
    const int MiddleRow = 2;
    const int MiddleColumn = 1;

    static readonly Slot[] Grid = [.. Enumerable.Range(0, Rows * Columns).Select(index => new Slot(index))];
    static readonly Slot[][] Marches = [Grid, [.. Grid.Select(slot => slot.Mirror)]];
    static readonly Slot[][][] Lines =
    [
        .. Team.Both.Select(team => Grid.Select(slot => slot.FindLines(team)).ToArray()),
    ];

    Slot(int index)
    {
        Index = index;
        Kind = Math.Abs(Row - MiddleRow) switch
        {
            2 => SlotKind.Grunt,
            1 => SlotKind.Officer,
            _ => Column == MiddleColumn ? SlotKind.Prince : SlotKind.Lieutenant,
        };

        var side =
            Row < MiddleRow ? "player_"
            : Row > MiddleRow ? "opponent_"
            : "";
        Id =
            Kind == SlotKind.Prince
                ? "Prince"
                : $"{side}{Kind}{Column switch { 0 => "Left", 1 => "Mid", _ => "Right" }}";
    }

    public static IReadOnlyList<Slot> All => Grid;
    public static Slot Prince => Grid[MiddleRow * Columns + MiddleColumn];

    public int Index { get; }
    public string Id { get; }
    public SlotKind Kind { get; }
    public int Row => Index / Columns;
    public int Column => Index % Columns;
    public bool IsInMiddleRow => Row == MiddleRow;

    /// <summary>The team on whose half the slot lies; team 0 for the middle row.</summary>
    public int Side => Row > MiddleRow ? 1 : 0;
    public float X => (Column - MiddleColumn) * (IsInMiddleRow ? 1.5f : 1);
    public float Y => (Row - MiddleRow) * 1.5f;

    /// <summary>The slot that takes this one's place when the board is seen from the other side.</summary>
    public Slot Mirror => Grid[(Rows - 1 - Row) * Columns + Column];

    public static Slot? Find(string? id) => Array.Find(Grid, slot => slot.Id == id);

    /// <summary>Every slot, row by row from a team's own edge.</summary>
    public static ReadOnlySpan<Slot> FromEdgeOf(int team) => Marches[team];

    /// <summary>How many rows lie between a team's own edge and this slot.</summary>
    public int Depth(int team) => team == 0 ? Row : Rows - 1 - Row;

    /// <summary>The slots to which a team's support runs from here.</summary>
    public IReadOnlyList<Slot> LeadsTo(int team) => Lines[team][Index];

    /// <summary>The slot so many rows towards a team's enemy and so many columns to the right, if there is one.</summary>
    public Slot? Step(int team, int ahead, int right)
    {
        var (row, column) = (Row + (team == 0 ? ahead : -ahead), Column + right);
        return row is >= 0 and < Rows && column is >= 0 and < Columns ? Grid[row * Columns + column] : null;
    }

    /// <summary>Whether a team's card on this slot reaches another slot.</summary>
    public bool Reaches(Slot other, int team, IReadOnlyList<Reach> reaches)
    {
        var (ahead, aside) = (other.Depth(team) - Depth(team), Math.Abs(other.Column - Column));
        for (var i = 0; i < reaches.Count; i++)
        {
            var isReached = reaches[i] switch
            {
                Reach.Here => other == this,
                Reach.Ahead => (ahead, aside) is (1, 0),
                Reach.Beside => (ahead, aside) is (0, 1),
                Reach.Adjacent => Math.Abs(ahead) + aside == 1,
                Reach.Lane => aside == 0,
            };
            if (isReached)
                return true;
        }

        return false;
    }

    public override string ToString() => Id;

    Slot[] FindLines(int team) =>
        [
            .. Grid.Where(other =>
                other.Depth(team) == Depth(team) + 1
                && (other.Column == Column || Kind == SlotKind.Prince || other.Kind == SlotKind.Prince)
            ),
        ];
}

/// <summary>A set of slots.</summary>
public readonly record struct SlotSet(int Bits)
{
    public bool Contains(Slot slot) => (Bits >> slot.Index & 1) == 1;

    public SlotSet With(Slot slot) => new(Bits | 1 << slot.Index);

    public SlotSet With(SlotSet slots) => new(Bits | slots.Bits);

    public SlotSet Without(Slot slot) => new(Bits & ~(1 << slot.Index));

    public IEnumerable<Slot> Slots => Slot.All.Where(Contains);

    public static SlotSet Of(IEnumerable<Slot> slots) => slots.Aggregate(new SlotSet(), (set, slot) => set.With(slot));
}
