/*
 * Draws a chosen card and a reference card from catalogues that follow the card data service. The
 * selections are plain indexes, and the ids and current data are looked up from them at each read,
 * so an index out of range gives null there. ForceUpdate builds new models from the selections and
 * then has the depth tester rebuilt. What the tester's sliders change comes back through Keep into
 * the selected level's layers.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>Draws a card in a chosen variant and level, on a card base or not, and beside a second card for reference.</summary>
public sealed class CardBuilder : BaseArtBuilder<CardData, CardBaseData>
{
    const float LoadingPatience = 1;

    public required FullCardViewModel fullCard;
    public required FullCardViewModel refFullCard;
    public float refCardOffset = 2.5f;
    public DepthTester? depthTester;

    /// <summary>An export also writes the card on each of the card bases.</summary>
    public bool generateOverrides;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    public int SelectedCardIdx { get; set; }
    /// <summary>
    /// Counts within the current card's variants, so the same number can mean another variant, or
    /// none, once the card changes.
    /// </summary>
    public int SelectedVariantIdx { get; set; }

    /// <summary>The art level less one, for both cards.</summary>
    public int SelectedLevelIndex { get; set; }
    public int SelectedCardBaseIdx { get; set; }
    public int SelectedRefCardIdx { get; set; }
    public int SelectedRefVariantIdx { get; set; }

    public bool ExportImageCompressionEnabled { get; set; } = true;

    public bool ShowReference
    {
        get;
        set
        {
            field = value;
            // The cards move apart by equal amounts: an offset of 2.5 leaves them 5 apart, and
            // hiding the reference puts both back at zero.
            var offset = value ? Vector3.Right * refCardOffset : Vector3.Zero;
            refFullCard.SetActive(value);
            (refFullCard.Transform.LocalPosition, fullCard.Transform.LocalPosition) = (offset, -offset);
        }
    }

    public string[] CardIds => [.. Data.Value.Keys];
    public string[] FriendlyCardIds => ToolCatalogue.FriendlyIds(Data.Value, serverLocalisationService);
    public string[] CardBaseIds => [.. OverrideData.Value.Keys];
    public string[] VariantIds => VariantsOf(CurrentData);
    public string[] RefVariantIds => VariantsOf(CurrentRefData);
    public string? SelectedCardID => CardIds.ElementAtOrDefault(SelectedCardIdx);
    public string? SelectedVariantID => VariantIds.ElementAtOrDefault(SelectedVariantIdx);
    public string? SelectedCardBaseID => CardBaseIds.ElementAtOrDefault(SelectedCardBaseIdx);
    public string? SelectedRefVariantID => RefVariantIds.ElementAtOrDefault(SelectedRefVariantIdx);

    public override CardData? CurrentData => Data.Value.Values.ElementAtOrDefault(SelectedCardIdx);
    public CardData? CurrentRefData => Data.Value.Values.ElementAtOrDefault(SelectedRefCardIdx);
    public override CardBaseData? CurrentOverride => OverrideData.Value.Values.ElementAtOrDefault(SelectedCardBaseIdx);
    public override IReadOnlyList<string?> SelectedArgs => [SelectedCardID, SelectedVariantID];

    /// <summary>The pictures of the selected variant, one for each level.</summary>
    public CardArtLevelConfig[] Levels =>
        CurrentData?.Variants?.ElementAtOrDefault(SelectedVariantIdx)?.CardArtConfig.Levels ?? [];

    public override ImageSerialization[]? Layers
    {
        get => Levels.ElementAtOrDefault(SelectedLevelIndex).Layers;
        // Writes into the array's own element, so the level must exist: with no variant selected,
        // Levels is empty and the index throws.
        protected set => Levels[SelectedLevelIndex].Layers = value;
    }

    public override ImageLayerContainerViewModel? GetImageLayerContainerViewModel() =>
        fullCard.GetCardBase()?.ImageLayerContainerViewModel;

    public override Task Initialise()
    {
        cardDataService.FetchInitialData();
        Follow(cardDataService.OnCardDataUpdated, Data);
        Follow(cardDataService.OnCardBasesUpdated, OverrideData);
        depthTester?.Tuned.Subscribe(change => Keep(change.Layer, change.Input)).AddTo(this);
        // The task that is returned is the session's; nothing here waits for a catalogue to
        // arrive.
        return base.Initialise();
    }

    public override void ForceUpdate()
    {
        // Sets Progress to 0 before its first wait, so a call to UntilLoaded after this cannot end
        // on the 1 left by the last redraw. It looks for the layers a frame later, when the models
        // below are set.
        base.ForceUpdate();
        fullCard.Model = ModelOf(CurrentData, SelectedVariantID);
        refFullCard.Model = ModelOf(CurrentRefData, SelectedRefVariantID);
        if (depthTester is not null)
            Refresh(depthTester).Forget();
    }

    /// <summary>Ends when the layers of the last redraw have loaded, or have taken too long.</summary>
    public Task UntilLoaded()
    {
        // A card without layers leaves Progress at 0, so the deadline is what ends the wait for
        // it.
        var deadline = Time.Now + LoadingPatience;
        return Wait.Until(() => Progress == 1 || Time.Now >= deadline, DestroyToken);
    }

    static string[] VariantsOf(CardData? card) => [.. (card?.Variants ?? []).Select(variant => variant.Id)];

    void Follow<T>(
        IObservable<Dictionary<string, T>> source,
        BehaviorSubject<OrderedDictionary<string, T>> catalogue
    ) => source.WhereNotNull().Select(ToolCatalogue.WithoutDrafts).Subscribe(catalogue.OnNext).AddTo(this);

    /// <summary>Writes what a slider has changed into the card's record, from which it is drawn again and exported.</summary>
    void Keep(string layerName, MaterialPropertySerialization input)
    {
        // The first layer of that name takes the change. With no match, or no layers, the index is
        // -1 and the change is dropped.
        var index = Array.FindIndex(Layers ?? [], layer => layer.Name == layerName);
        if (index >= 0)
            SetLayer(index, Layers![index].WithOverride(new ImageSerialization { MaterialSettings = [input] }));
    }

    FullCardModel ModelOf(CardData? card, string? variantId) =>
        new(
            card,
            chronicleUpgradeView: false,
            CardLocationType.Fullscreen,
            variantId,
            SelectedLevelIndex + 1,
            EnableOverrides ? CurrentOverride : null
        )
        {
            BaseId = EnableOverrides ? SelectedCardBaseID : null,
        };

    async Task Refresh(DepthTester tester)
    {
        // The tester reads textures and limits from the layers when it builds its set. The first
        // pass shows something early, and the second takes them again after the layers have loaded
        // or the wait has run out.
        await Wait.NextFrame(DestroyToken);
        tester.UpdateDepthTester();

        await UntilLoaded();
        tester.UpdateDepthTester();
    }
}
