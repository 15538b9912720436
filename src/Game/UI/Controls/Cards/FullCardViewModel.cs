/*
 * Splits a FullCardModel between the nested card body, which gets a model built by
 * CreateCardBaseControllerModel, and the parts around it, which UpdateLayout sets itself. A model
 * arrives at once through OnModelChanged or animated through Transition, and both use the same
 * layout code. The model, the facing check and the debug service do not switch stats on or off
 * directly: they put entries into FullCardVisibility, whose current values come back through
 * UpdateComponentVisibility. Subscriptions that belong to one model are cleared at the next
 * layout, while those made in OnStart last as long as the view.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Rendering;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A whole card: its body, and around that its back, level frame, trigger icon and tutorial highlight.</summary>
public sealed class FullCardViewModel : AnimatedViewModel<FullCardModel>
{
    const string FaceAwayEntry = "faceAway";
    const string ModelEntry = "model";
    const string DebugEntry = "debugShowNumbers";

    public CardBaseControllerViewModel? cardBaseController;
    public DownloadedTexture? cardBack;
    public SceneObject? cardGradient;
    public SceneObject? ftueHighlight;
    public Image? triggerIcon;
    public CardTriggerToSpriteMapping? cardTriggerToSpriteMapping;
    public MeshRenderer? cardFrame;
    public CardLevelToMaterialMapping? cardLevelToMaterialMapping;
    public TweenImageColour? obscuredOverlay;
    public CardLocationTypeToVectorMapping? cardLocationTypeToVectorMapping;
    public BaseFtueDarkenShowAbove? ftueDarkenShowAbove;
    public int normalLayer;
    public int overUILayer;

    /// <summary>
    /// Cleared between models and disposed only with the view, since a disposed composite would at
    /// once end whatever is added to it later.
    /// </summary>
    readonly CompositeDisposable modelSubscriptions = [];
    readonly DisposableMaterialHolder materials = [];

    [Inject(Optional = true)]
    IMatchDebugService? matchDebugService = null;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    ICameraService cameraService = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    public static IReadOnlyDictionary<string, FullCardModel> StaticTestData =>
        new Dictionary<string, FullCardModel>
        {
            ["Example"] = new(CardLocationType.Fullscreen)
            {
                Name = "Example",
                Blood = new(5),
                Influence = new(5),
            },
        };

    /// <summary>Effects add entries of their own to this.</summary>
    public FullCardVisibility FullCardVisibility { get; } = new();
    public IObservable<bool> IsLoading { get; } = Observable.Return(false);

    public CardBase? GetCardBase() => cardBaseController?.CardBase;

    protected override async Task Transition(FullCardModel newModel)
    {
        // The body finishes its own transition before the parts around it change.
        if (cardBaseController is not null)
            await cardBaseController.TransitionToModel(CreateCardBaseControllerModel(newModel));
        UpdateLayout(newModel);
        // Model is still the old one here, which is why StoreModel comes last. The overlay
        // animates only when a card goes from unrevealed to revealed; with no earlier model,
        // Model?.Revealed is null, so the overlay snaps.
        if (newModel.IsObscured != Model?.IsObscured)
            ShowObscured(newModel.IsObscured, animate: newModel.Revealed && Model?.Revealed == false);
        StoreModel(newModel);
    }

    protected override void OnStart()
    {
        // Without the optional service there is no debug entry. Showing numbers removes the entry,
        // which leaves the decision to the other entries; hiding them adds one that turns off cost
        // and power.
        matchDebugService
            ?.ShowNumbers.Subscribe(show =>
                SetEntry(DebugEntry, show ? null : new() { ShowCost = false, ShowPower = false }, priority: 10)
            )
            .AddTo(this);
        FullCardVisibility.OnCurrentValuesChanged.WhereNotNull().Subscribe(UpdateComponentVisibility).AddTo(this);
    }

    protected override void OnModelChanged(FullCardModel model)
    {
        cardBaseController?.Model = CreateCardBaseControllerModel(model);
        UpdateLayout(model);
        ShowObscured(model.IsObscured, animate: false);
    }

    protected override void OnDestroyed()
    {
        modelSubscriptions.Dispose();
        materials.Dispose();
    }

    CardBaseControllerModel CreateCardBaseControllerModel(FullCardModel model)
    {
        var art = model.CardArtLevelConfig;
        // Levels count from 1 and the override's entries from 0, so level 1 reads entry 0. A card
        // without an id, card data or an override keeps the model's own art.
        if (
            !string.IsNullOrEmpty(model.BaseId)
            && cardDataService.TryGetCardBase(model.BaseId, out var cardBase)
            && cardBase.CardArtConfigOverride.GetLevelClamped(model.CardLevel - 1) is { } changes
        )
            art = art.WithOverride(changes);

        return new(model.CardLevel)
        {
            ImageLayerContainerModel = new(art.Layers, raycastTarget: true),
            Blood = model.Blood,
            Influence = model.Influence,
            Clan = model.Clan,
            Name = art.HideCardName ? null : model.ShownName,
            Rarity = model.Rarity,
            BaseId = model.BaseId,
            ThumbnailAssetId = model.ThumbnailId,
        };
    }

    void UpdateLayout(FullCardModel model)
    {
        // Ends the former model's facing and tutorial subscriptions before new ones are made. Left
        // running, they would go on writing to the same visibility entry and highlight.
        modelSubscriptions.Clear();
        var layer = model.DrawOverUI ? overUILayer : normalLayer;
        if (SceneObject.Layer != layer)
            SceneObject.ChangeLayer(layer);

        FollowFacing(model);
        // An equipped back takes precedence when the model asks for it; if none is equipped, the
        // model's own CardBackId is used.
        var equippedBack = model.UseEquippedCardBack
            ? cosmeticsService.Equipped.GetValueOrDefault(CosmeticType.CardBack)
            : null;
        cardBack?.SetMaterialAsset(equippedBack ?? model.CardBackId, AssetType.CardBack, false);
        // The material comes from the holder that OnDestroyed disposes. A level without a mapping
        // leaves the frame's material as it was.
        if (cardLevelToMaterialMapping?.GetDataForId(model.CardLevel) is { } frame)
            cardFrame?.SharedMaterial = materials.GetMaterial("cardLevelMaterial", frame);
        if (ftueHighlight is not null)
            model
                .FtueStagesModel?.MakeActiveObservable(ftueService.CompletedMatchStages)
                .Subscribe(ftueHighlight.SetActive)
                .AddTo(modelSubscriptions);
        triggerIcon?.Sprite = cardTriggerToSpriteMapping?.GetDataForId(model.Trigger);
        SetEntry(ModelEntry, model.FullCardVisibility, priority: 0);
        ScaleStats(model.CardLocationType);
        ftueDarkenShowAbove?.Id = model.FtueDarkenAboveId;
    }

    /// <summary>
    /// Keeps the face-away entry in step with two conditions: the card faces the camera, and the
    /// model's stream allows stats. If either is false the entry is added, and if both are true it
    /// is removed. Without auto-hide the first is a constant true, so the stream alone decides.
    /// </summary>
    void FollowFacing(FullCardModel model) =>
        (model.AutoHideStatsForCamera ? Streams.Watch(FacesCamera) : Observable.Return(true))
            .CombineLatest(model.ShowStatsObservable, (faces, show) => faces && show)
            .Subscribe(shown =>
                SetEntry(FaceAwayEntry, shown ? null : new() { ShowFtueHighlights = false }, priority: 1)
            )
            .AddTo(modelSubscriptions);

    /// <summary>
    /// With no live camera the card counts as facing. Otherwise the forward directions are
    /// compared: 60 degrees apart gives 0.5 and edge-on gives 0, which both count as facing, while
    /// 180 degrees gives -1 and does not.
    /// </summary>
    bool FacesCamera() =>
        cameraService.GetActiveUICamera(CameraLayers.Game) is not { IsDestroyed: false } camera
        || Vector3.Dot(camera.Transform.Forward, Transform.Forward) >= 0;

    void SetEntry(string id, FullCardVisibility.Values? values, int priority)
    {
        if (values is null)
            FullCardVisibility.Remove(id);
        else
            FullCardVisibility.Add(id, values, priority);
    }

    void ScaleStats(CardLocationType location)
    {
        if (GetCardBase() is not { } body || cardLocationTypeToVectorMapping?.GetDataForId(location) is not { } scale)
            return;

        body.costTransform?.LocalScale = scale;
        // On the board the power icon's animator is enabled and the power transform is not scaled
        // here. Elsewhere the animator is off and power takes the same scale as cost.
        body.powerIconAnimator?.Enabled = location == CardLocationType.Board;
        if (location != CardLocationType.Board)
            body.powerTransform?.LocalScale = scale;
    }

    void ShowObscured(bool obscured, bool animate)
    {
        // The overlay must be active before it can be seen tweening. The tween's true state stands
        // for a clear card and its false state for an obscured one.
        if (obscured)
            obscuredOverlay?.SetActive(true);
        if (animate)
            obscuredOverlay?.Play(!obscured).Forget();
        else
            obscuredOverlay?.Snap(!obscured);
    }

    void UpdateComponentVisibility(FullCardVisibility.Values visibility)
    {
        cardBaseController?.UpdateComponentVisibility(visibility);
        // ShowName can be null, which hides the gradient just as false does.
        cardGradient?.SetActive(visibility.ShowName == true);
    }
}
