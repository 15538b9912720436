/*
 * Picks an effect from the state of the card at one end of the play. Both selectors get the card
 * through FindCard, which can first store the ability's card in the parameters and then reads it
 * back under the same key. Select then turns the card's location, or the lack of a card, into one
 * of the configured effects or null.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.Selectors;

/// <summary>A selector that looks at the play's start or end card.</summary>
public abstract class BaseCardSelector : BaseVfxSelector
{
    public CardProperty cardProperty = CardProperty.StartCard;

    /// <summary>For abilities whose card may be wholly out of play and still trigger.</summary>
    public bool ensureCardExists = true;

    protected BaseCardModel? FindCard(Parameters parameters, int index)
    {
        // Has to come before the read below, which uses the key that this call writes.
        if (ensureCardExists)
            parameters.EnsureCardExistence(cardProperty, index);
        return parameters
            .GetParamSingle<BaseCardViewModel>(cardProperty.ToParameterKey(), index)
            .OrNull()
            ?.GetBaseCardModel();
    }
}

/// <summary>Chooses by whether the player can see the card.</summary>
public sealed class CardIsOffscreenSelector : BaseCardSelector
{
    public BaseMatchVfx? offScreenVfx;
    public BaseMatchVfx? onScreenVfx;
    public bool triggersOffscreenForTheOpponent;

    protected override BaseMatchVfx? Select(Parameters parameters, int index)
    {
        switch (FindCard(parameters, index))
        {
            case null:
                GameLogger.Error("VFX Selector could not find card to determine if it was offscreen or not!", this);
                return onScreenVfx;
            // A card in the opponent's hand doesn't match here, and so falls through to the hidden
            // case.
            case { CardLocation: CardLocation.Active } or { CardLocation: CardLocation.Hand, IsPlayerCard: true }:
                return onScreenVfx;
            case var hidden:
                // The player's own hidden card gets the off-screen effect whatever the flag says;
                // an opponent's gets it only when the flag is set.
                return hidden.IsPlayerCard || triggersOffscreenForTheOpponent ? offScreenVfx : null;
        }
    }
}

/// <summary>Chooses by where the card lies.</summary>
public sealed class LocationSelector : BaseCardSelector
{
    public List<Mapping> mappings = [];
    public BaseMatchVfx? defaultVfx;

    protected override BaseMatchVfx? Select(Parameters parameters, int index)
    {
        // A missing card counts as CardLocation.None, so a row for None catches that case too.
        var location = FindCard(parameters, index)?.CardLocation ?? CardLocation.None;
        // The first matching row wins. A row whose effect is null gives defaultVfx, just as a
        // missing row does.
        return mappings.Find(row => row.CardLocation == location)?.Vfx ?? defaultVfx;
    }

    public sealed record Mapping(CardLocation CardLocation, BaseMatchVfx? Vfx);
}
