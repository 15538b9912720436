/*
 * Names the fixed choices that card data carries as strings, and ties them to their wire names.
 * EnumMember holds the wire name, so a C# member can be renamed freely while its string has to
 * stay. Each enum hands DefaultingStringEnumConverter one of its own members as an argument. That
 * member is also declared first and so has the value 0, which makes it the value of a property
 * that was never set.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>How rare a card is.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum CardRarity
{
    Invalid,

    [EnumMember(Value = "common")]
    Common,

    [EnumMember(Value = "rare")]
    Rare,

    [EnumMember(Value = "epic")]
    Epic,

    [EnumMember(Value = "legendary")]
    Legendary,
}

/// <summary>The places where a card can lie.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), None)]
public enum CardLocation
{
    None,

    [EnumMember(Value = "deck")]
    Deck,

    [EnumMember(Value = "discard")]
    Discard,

    [EnumMember(Value = "active")]
    Active,

    [EnumMember(Value = "hand")]
    Hand,

    [EnumMember(Value = "dead")]
    Dead,

    /// <summary>
    /// CharacterModel.IsSeduced does not look at this location; it searches the card's Flags for
    /// the string "seduced".
    /// </summary>
    [EnumMember(Value = "seduced")]
    Seduced,
}

/// <summary>Why a card is leaving its place.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), NoReason)]
public enum TransitionReason
{
    NoReason,

    [EnumMember(Value = "death")]
    Death,

    [EnumMember(Value = "replaced")]
    Replaced,
}

/// <summary>The figures on a card.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum StatType
{
    Invalid,

    /// <summary>
    /// The wire name differs from the member: this is the figure that CharacterState and
    /// CharacterTemplate call Influence.
    /// </summary>
    [EnumMember(Value = "influence")]
    Power,

    [EnumMember(Value = "blood")]
    Blood,

    [EnumMember(Value = "any")]
    Any,
}

/// <summary>The moments at which a trait acts.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum CardTrigger
{
    /// <summary>
    /// The trigger dictionaries of TraitTemplate and TriggerEffectState are keyed by these wire
    /// names as plain strings, so a changed EnumMember value would no longer match their keys.
    /// </summary>
    Invalid,

    [EnumMember(Value = "while_in_play")]
    WhileInPlay,

    [EnumMember(Value = "on_reveal")]
    Reveal,

    [EnumMember(Value = "end_of_round")]
    EndOfRound,

    [EnumMember(Value = "on_death")]
    OnDeath,

    [EnumMember(Value = "on_stat_change")]
    OnStatChange,

    [EnumMember(Value = "avenge")]
    Avenge,

    [EnumMember(Value = "for_next_reveal")]
    ForNextReveal,

    [EnumMember(Value = "on_conflict")]
    OnConflict,

    [EnumMember(Value = "on_conflict_end")]
    OnConflictEnd,

    [EnumMember(Value = "while_in_conflict")]
    WhileInConflict,
}

/// <summary>How a trait's trigger is shown.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum TriggerState
{
    /// <summary>
    /// Unlike the first members of the other enums here, this one has a wire name, so "hidden" and
    /// a state that was never set both come out as 0.
    /// </summary>
    [EnumMember(Value = "hidden")]
    Invalid,

    [EnumMember(Value = "inactive")]
    Inactive,

    [EnumMember(Value = "ready")]
    Ready,

    [EnumMember(Value = "active")]
    Active,
}

/// <summary>The kinds of ability that have an effect of their own.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum AbilitySourceType
{
    Invalid,

    [EnumMember(Value = "boost_adjacent_card")]
    BoostAdjacentCard,

    [EnumMember(Value = "steal_card")]
    StealCard,

    [EnumMember(Value = "terror")]
    Terror,

    [EnumMember(Value = "back_up")]
    BackUp,

    [EnumMember(Value = "kill_card")]
    KillCard,

    [EnumMember(Value = "seduce_and_move")]
    SeduceAndMove,

    [EnumMember(Value = "change_stats")]
    ChangeStats,

    [EnumMember(Value = "change_stats_multiplication")]
    ChangeStatsMultiplication,
}
