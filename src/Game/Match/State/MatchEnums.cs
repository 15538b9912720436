/*
 * Ties the phases of a match, the reasons it ends and the inputs it asks for to their wire text.
 * The first member of each enum has no wire text and is zero, so a property holds it until
 * something else is set. That same member is handed to the enum's converter.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The part of a round that the match is in.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), None)]
public enum GamePhase
{
    None,

    [EnumMember(Value = "mulligan")]
    Mulligan,

    [EnumMember(Value = "turns")]
    Turns,

    [EnumMember(Value = "resolution")]
    Resolution,

    [EnumMember(Value = "end_of_turn")]
    EndOfTurn,

    [EnumMember(Value = "scoring")]
    Scoring,

    [EnumMember(Value = "ftue_before_start")]
    FtueBeforeStart,
}

/// <summary>Why a match ended.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum WinReason
{
    Invalid,

    [EnumMember(Value = "idle")]
    Idle,

    [EnumMember(Value = "terminated")]
    Terminated,

    [EnumMember(Value = "strength")]
    Strength,

    [EnumMember(Value = "surrender")]
    Surrender,

    [EnumMember(Value = "forced")]
    Forced,
}

/// <summary>The kinds of input that the server asks for.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum InputRequiredTypes
{
    /// <summary>
    /// TeamModel.MarkInput has no case for this, so a request whose type was never set marks no
    /// cards or slots.
    /// </summary>
    Invalid,

    [EnumMember(Value = "chooseAction")]
    ChooseAction,

    [EnumMember(Value = "pickCards")]
    PickCards,

    [EnumMember(Value = "pickSlots")]
    PickSlots,

    [EnumMember(Value = "discardCard")]
    DiscardCard,
}
