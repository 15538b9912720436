/*
 * Describes a match board as a list of slots, each with a type, a position and the support lines
 * that start from it. Slots refer to one another by string ID rather than by object, so following
 * a line means looking its target up in the slot list. SlotModel does such a lookup to find a
 * slot's display ID when the player's index is not 0. TestData builds a complete sample board
 * through Sample.
 */
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The layout of the board.</summary>
public sealed class BoardTemplate : StateRecord
{
    public List<BoardTemplateSlot> Slots { get; set; } = [];

    /// <summary>
    /// Builds a new board on every read, so changing one result leaves the next untouched. Each
    /// line is listed once, on the slot with the lower Y, which is why the last row, at Y 3, lists
    /// none.
    /// </summary>
    public static BoardTemplate TestData =>
        new()
        {
            Slots =
            [
                Sample("player_GruntLeft", SlotType.Pawn, -1, -3, "player_OfficerLeft"),
                Sample("player_GruntMid", SlotType.Pawn, 0, -3, "player_OfficerMid"),
                Sample("player_GruntRight", SlotType.Pawn, 1, -3, "player_OfficerRight"),
                Sample("player_OfficerLeft", SlotType.Rook, -1, -1.5f, "LieutenantLeft", "Prince"),
                Sample("player_OfficerMid", SlotType.Rook, 0, -1.5f, "Prince"),
                Sample("player_OfficerRight", SlotType.Rook, 1, -1.5f, "LieutenantRight", "Prince"),
                Sample("LieutenantLeft", SlotType.Knight, -1.5f, 0, "opponent_OfficerLeft"),
                Sample(
                    "Prince",
                    SlotType.Prince,
                    0,
                    0,
                    "opponent_OfficerLeft",
                    "opponent_OfficerMid",
                    "opponent_OfficerRight"
                ),
                Sample("LieutenantRight", SlotType.Knight, 1.5f, 0, "opponent_OfficerRight"),
                Sample("opponent_OfficerLeft", SlotType.Rook, -1, 1.5f, "opponent_GruntLeft"),
                Sample("opponent_OfficerMid", SlotType.Rook, 0, 1.5f, "opponent_GruntMid"),
                Sample("opponent_OfficerRight", SlotType.Rook, 1, 1.5f, "opponent_GruntRight"),
                Sample("opponent_GruntLeft", SlotType.Pawn, -1, 3),
                Sample("opponent_GruntMid", SlotType.Pawn, 0, 3),
                Sample("opponent_GruntRight", SlotType.Pawn, 1, 3),
            ],
        };

    /// <summary>
    /// Turns each name in leadsTo into one connection with AddReverse set; with no names the list
    /// is empty. For example, player_OfficerLeft gets two, to LieutenantLeft and Prince. Names are
    /// not checked here against the IDs on the board.
    /// </summary>
    static BoardTemplateSlot Sample(string id, SlotType type, float x, float y, params string[] leadsTo) =>
        new()
        {
            ID = id,
            Type = type,
            PositionX = x,
            PositionY = y,
            InitialConnections =
            [
                .. leadsTo.Select(other => new BoardTemplateSlotConnection { OtherSlot = other, AddReverse = true }),
            ],
        };
}

/// <summary>One slot of the board's layout.</summary>
public sealed class BoardTemplateSlot : StateRecord
{
    /// <summary>
    /// SlotModel takes the first slot whose ID matches exactly, case included, so IDs need to be
    /// unique within a board.
    /// </summary>
    public string ID { get; set; } = "";
    public SlotType Type { get; set; }
    public List<BoardTemplateSlotConnection> InitialConnections { get; set; } = [];
    public float PositionX { get; set; }

    /// <summary>Negative on the side of team 0.</summary>
    public float PositionY { get; set; }

    /// <summary>The team whose edge of the board a grunt slot lies on.</summary>
    public int Owner { get; set; }

    /// <summary>The slot that this one looks like from the side of team 1.</summary>
    [JsonProperty("opponent_display_id")]
    public string? DisplayID { get; set; }
}

/// <summary>A support line that the board starts with.</summary>
public sealed class BoardTemplateSlotConnection : StateRecord
{
    public string OtherSlot { get; set; } = "";
    public int TeamID { get; set; }
    public bool AddReverse { get; set; }
}
