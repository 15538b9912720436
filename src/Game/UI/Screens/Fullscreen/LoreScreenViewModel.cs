/*
 * Shows a card's story in a panel whose visibility follows the model's Showing flag. Assigning a
 * model fills the texts, containers and picture and applies that flag, while Show changes flag and
 * panel together. When the panel is enabled or disabled, the card's canvas is switched the
 * opposite way, so callers need not hide the card themselves. Closing tells the owner first and
 * then hides the panel, unless the model's AutoClose is off.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The story of a card that the player owns.</summary>
public sealed class LoreScreenModel : IDisposable
{
    public CardCollectionCardData? CardCollectionData { get; set; }
    public CardLoreData? CardLoreData { get; set; }
    public LoreContentContainerModel? LoreContentContainerModel { get; set; }
    public CardAttributesContainerModel? CardAttributesContainerModel { get; set; }
    public ImageLayerModel? ImageLayerModel { get; set; }

    /// <summary>A server text's key, or finished text when <see cref="IsPreLocalised"/>.</summary>
    public string? Subtitle { get; set; }
    public string? Clan { get; set; }
    public bool IsPreLocalised { get; set; }
    public bool Showing { get; set; }
    public bool AutoClose { get; set; } = true;
    public Action? OnClosePressed { get; set; }

    /// <summary>
    /// Drops the handler so that the model no longer keeps its owner reachable through it; the
    /// content stays.
    /// </summary>
    public void Dispose() => OnClosePressed = null;
}

/// <summary>The lore panel. It belongs on its <see cref="root"/>, since it hides the card behind it while it is enabled.</summary>
public sealed class LoreScreenViewModel : ViewModel<LoreScreenModel>
{
    public SceneObject? root;
    public ServerLocaliseText? nameText;
    public ServerLocaliseText? subtitleText;
    public Canvas? cardCanvas;
    public CardAttributesContainerViewModel? cardAttributesContainer;
    public LoreContentContainerViewModel? loreContentContainer;
    public ImageLayerViewModel? imageLayer;
    public ScrollView? loreScroller;
    public Button? closeButton;
    public IdToFontMaterialMapping? clanTextMaterialMapping;

    public void Show(bool show)
    {
        // Written back to the model so that assigning the same model again does not reopen a
        // closed panel.
        Model?.Showing = show;
        root?.SetActive(show);
    }

    protected override void OnStart() => closeButton?.Clicked.Subscribe(_ => Close()).AddTo(this);

    protected override void OnEnabled() => cardCanvas?.SetActive(false);

    /// <summary>
    /// The canvas may already be destroyed when the whole screen is torn down, so it is checked
    /// before use.
    /// </summary>
    protected override void OnDisabled() => cardCanvas.OrNull()?.SetActive(true);

    protected override void OnModelChanged(LoreScreenModel model)
    {
        root?.SetActive(model.Showing);
        nameText?.SetKey(model.CardCollectionData?.CardData.Name, model.IsPreLocalised);
        subtitleText?.SetKey(model.Subtitle, model.IsPreLocalised);
        // A clan without a mapped style leaves the subtitle's lettering unchanged.
        if (clanTextMaterialMapping?.GetDataForId(model.Clan) is { } lettering)
            subtitleText?.GetText()?.Style = lettering;
        loreContentContainer?.Model = model.LoreContentContainerModel;
        cardAttributesContainer?.Model = model.CardAttributesContainerModel;
        try
        {
            imageLayer?.Model = model.ImageLayerModel;
        }
        catch (Exception exception)
        {
            // The story can be read without its picture.
            GameLogger.Exception(exception);
        }
    }

    void Close()
    {
        // Called before AutoClose is read, so a handler can still switch it off or swap the model.
        // Without a model the panel hides.
        Model?.OnClosePressed?.Invoke();
        if (Model?.AutoClose != false)
            Show(false);
        // Done on a close press whether or not the panel hides itself; a plain Show(false) leaves
        // the scroll position alone.
        loreScroller?.VerticalNormalisedPosition = 1;
    }
}
