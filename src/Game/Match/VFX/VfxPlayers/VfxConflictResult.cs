using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>The outcome of a conflict. The winner is the start card, and those it beat are the end cards.</summary>
public sealed class VfxConflictResult : BaseLoopingVfx
{
    public SceneObject? winningVFX;

    /// <summary>As many of these are shown as there are losers.</summary>
    public SceneObject[] losingVFX = [];
    public ConflictResultVfxCardController? conflictResultVfxCardController;

    /// <summary>Whether the effect stays for as long as the result does, rather than playing once.</summary>
    public bool useChannelling;

    protected override bool EndsWithTimeline => !useChannelling;

    protected override void Prepare(Parameters parameters, IReferenceTable table)
    {
        conflictResultVfxCardController?.Setup(parameters, table);
        winningVFX?.SetActive(table.GetCardMaxCount() > 0);

        var losers = table.GetCardMaxCount(ExposedPropertyKeys.CardProperty.EndCard);
        foreach (var (i, mark) in losingVFX.Index())
            mark.SetActive(i < losers);
    }
}

/// <summary>Shows and feeds the handlers that carry a conflict's cards.</summary>
public sealed class ConflictResultVfxCardController : Component, IPropertyTableSetter
{
    public VfxCard? winningCard;
    public VfxCard[] losingCards = [];

    public void Setup(Parameters parameters, IReferenceTable table)
    {
        if (winningCard is not null)
            Feed(winningCard, parameters.GetParam<BoardCardViewModel>(VFXParameters.WinningCard).Exists(), 0);

        var losers = parameters.GetParam<IReadOnlyList<BoardCardViewModel?>>(VFXParameters.LosingCards) ?? [];
        foreach (var (i, card) in losingCards.Index())
            Feed(card, i < losers.Count, i);

        void Feed(VfxCard card, bool isShown, int index)
        {
            card.SetActive(isShown);
            if (!isShown)
                return;

            foreach (var handler in card.GetComponentsInChildren<BasePropertyTableHandler>(includeInactive: true))
                handler.SetPropertiesAndParameters(this, parameters, table, index);
        }
    }
}
