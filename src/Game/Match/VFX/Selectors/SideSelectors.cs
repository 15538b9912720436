/*
 * Picks the child effect for a card reveal, a card's rarity or a conflict's result. Each Select
 * only reads the play's parameters and returns one of the assigned fields; BaseVfxSelector calls
 * it during setup, then shows and plays the result. A field left unassigned gives null, and then
 * no child is shown.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Selectors;

/// <summary>Chooses by whose card is revealed, and whether into a conflict.</summary>
public sealed class CardRevealVfxSelector : BaseVfxSelector
{
    public BaseMatchVfx? playerReveal;
    public BaseMatchVfx? opponentReveal;
    public BaseMatchVfx? playerConflictReveal;
    public BaseMatchVfx? opponentConflictReveal;

    protected override BaseMatchVfx? Select(Parameters parameters, int index)
    {
        // IsPlayer is read for this index but InConflict for the whole play: true at index 1
        // during a conflict gives playerConflictReveal.
        var isPlayer = parameters.GetParamSingle<bool>(VFXParameters.IsPlayer, index);
        if (parameters.GetParam<bool>(VFXParameters.InConflict))
            return isPlayer ? playerConflictReveal : opponentConflictReveal;
        return isPlayer ? playerReveal : opponentReveal;
    }
}

/// <summary>Chooses by how rare the card is that it shows.</summary>
public sealed class CardRarityVfxSelector : BaseVfxSelector
{
    public BaseMatchVfx? defaultVfx;
    public BaseMatchVfx? epicVfx;
    public BaseMatchVfx? legendaryVfx;

    /// <summary>
    /// A missing model and any other rarity lead to defaultVfx, but an epic card with no epicVfx
    /// assigned gives null, not the default.
    /// </summary>
    protected override BaseMatchVfx? Select(Parameters parameters, int index) =>
        parameters.GetParamSingle<FullCardModel>(VFXParameters.FullCardModel, index)?.Rarity switch
        {
            CardRarity.Epic => epicVfx,
            CardRarity.Legendary => legendaryVfx,
            _ => defaultVfx,
        };
}

/// <summary>Chooses by whether a conflict was won or tied.</summary>
public sealed class ConflictResultSelector : BaseVfxSelector
{
    public BaseMatchVfx? winnerExistsVfx;
    public BaseMatchVfx? winnerDoesNotExistVfx;

    /// <summary>
    /// The index is not used, so the same parameters give the same answer for every index.
    /// </summary>
    protected override BaseMatchVfx? Select(Parameters parameters, int index) =>
        parameters.GetParam<BoardCardViewModel>(VFXParameters.WinningCard).Exists()
            ? winnerExistsVfx
            : winnerDoesNotExistVfx;
}
