/*
 * Makes one card view for each art level and lets the user step through them in a viewer. Fill
 * opens the session, waits for the catalogue, picks cards spread over it and puts their views in
 * the viewer's standby row. The buttons then call ShowNext, and the toggles write straight to the
 * viewer's DragRotator if it has one.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.CardViewer;

/// <summary>Fills a viewer with cards from all through the catalogue, one at each level, and steps through them.</summary>
public sealed class CardViewerPanel : ToolPanel
{
    public required CardViewer viewer;
    public required ITemplate<FullCardViewModel> cardTemplate;

    [Inject]
    ToolSession session = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    protected override void OnStart() => Run(Fill).Forget();

    protected override void DrawHeading() => Gui.Label(viewer.CurrentName);

    protected override void DrawControls()
    {
        using (Gui.Row())
        {
            Command("Previous", () => viewer.ShowNext(-1));
            Command("Again", () => viewer.ShowNext(0));
            Command("Next", () => viewer.ShowNext(1));
        }

        if (viewer.DragRotator is not { } rotator)
            return;

        using var row = Gui.Row();
        rotator.autoRotate = Gui.Toggle(rotator.autoRotate, "Turns by itself");
        rotator.autoRotateType = Gui.Toggle(rotator.autoRotateType == DragRotator.RotateType.Full, "All the way round")
            ? DragRotator.RotateType.Full
            : DragRotator.RotateType.Half;
    }

    /// <summary>
    /// Counts the first variant only. A missing variant or level list gives 0, which keeps the card
    /// out of Fill's choice.
    /// </summary>
    static int LevelsOf(CardData card) => card.Variants?.FirstOrDefault()?.CardArtConfig.Levels?.Length ?? 0;

    async Task Fill()
    {
        await session.Open();
        cardDataService.FetchInitialData();
        // Waits past catalogues without a painted card, so cards[0] exists and levels is at least
        // 1.
        var cards = await cardDataService
            .OnCardDataUpdated.Select(catalogue => catalogue.Values.Where(card => LevelsOf(card) > 0).ToList())
            .Where(painted => painted.Count > 0)
            .FirstValue(DestroyToken);

        var levels = LevelsOf(cards[0]);
        // Integer division spreads the picks: 10 cards and 4 levels give the cards at 0, 2, 5 and
        // 7. With fewer cards than levels, a card appears again at another level.
        for (var index = 0; index < levels; index++)
            Add(cards[index * cards.Count / levels], level: index + 1);
        await viewer.ShowNext(1);
    }

    void Add(CardData card, int level)
    {
        var view = cardTemplate.Instantiate(viewer.activeContainer);
        view.SceneObject.Name = $"{card.Id}, level {level}";
        view.Model = new(card, chronicleUpgradeView: false, CardLocationType.Fullscreen, VariantData.None, level)
        {
            UseEquippedCardBack = true,
        };
        // Nothing is awaited between making the view and putting it away, and the views queue in
        // order of level.
        viewer.Standby(view.Transform);
    }
}
