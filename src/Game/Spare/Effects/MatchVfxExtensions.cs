/*
 * Puts the card that an active ability refers to into a play's parameters, under the key for its
 * start or end card, so that later reads by that key find it.
 */
using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Game.Data.Consts;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX;

public static partial class MatchVfxExtensions
{
    /// <summary>Stores the view of the active ability's start or end card in the parameters.</summary>
    public static void EnsureCardExistence(this Parameters parameters, CardProperty cardProperty, int index = 0)
    {
        // Without an active ability, an entry that is already stored stays as it is.
        if (parameters.GetParam<ActiveAbility>(VFXParameters.ActiveAbility) is not { } ability)
            return;

        var cards = cardProperty == CardProperty.StartCard ? ability.StartPositions : ability.EndPositions;
        // The index picks the card from the list but isn't part of the key, so each call replaces
        // the entry.
        parameters[cardProperty.ToParameterKey()] = parameters.GetAbilityCard(cards.ElementAtOrDefault(index));
    }

    public static string ToParameterKey(this CardProperty cardProperty) =>
        cardProperty == CardProperty.StartCard ? VFXParameters.StartCard : VFXParameters.EndCard;
}
