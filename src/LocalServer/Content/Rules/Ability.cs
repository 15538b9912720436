namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>Something a card does: when, what, and to whom. A location gives its ability to every card.</summary>
public sealed record Ability(string Text, Trigger Trigger, Effect Effect)
{
    public int Amount { get; init; }

    public Selector Targets { get; init; } = new(Party.Self);

    /// <summary>The slots that a summon fills, a move may end in or a block covers.</summary>
    public IReadOnlyList<Reach> Slots { get; init; } = [];

    /// <summary>The card that is summoned, conjured or transformed into.</summary>
    public string? Token { get; init; }

    /// <summary>The kinds of slot on which the ability works; all of them when empty.</summary>
    public IReadOnlyList<SlotKind> At { get; init; } = [];

    /// <summary>Works only for a card that entered its slot this round.</summary>
    public bool Attacking { get; init; }

    /// <summary>The words that lead the ability's text on a card.</summary>
    public string Heading =>
        Trigger switch
        {
            Trigger.WhileInPlay => "Ongoing",
            Trigger.OnReveal => "On reveal",
            Trigger.EndOfRound => "End of round",
            Trigger.OnDeath => "When this falls",
            Trigger.OnStatChange => "When given influence",
            Trigger.Avenge => "When an ally falls",
            Trigger.ForNextReveal => "Your next card",
            Trigger.OnConflict => "Before a conflict",
            Trigger.OnConflictEnd => "After a win",
            Trigger.WhileInConflict => "In a conflict",
        };

    public bool IsContinuous => Trigger is Trigger.WhileInPlay or Trigger.WhileInConflict;

    public bool IsHarmful => Targets.Who == Party.Enemies || Amount < 0 || Effect == Effect.Block;
}

/// <summary>Which cards an ability acts on.</summary>
public sealed record Selector(Party Who)
{
    /// <summary>Where they stand, seen from the ability's card; anywhere else on the board when empty.</summary>
    public IReadOnlyList<Reach> Where { get; init; } = [];

    public Choice Choose { get; init; }

    public int? MaxInfluence { get; init; }
}

/// <summary>When an ability acts. The names are the ones that the client knows.</summary>
public enum Trigger
{
    WhileInPlay,
    OnReveal,
    EndOfRound,

    /// <summary>The card was defeated or destroyed.</summary>
    OnDeath,

    /// <summary>Another card, or the location, gave the card influence.</summary>
    OnStatChange,

    /// <summary>An ally was defeated or destroyed.</summary>
    Avenge,

    /// <summary>Once, when the card's team next reveals a card.</summary>
    ForNextReveal,
    OnConflict,

    /// <summary>The card won a conflict.</summary>
    OnConflictEnd,
    WhileInConflict,
}

/// <summary>What an ability does.</summary>
public enum Effect
{
    /// <summary>Adds the amount, which may be negative.</summary>
    Influence,
    Double,

    /// <summary>Halves influence, rounding down.</summary>
    Terrify,
    Steal,

    /// <summary>Keeps cards from being weakened or destroyed.</summary>
    Guard,
    Destroy,
    Transform,
    Move,

    /// <summary>Sends cards back to the hand.</summary>
    Recall,

    /// <summary>Sends cards back to the hand, and bans them for the next round.</summary>
    Beguile,

    /// <summary>Brings a fallen card back to the hand.</summary>
    Revive,

    /// <summary>Puts tokens on the board: as many as the amount, or one in every slot.</summary>
    Summon,

    /// <summary>Puts a token in the hand.</summary>
    Conjure,

    /// <summary>Stops enemy support leaving some slots, for as many rounds as the amount.</summary>
    Block,
    Draw,

    /// <summary>Gives extra blood next round.</summary>
    Blood,

    /// <summary>Makes the team's next card cheaper.</summary>
    Discount,

    /// <summary>Scores the amount for each target. While in play, it adds to what a lieutenant's seat scores.</summary>
    Score,

    /// <summary>Keeps the card and its targets from giving support, from the round after they meet.</summary>
    Standoff,

    /// <summary>Keeps cards from being recognised by the enemy until they fight.</summary>
    Mask,

    /// <summary>Reveals cards before those on other slots. Only a location does this.</summary>
    Hasten,

    /// <summary>Lets a card support only one conflict a round. Only a location does this.</summary>
    Tire,
}

/// <summary>The cards among which an ability looks for targets.</summary>
public enum Party
{
    Self,
    Allies,
    Enemies,

    /// <summary>The team's own defeated and destroyed cards.</summary>
    Fallen,

    /// <summary>The card whose reveal set the ability off.</summary>
    Revealed,
}

/// <summary>How an ability narrows its targets.</summary>
public enum Choice
{
    All,
    Strongest,
    Random,
    PickedCard,
    PickedSlot,
}

/// <summary>Slots as seen from a card, facing its enemy.</summary>
public enum Reach
{
    Here,
    Ahead,
    Beside,

    /// <summary>Ahead, behind and beside.</summary>
    Adjacent,

    /// <summary>The whole column.</summary>
    Lane,
}

/// <summary>The kinds of board slot, from the edge inwards.</summary>
public enum SlotKind
{
    Grunt,
    Officer,
    Lieutenant,
    Prince,
}
