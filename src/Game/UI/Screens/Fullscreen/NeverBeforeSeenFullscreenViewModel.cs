/*
 * Introduces a new card with its clan's material, colour, title and timeline object, and a time
 * bar for the end of its stay. The model computes the bar's span, and whoever owns the screen
 * hides it, since nothing here acts on the deadline. Transition swaps the clan object and animates
 * the control; OnModelChanged applies the layout and visibility at once.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A card that the player meets for the first time, shown until a local deadline.</summary>
public sealed class NeverBeforeSeenFullscreenModel(CardData card, DateTime deadline, TimeSpan progressBarAppearTime)
{
    /// <summary>
    /// Without a rarity model, the fullscreen control hides its rarity label.
    /// </summary>
    public FullscreenControlModel FullscreenControlModel { get; set; } =
        new(card, VariantData.None, level: 1) { CardRarityTextModel = null };
    /// <summary>
    /// The span ends at the deadline and starts progressBarAppearTime before it: a deadline of
    /// 12:00:30 with 5 seconds gives a bar from 12:00:25 to 12:00:30.
    /// </summary>
    public TimeRemainingModel TimeRemainingModel { get; set; } = new(deadline - progressBarAppearTime, deadline);
    public string? Clan { get; set; } = card.Clan;
    public bool Show { get; set; }
}

/// <summary>Presents a new card in its clan's colours, with a bar that runs out as the screen is about to close.</summary>
public sealed class NeverBeforeSeenFullscreenViewModel : AnimatedViewModel<NeverBeforeSeenFullscreenModel>
{
    public FullscreenControlViewModel fullscreenControl = null!;
    public TimeRemainingViewModel? timeRemaining;
    public Transform? timelineObjectRoot;
    public IdToTemplateMapping? clanToTimelineObjectMapping;
    public IdToMaterialMapping? clanToMaterialMapping;
    public IdToColourMapping? clanToColourMapping;
    public IdToLocalizedStringMapping? clanToLocString;
    public Label? newCardText;
    public Graphic? clanLogo;
    public LocaliseText? titleLocText;
    public LocalisedString? titleLocString;

    Component? clanObject;

    public bool Animating => fullscreenControl.Animating;

    protected override async Task Transition(NeverBeforeSeenFullscreenModel newModel)
    {
        UpdateLayout(newModel);
        if (newModel.Show)
        {
            // Removes the object of the card shown before, which is still there if that card was
            // never hidden through Transition.
            clanObject?.SceneObject.Destroy();
            clanObject = clanToTimelineObjectMapping?.GetDataForId(newModel.Clan)?.Instantiate(timelineObjectRoot);
        }

        // Another card may be shown, with an object of its own, before this one has gone.
        var shownObject = clanObject;
        // The field may point to a newer card's object after this wait, so the hide below destroys
        // the one remembered in the local variable.
        await fullscreenControl.ShowAnim(newModel.Show);
        if (!newModel.Show)
            shownObject?.SceneObject.Destroy();
        StoreModel(newModel);
    }

    protected override void OnModelChanged(NeverBeforeSeenFullscreenModel model)
    {
        UpdateLayout(model);
        fullscreenControl.Show(model.Show);
    }

    void UpdateLayout(NeverBeforeSeenFullscreenModel model)
    {
        fullscreenControl.Model = model.FullscreenControlModel;
        // A model that hides the screen leaves the bar with the span it has, so it does not jump
        // while the card goes away.
        if (model.Show)
            timeRemaining?.Model = model.TimeRemainingModel;
        titleLocText?.Set(titleLocString, clanToLocString?.GetDataForId(model.Clan)?.GetText());
        clanLogo?.Material = clanToMaterialMapping?.GetDataForId(model.Clan);
        // White stands in when the clan has no colour or there is no mapping.
        newCardText?.Colour = clanToColourMapping?.GetDataForId(model.Clan) ?? Colour.White;
    }
}
