/*
 * Shows one slot as a drop target and finds the cards seated under it. A new model refreshes
 * meshes, collider, previews and tutorial subscriptions, then the placement highlights. The
 * highlights also depend on two counters that outlive models: suppressions hide the placement
 * highlights, and flashes force the tutorial highlight on. Transition additionally plays the hover
 * sound and starts or stops the effects of support blockers.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Rendering;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One slot as the seat of cards and the target of drops, with its highlights and previews.</summary>
public sealed class CardSlotViewModel : AnimatedViewModel<CardSlotModel>, ISlotPositions
{
    const string LocationEffectPrefix = "Location_";

    public BoardCardViewModel.Offsets offsets = new();
    public Transform? cardContainer;
    public SlotIdToSlotMeshListMapping? slotIdToSlotMeshMapping;
    public Button? selectButton;
    public DragTarget? dragTarget;
    public MeshCollider? collider;
    public SoundEvent? hoveringAudio;
    public BoardVisualsViewModel? boardVisualViewModel;
    public PreVisViewModel? preVisViewModel;

    public SceneObject? selectedMark;
    public MeshRenderer? slotOutline;
    public MeshRenderer? slotHighlight;
    public MeshRenderer? slotDraggingHighlight;
    public Material? slotHighlightMaterial;
    public Material? slotHighlightMaterialDragging;
    public Material? conflictSlotHighlightMaterial;
    public Material? conflictSlotHighlightMaterialDragging;
    public Colour playerHighlightColour = new(0, 0, 1, 1);
    public Colour opponentHighlightColour = Colour.Red;

    public MeshRenderer? ftueCardHighlight;
    public MeshRenderer? ftueSlotHighlight;
    public SlotTypeToWwiseEventMapping? ftueHighlightSlotTypeToWwiseEventMapping;
    public Vector3 colliderFtueScale = Vector3.One;
    public FtuePopupAnchor? ftuePopupAnchor;
    public FtueDarkenShowAboveMesh? ftueDarkenShowAbove;

    /// <summary>
    /// Subscriptions to the current model's tutorial stages, renewed with each model.
    /// </summary>
    readonly CompositeDisposable tutorialStages = [];
    readonly ReactiveProperty<bool> tutorialHighlight = new();
    /// <summary>
    /// Counts rather than flags, so overlapping flashes or suppressions end only when the last one
    /// is disposed.
    /// </summary>
    readonly ReactiveProperty<int> flashes = new();
    readonly ReactiveProperty<int> suppressions = new();
    /// <summary>
    /// Source ids of the blockers whose effects this slot has started, compared with each new model
    /// to find those that ended.
    /// </summary>
    readonly HashSet<string> playingBlockers = [];

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMatchVfxService matchVfxService = null!;

    /// <summary>
    /// The collider's scale before any tutorial enlarged it; null until the first model arrives.
    /// </summary>
    Vector3? normalColliderScale;

    public DragTarget? DragTarget => dragTarget;

    SlotMeshList? Meshes => slotIdToSlotMeshMapping?.GetDataForId(Model?.DisplayID);

    public BoardCardViewModel.Offsets GetOffsets() => offsets;

    public Transform GetCardTransform() => cardContainer ?? Transform;

    /// <summary>
    /// Falls back to the seat itself when that side has no card here.
    /// </summary>
    public Transform GetCardEffectOverlayTransform(bool isPlayer) =>
        GetCardInSlot(isPlayer)?.GetEffectOverlayTransform() ?? GetCardTransform();

    public Vector3 GetSlotSize() => Vector3.One;

    public CardSlotViewModel GetSlot() => this;

    /// <summary>
    /// A negative team id matches any card, so -1 returns the first one found.
    /// </summary>
    public BoardCardViewModel? GetCardInSlot(int teamId) => FindCard(card => teamId < 0 || card.TeamIndex == teamId);

    public BoardCardViewModel? GetCardInSlot(bool isPlayer) => FindCard(card => card.IsPlayerCard == isPlayer);

    /// <summary>Hides the placement highlights until it is disposed.</summary>
    public IDisposable CreateDisableHighlightsDisposable() => suppressions.Raise();

    /// <summary>
    /// Holds the tutorial highlight on for the given time. The count is released even if the wait
    /// is cancelled, so the highlight cannot stay stuck.
    /// </summary>
    public async Task FlashFtueHighlight(TimeSpan waitTime, CancellationToken token = default)
    {
        if (token.IsCancellationRequested)
            return;

        using (flashes.Raise())
            await Wait.For(waitTime, token);
    }

    protected override Task Transition(CardSlotModel newModel)
    {
        // Compares with the old model, so it must run before Model is replaced. The sound plays
        // once as the card enters, not on each update while it hovers.
        if (newModel.Placing && Model?.Placing != true)
            hoveringAudio?.Post(this);
        Model = newModel;
        UpdateBlockers(newModel);
        return Task.CompletedTask;
    }

    protected override void OnStart()
    {
        // CanPlace is checked at the moment of the drop, against the model then in place.
        dragTarget
            ?.DroppedItem.WhereNotNull()
            .Where(_ => Model?.CanPlace == true)
            .Subscribe(item => Model?.ItemDropped?.Invoke(item))
            .AddTo(this);
        Forward(selectButton, model => model.Selected);
        // Joins the tutorial's wish and the flashes into one on/off value. A flash during a wanted
        // highlight changes nothing, so the sound in ShowTutorialHighlight is not posted again.
        tutorialHighlight
            .CombineLatest(flashes, (wanted, count) => wanted || count > 0)
            .DistinctUntilChanged()
            .Subscribe(ShowTutorialHighlight)
            .AddTo(this);
        suppressions.Subscribe(_ => ShowPlacementHighlights()).AddTo(this);
    }

    protected override void OnDestroyed()
    {
        tutorialStages.Dispose();
        base.OnDestroyed();
    }

    protected override void OnModelChanged(CardSlotModel model)
    {
        var meshes = Meshes;
        dragTarget?.Enabled = true;
        collider?.Mesh = meshes?.SlotCollision;
        collider?.Enabled = !model.ShouldDisableCollider;
        slotOutline?.Mesh = meshes?.SlotHighlight;
        slotOutline?.SetActive(model.CanPlace || model.CanBeSelected);
        selectButton?.SetActive(model.CanBeSelected);
        selectedMark?.SetActive(model.IsSelected);
        boardVisualViewModel?.Model = model.BoardVisualsModel;
        preVisViewModel?.Model = model.PreVisModel;
        FollowTutorial(model, meshes);
        ShowPlacementHighlights();
    }

    /// <summary>
    /// Searches the views actually seated under the card transform, and skips those that have no
    /// known model yet.
    /// </summary>
    BoardCardViewModel? FindCard(Func<BoardCardModel, bool> matches) =>
        GetCardTransform()
            .GetComponentsInChildren<BoardCardViewModel>()
            .Find(view => view.KnownModel is { } card && matches(card));

    void FollowTutorial(CardSlotModel model, SlotMeshList? meshes)
    {
        ftueSlotHighlight?.Mesh = meshes?.FtueSlotHighlight;
        ftueCardHighlight?.Mesh = meshes?.FtueCardHighlight;
        ftuePopupAnchor?.Id = model.SlotID;
        ftueDarkenShowAbove?.Id = model.FtueDarkenAboveId;
        ftueDarkenShowAbove?.SetMesh(meshes?.FtueSlotHighlight);
        // Taken once, before the subscriptions below can enlarge the collider. Reading it on each
        // model could store the enlarged scale as the normal one.
        normalColliderScale ??= collider?.Transform.LocalScale;

        // Clear ends the old subscriptions but keeps the container usable. Without it, stages of
        // earlier models would go on switching these highlights.
        tutorialStages.Clear();
        Follow(model.FtueStagesSlotModel, active => tutorialHighlight.Value = active);
        Follow(model.FtueStagesCardModel, active => ftueCardHighlight?.SetActive(active));
        Follow(
            model.FtueStagesExpandSlotHitboxModel,
            active => collider?.Transform.LocalScale = active ? colliderFtueScale : normalColliderScale ?? Vector3.One
        );

        void Follow(FtueStagesModel stages, Action<bool> show) =>
            stages.MakeActiveObservable(ftueService.CompletedMatchStages).Subscribe(show).AddTo(tutorialStages);
    }

    void ShowTutorialHighlight(bool show)
    {
        ftueSlotHighlight?.SetActive(show);
        if (show && Model is not null)
            ftueHighlightSlotTypeToWwiseEventMapping?.GetDataForId(Model.SlotType)?.Post(this);
    }

    void ShowPlacementHighlights()
    {
        if (Model is not { } model || slotHighlight is null || slotDraggingHighlight is null)
            return;

        // A slot with one of the player's own cards gets no drop highlight, even when CanPlace is
        // true. If only the opponent can place, slotHighlight alone shows, in the opponent's
        // colour.
        var canDrop = model.CanPlace && !model.ContainedCards.Exists(card => card.IsPlayer);
        slotHighlight.SetActive(suppressions.Value < 1 && (canDrop || model.CanOpponentPlace));
        slotDraggingHighlight.SetActive(suppressions.Value < 1 && canDrop);

        // The outline mesh is the same in both cases. An opponent's card in the slot switches both
        // materials to the conflict ones and gives the dragging highlight a different mesh.
        slotHighlight.Mesh = Meshes?.SlotHighlight;
        (slotHighlight.SharedMaterial, slotDraggingHighlight.SharedMaterial, slotDraggingHighlight.Mesh) =
            model.HasOpponentCard
                ? (conflictSlotHighlightMaterial, conflictSlotHighlightMaterialDragging, Meshes?.FtueSlotHighlight)
                : (slotHighlightMaterial, slotHighlightMaterialDragging, Meshes?.SlotCollision);
        slotHighlight.Override(Material.ColourInput, model.CanPlace ? playerHighlightColour : opponentHighlightColour);
    }

    /// <summary>
    /// Brings the running blocker effects in line with the model. With A and B playing and a model
    /// that lists B and C, it requests B and C, records C as new, and stops A.
    /// </summary>
    void UpdateBlockers(CardSlotModel model)
    {
        var locationIsNew = false;
        foreach (var blocker in model.SupportBlockers)
        {
            var parameters = new Parameters
            {
                [VFXParameters.StartCardRef] = blocker.SourceCharacter,
                [VFXParameters.EndSlotId] = model.SlotID,
                [VFXParameters.UseStartEndCards] = true,
            };
            matchVfxService
                .PlayChannellingVFX(blocker.SourceId, VFXTriggerTypes.BlockingPlacement, blocker.VFX, parameters)
                .Forget();
            // Add stands first so that each id is recorded, whatever its effect is called. It
            // returns true only for a new id, so a location effect counts just once.
            locationIsNew |=
                playingBlockers.Add(blocker.SourceId)
                && blocker.VFX?.StartsWith(LocationEffectPrefix, StringComparison.Ordinal) == true;
        }

        foreach (
            var ended in playingBlockers.Except(model.SupportBlockers.Select(blocker => blocker.SourceId)).ToList()
        )
        {
            matchVfxService.StopChannellingVFX(ended, VFXTriggerTypes.BlockingPlacement);
            playingBlockers.Remove(ended);
        }

        // Triggered once after the loops, however many new location effects there were.
        if (locationIsNew)
            matchVfxService.ManuallyTriggerLocationVfx(true);
    }
}
