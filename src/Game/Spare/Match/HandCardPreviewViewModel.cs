/*
 * Takes a snapshot of a hand card and shows it enlarged. The model's constructor reads the card's
 * flags once, so a later change to them needs a new model, which OnModelChanged then spreads over
 * the scene parts. The target line runs apart from the model: ShowTargetLine switches it, and
 * OnUpdate redraws it each frame from this object to the pointer.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A hand card shown large, on its own.</summary>
public sealed class HandCardPreviewModel
{
    public HandCardPreviewModel() { }

    public HandCardPreviewModel(CharacterModel card)
    {
        (TeamIndex, CardIndex) = (card.Team.TeamIndex, card.CardIndex);
        CardModel = new(card, CardLocationType.Hand) { FullCardVisibility = new() { ShowFtueHighlights = true } };
        (CanPlace, IsBanned, IsSelected) = (card.CanPlace, card.IsBanned, card.IsSelected);
        MulliganPhase = card.Game.State.Phase == GamePhase.Mulligan;
    }

    public int? TeamIndex { get; init; }
    public int? CardIndex { get; init; }
    public FullCardModel? CardModel { get; init; }
    public bool CanPlace { get; init; }
    public bool IsBanned { get; init; }
    public bool IsSelected { get; init; }
    public bool MulliganPhase { get; init; }
}

/// <summary>A large hand card, which can draw a line to the pointer.</summary>
public sealed class HandCardPreviewViewModel : ViewModel<HandCardPreviewModel>
{
    public FullCardViewModel? card;
    public MeshRenderer? highlight;
    public Colour baseColour = Colour.White;
    public SceneObject? bannedOverlay;
    public SceneObject? selectedMulliganOverlay;
    public LineRenderer? targetLine;

    bool showsTargetLine;

    public static IReadOnlyDictionary<string, HandCardPreviewModel> StaticTestData =>
        new Dictionary<string, HandCardPreviewModel>
        {
            ["Player"] = new() { CardModel = FullCardViewModel.StaticTestData["Example"] },
        };

    public Camera? WorldCamera { get; set; }

    /// <summary>
    /// Without a target line the assignment is skipped as a whole, so the flag keeps its old value
    /// too.
    /// </summary>
    public void ShowTargetLine(bool show) => targetLine?.Enabled = showsTargetLine = show;

    protected override void OnUpdate()
    {
        // The pointer has only a screen position, so it borrows this object's distance from the
        // camera as its depth. Without a camera the line keeps its last points.
        if (showsTargetLine && WorldCamera is { } camera)
            targetLine?.SetPositions(
                Transform.Position,
                camera.ScreenToWorldPoint(Pointers.Position.WithZ(camera.DistanceTo(Transform.Position)))
            );
    }

    protected override void OnModelChanged(HandCardPreviewModel model)
    {
        card?.Model = model.CardModel;
        highlight?.SetActive(model.CanPlace);
        highlight?.Material.Colour = baseColour;
        bannedOverlay?.SetActive(model.IsBanned);
        // A card can be selected in other phases as well, but this mark belongs to the mulligan
        // alone.
        selectedMulliganOverlay?.SetActive(model.IsSelected && model.MulliganPhase);
    }
}
