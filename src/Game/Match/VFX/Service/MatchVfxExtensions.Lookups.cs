/*
 * Turns the card references and slot ids of a play into scene objects. The locators are read from
 * the parameters themselves, where MatchVfxService puts them before it starts a play, so these
 * methods need no service. A locator that is absent gives null, and callers must expect that.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

public static partial class MatchVfxExtensions
{
    /// <summary>A card's view on the board, or else in a hand.</summary>
    public static BaseCardViewModel? GetCardAnywhere(
        this Parameters parameters,
        CharacterRef? card,
        bool includeOutOfPlay = false
    )
    {
        if (card is null)
            return null;

        BaseCardViewModel? onBoard = parameters
            .GetParam<IBoardCardLocator>(VFXParameters.BoardCardLocator)
            ?.GetBoardCard(card);
        // OrNull makes a view that no longer exists count as null, so that the search goes on to
        // the hand.
        return onBoard.OrNull()
            ?? parameters
                .GetParam<IHandCardLocator>(VFXParameters.HandCardLocator)
                ?.GetHandCard(card, includeOutOfPlay)
                .OrNull();
    }

    public static CardSlotViewModel? GetSlot(this Parameters parameters, string? slotId) =>
        slotId is null
            ? null
            : parameters.GetParam<ISlotLocator>(VFXParameters.SlotLocator)?.GetSlot(slotId)?.GetSlot();

    public static Transform? GetDiscard(this Parameters parameters, bool isPlayer) =>
        parameters.GetParam<ISlotLocator>(VFXParameters.SlotLocator)?.GetDiscardTransform(isPlayer);

    static BaseCardViewModel? GetAbilityCard(this Parameters parameters, CharacterRef? card) =>
        parameters.GetCardAnywhere(card, parameters.GetParam<bool>(VFXParameters.IncludeOutOfPlayCards));

    /// <summary>
    /// An absent list reads as empty, so callers can loop over it without a check.
    /// </summary>
    static IReadOnlyList<T> ListOf<T>(this Parameters parameters, string key) =>
        parameters.TryGetParamList<T>(key, out var values) ? values : [];

    /// <summary>
    /// Ids without a slot become null, and Distinct folds them into one entry that still takes up
    /// an index. The ids A, A, B give two slots.
    /// </summary>
    static List<CardSlotViewModel?> DistinctSlots(this Parameters parameters, IEnumerable<string> slotIds) =>
        [.. slotIds.Select(parameters.GetSlot).Distinct()];
}
