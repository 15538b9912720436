/*
 * Dresses one board slot from each model it is given: floor mesh, kind icons, score badge, owner
 * underlay, outline and support marks. OnModelChanged looks up the slot's meshes by display id,
 * then hands them and the model to one Show method per aspect. Most of these just switch objects
 * on or off, so a new model overwrites the old look. Two things outlast a model: the remembered
 * owner, which ShowOwner may carry over, and the scoring glows, which fade over time through
 * ShowScoring and Fade. OnStart ties the held materials to the view's lifetime.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The dressing under a slot's cards: its outline, kind, worth and owner, and its support lines.</summary>
public sealed partial class BoardSlotViewModel : ViewModel<BoardSlotModel>
{
    const string BaseColour = "_BaseColor";
    const string PulseActive = "_PulseActive";
    /// <summary>
    /// Enlarges the Prince's score badge to 1.25 on all axes, where a Knight's stays at 1.
    /// </summary>
    const float PrinceBadgeScale = 1.25f;

    public SlotIdToSlotMeshListMapping? slotIdToSlotMeshMapping;

    public SceneObject? pawnSlotIconVisual;
    public SceneObject? rookSlotIconVisual;
    public SceneObject? knightSlotIconVisual;
    public SceneObject? princeSlotIconVisual;
    public SceneObject? knightSlotVisual;
    public SceneObject? knightSlotActivePlayer;
    public SceneObject? knightSlotActiveOpponent;
    public SceneObject? princeSlotVisual;
    public SceneObject? princeSlotActivePlayer;
    public SceneObject? princeSlotActiveOpponent;

    public SceneObject? scoreContainer;
    public Label? scoreText;
    public TweenMeshShaderFloat? knightLeftScoring;
    public TweenMeshShaderFloat? knightRightScoring;
    public TweenMeshShaderFloat? princeScoring;
    public Material? playerSlotOwnerScoringMaterial;
    public Material? opponentSlotOwnerScoringMaterial;

    /// <summary>The slot's floor, which takes the slot's shape.</summary>
    public MeshRenderer? inlay;
    public BaseFtueDarkenShowAbove? ftueDarkenShowAbove;
    public MeshRenderer? slotOwnerUnderlayObject;
    public Material? playerSlotOwnerUnderlayMaterial;
    public Material? opponentSlotOwnerUnderlayMaterial;

    public MeshRenderer? supportOutline;
    public Material? supportLineMaterial;
    public Material? supportLineScoringMaterial;
    public bool boardSetMaterialColour;
    public bool supportSetMaterialColour;
    public Colour boardLineColour = Colour.Black;
    public Colour playerSupportColour = new(0, 0, 1, 1);
    public Colour opponentSupportColour = Colour.Red;

    public SceneObject? baseSupportPlayer;
    public SceneObject? baseSupportOpponent;
    public SceneObject? supportBlockedPlayer;
    public SceneObject? supportBlockedOpponent;
    public SceneObject? supportedByPlayer;
    public SceneObject? supportedByOpponent;
    public SceneObject? supportEdgePlayer;
    public SceneObject? supportEdgeOpponent;

    readonly DisposableMaterialHolder materials = [];
    /// <summary>
    /// The side the underlay was last coloured for. It starts as None and is kept between models,
    /// because a contested slot's model alone does not tell who held it before.
    /// </summary>
    SlotController owner;

    protected override void OnStart()
    {
        materials.AddTo(this);
        tutorialPreview.AddTo(this);
        // Mirrors the Knight icon on slots at or right of world x = 0, so the two halves of the
        // board face opposite ways. The scale is multiplied, so running this twice would turn the
        // icon back.
        if (knightSlotIconVisual?.Transform is { Position.X: >= 0 } icon)
            icon.LocalScale *= new Vector3(-1, 1, 1);
    }

    /// <summary>
    /// Passing null makes no glow the shown one, so a view that is enabled again fades out what was
    /// left lit.
    /// </summary>
    protected override void OnEnabled() => ShowScoring(null, null);

    protected override void OnModelChanged(BoardSlotModel model)
    {
        // Without a mapping, or an entry for this id, meshes is null and the mesh assignments
        // below clear the meshes rather than keep those of the previous slot.
        var meshes = slotIdToSlotMeshMapping?.GetDataForId(model.DisplayID);
        inlay?.Mesh = meshes?.SlotCollision;
        ftueDarkenShowAbove?.Id = FtueDarkenScreen.GetSlot(model.SlotID);
        ShowKind(model);
        ShowWorth(model);
        ShowOwner(model, meshes);
        ShowOutline(model, meshes);
        ShowSupport(model);
        ShowLines(model, meshes);
    }

    /// <summary>
    /// Runs a glow towards shown or hidden, keeping its renderer on just as long as it is needed. A
    /// missing glow or renderer is ignored, and hiding a glow whose renderer is already off starts
    /// no tween.
    /// </summary>
    static void Fade(TweenMeshShaderFloat? glow, bool show)
    {
        if (glow?.GetComponent<MeshRenderer>() is not { } renderer)
            return;

        // A glow to be shown needs its renderer on before the tween starts. A glow to be hidden
        // leaves it as it is, since it must stay visible while it fades.
        renderer.Enabled |= show;
        if (renderer.Enabled)
            FadeThenDisable().Forget();

        async Task FadeThenDisable()
        {
            await glow.SetState(show);
            // The level is read again after the wait, because another call may have raised the
            // glow meanwhile. The renderer goes off only if this was a hide and the value has
            // really come down to 0 or less.
            if (!show && renderer.InputsWith(glow.ValueName).GetFloat(glow.ValueName) <= 0)
                renderer.Enabled = false;
        }
    }

    void ShowKind(BoardSlotModel model)
    {
        pawnSlotIconVisual?.SetActive(model.HasBaseSupport);
        // The rook icon is the remainder: no base support, no score and not the Prince's seat.
        rookSlotIconVisual?.SetActive(model is { HasBaseSupport: false, ScoringAmount: 0, IsPrince: false });
        knightSlotIconVisual?.SetActive(model.IsKnight);
        princeSlotIconVisual?.SetActive(model.IsPrince);

        // The plain Knight visual stays until the owner also supports the slot. A Knight slot held
        // by the player without own support therefore still shows the neutral look.
        knightSlotVisual?.SetActive(model.IsKnight && !model.IsSupportedByOwner);
        knightSlotActivePlayer?.SetActive(model is { IsKnight: true, IsPlayers: true, IsSupportedByOwner: true });
        knightSlotActiveOpponent?.SetActive(model is { IsKnight: true, IsOpponents: true, IsSupportedByOwner: true });

        // Without a score of at least 1, all three Prince visuals stay off, whoever holds the
        // seat.
        var princeScores = model is { IsPrince: true, ScoringAmount: > 0 };
        princeSlotVisual?.SetActive(princeScores && !model.IsControlled);
        princeSlotActivePlayer?.SetActive(princeScores && model.IsPlayers);
        princeSlotActiveOpponent?.SetActive(princeScores && model.IsOpponents);
    }

    void ShowWorth(BoardSlotModel model)
    {
        scoreContainer?.SetActive((model.IsPrince || model.IsKnight) && model.DisplayScoring);
        scoreContainer?.Transform.LocalScale = new(model.IsPrince ? PrinceBadgeScale : 1);
        // A Prince's seat with amount 0 reads "+", as it has no fixed worth. With amount 3 it
        // reads "3", and a Knight slot prints its number even when that is 0.
        scoreText?.Text = model is { IsPrince: true, ScoringAmount: < 1 } ? "+" : $"{model.ScoringAmount}";

        // Picks the one glow to light. The order matters: an uncontrolled slot gets none whatever
        // its kind, the Prince is matched by kind, and the two Knight glows by exact slot id, so
        // renaming those ids would silently stop their glow.
        var glow = model switch
        {
            { IsControlled: false } => null,
            { IsPrince: true } => princeScoring,
            { SlotID: "LieutenantLeft" } => knightLeftScoring,
            { SlotID: "LieutenantRight" } => knightRightScoring,
            _ => null,
        };
        ShowScoring(glow, model.IsPlayers ? playerSlotOwnerScoringMaterial : opponentSlotOwnerScoringMaterial);
    }

    /// <summary>
    /// Lights one glow in the owner's material and fades out the others. The material is set before
    /// the fade begins, so the glow does not start in the other side's look. With null for shown,
    /// unassigned glows compare equal to it, but Fade ignores them.
    /// </summary>
    void ShowScoring(TweenMeshShaderFloat? shown, Material? material)
    {
        shown?.GetComponent<MeshRenderer>()?.SharedMaterial = material;
        foreach (
            var glow in (ReadOnlySpan<TweenMeshShaderFloat?>)[knightLeftScoring, knightRightScoring, princeScoring]
        )
            Fade(glow, glow == shown);
    }

    void ShowOwner(BoardSlotModel model, SlotMeshList? meshes)
    {
        // A contested slot keeps its last owner's colour for as long as a card stands in it.
        if (model.IsControlled || !model.SlotOccupied)
            owner = model.SlotController;

        slotOwnerUnderlayObject?.SetActive(owner != SlotController.None);
        slotOwnerUnderlayObject?.Mesh = meshes?.SlotCollision;
        slotOwnerUnderlayObject?.SharedMaterial =
            owner == SlotController.Player ? playerSlotOwnerUnderlayMaterial : opponentSlotOwnerUnderlayMaterial;
    }

    void ShowOutline(BoardSlotModel model, SlotMeshList? meshes)
    {
        // A controlled Prince's seat counts as scoring even at amount 0, so it gets the scoring
        // line too.
        var scores = model.ScoringAmount > 0 || model is { IsPrince: true, IsControlled: true };
        if (supportOutline is null || (scores ? supportLineScoringMaterial : supportLineMaterial) is not { } original)
            return;

        // Colour and pulse are set on the holder's material for this key, and the holder is tied
        // to this view in OnStart.
        var material = materials.GetMaterial("supportOutline", original);
        // Each flag decides whether the colour is written at all: one for controlled slots, the
        // other for the rest. When it is off, the material's present colour stays.
        if (model.IsControlled ? supportSetMaterialColour : boardSetMaterialColour)
            material.SetColour(
                BaseColour,
                model.IsPlayers ? playerSupportColour
                    : model.IsOpponents ? opponentSupportColour
                    : boardLineColour
            );
        // The outline pulses while a side holds the slot without supporting it itself.
        material.SetFloat(PulseActive, model.IsControlled && !model.IsSupportedByOwner ? 1 : 0);
        supportOutline.Mesh = meshes?.OwnershipOverlay;
        supportOutline.SharedMaterial = material;
    }

    void ShowSupport(BoardSlotModel model)
    {
        // Support marks depend on who holds the slot. If the player holds it and the opponent's
        // support reaches it, supportEdgePlayer shows and both supportedBy marks stay off. If
        // nobody controls it, the edges are off and each side with at least one supporting slot
        // gets its supportedBy mark.
        var (byPlayer, byOpponent) = (model.PlayerSupportedSlots.Length > 0, model.OpponentSupportedSlots.Length > 0);
        supportEdgePlayer?.SetActive(model.IsPlayers && byOpponent);
        supportEdgeOpponent?.SetActive(model.IsOpponents && byPlayer);
        supportedByPlayer?.SetActive(!model.IsControlled && byPlayer);
        supportedByOpponent?.SetActive(!model.IsControlled && byOpponent);
        supportBlockedPlayer?.SetActive(model is { SupportBlocked: true, IsPlayers: true });
        supportBlockedOpponent?.SetActive(model is { SupportBlocked: true, IsOpponents: true });
        baseSupportPlayer?.SetActive(model.PlayerBaseSupport);
        baseSupportOpponent?.SetActive(model.OpponentBaseSupport);
    }
}
