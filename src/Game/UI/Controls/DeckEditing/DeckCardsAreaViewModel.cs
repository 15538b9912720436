/*
 * Lays out the deck being edited and reports what is dropped on it. A model set directly is shown
 * at once through OnModelChanged, while one that comes through Transition gets the same layout but
 * may let the cost curve animate. Both routes share UpdateLayout, which therefore leaves the curve
 * out.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The deck that is being edited.</summary>
public sealed class DeckCardsAreaModel
{
    public bool Show { get; init; }
    public DeckCardContainerModel? DeckCardContainerModel { get; init; }
    public DeckSizeIndicatorModel? DeckSizeIndicatorModel { get; init; }
    public ManaCurveDrawerModel? ManaCurveDrawerModel { get; init; }
    public string DeckName { get; init; } = "";
    public bool CanDropCard { get; init; }
    public Action<SceneObject?>? ItemDropped { get; init; }
}

/// <summary>The edited deck's cards, size and cost curve, on which a card can be dropped.</summary>
public sealed class DeckCardsAreaViewModel : AnimatedViewModel<DeckCardsAreaModel>
{
    public SceneObject? container;
    public DeckCardContainerViewModel? deckCards;
    public DeckSizeIndicatorViewModel? deckSizeIndicator;
    public ManaCurveDrawerViewModel? manaCurve;
    public DragTarget? dragTarget;
    public SceneObject? dragTargetIndicator;

    protected override Task Transition(DeckCardsAreaModel newModel)
    {
        // Stored before the layout changes, because the drop subscription reads Model at the
        // moment of the drop and should find the new callback.
        StoreModel(newModel);
        UpdateLayout(newModel);
        // Only an active curve can play its transition; an inactive one just takes the model. The
        // animation is not awaited, so callers of Transition don't wait for the curve to finish.
        if (manaCurve is { IsActiveAndEnabled: true })
            manaCurve.TransitionToModel(newModel.ManaCurveDrawerModel).Forget();
        else
            manaCurve?.Model = newModel.ManaCurveDrawerModel;
        return Task.CompletedTask;
    }

    protected override void OnStart() =>
        dragTarget?.DroppedItem.Subscribe(item => Model?.ItemDropped?.Invoke(item)).AddTo(this);

    protected override void OnModelChanged(DeckCardsAreaModel model)
    {
        UpdateLayout(model);
        manaCurve?.Model = model.ManaCurveDrawerModel;
    }

    void UpdateLayout(DeckCardsAreaModel model)
    {
        container?.SetActive(model.Show);
        deckCards?.Model = model.DeckCardContainerModel;
        deckSizeIndicator?.Model = model.DeckSizeIndicatorModel;
        dragTarget?.Enabled = model.CanDropCard;
        dragTargetIndicator?.SetActive(model.CanDropCard);
    }
}
