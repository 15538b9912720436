using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The kinds of board slot, from the edge inwards.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), None)]
public enum SlotType
{
    None,

    [EnumMember(Value = "grunt")]
    Pawn,

    [EnumMember(Value = "officer")]
    Rook,

    [EnumMember(Value = "lieutenant")]
    Knight,

    [EnumMember(Value = "prince")]
    Prince,
}

/// <summary>A column of the board.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), None)]
public enum Lane
{
    None,

    [EnumMember(Value = "left")]
    Left,

    [EnumMember(Value = "middle")]
    Middle,

    [EnumMember(Value = "right")]
    Right,
}

/// <summary>Where support comes from.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), None)]
public enum SupportSourceType
{
    None,

    [EnumMember(Value = "board_edge")]
    BoardEdge,

    [EnumMember(Value = "slot")]
    Slot,
}

/// <summary>A direction on the board, as the player sees it: forward is towards the opponent.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), None)]
public enum Direction
{
    None,

    [EnumMember(Value = "F")]
    Forward,

    [EnumMember(Value = "L")]
    Left,

    [EnumMember(Value = "R")]
    Right,

    [EnumMember(Value = "B")]
    Backward,
}
