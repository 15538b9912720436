/*
 * Shows a deck's cost curve in a drawer and keeps a list of tweens in step with whether the drawer
 * is expanded. A new model arrives in one of two ways: AfterModelChanged snaps the tweens and
 * hands the bars their model, while GetTransitionToModelTasks animates bars and tweens together.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A deck's cost curve, for a drawer.</summary>
public sealed class ManaCurveDrawerModel : DrawerContainerModel
{
    public ManaCurveBarContainerModel? ManaCurveBarContainerModel { get; set; }
}

/// <summary>The drawer of a deck's cost curve. Its tweens run forward while it is expanded.</summary>
public sealed class ManaCurveDrawerViewModel : DrawerContainerViewModel<ManaCurveDrawerModel>
{
    public ManaCurveBarContainerViewModel? manaCurveBarContainer;
    public List<BaseTween> tweens = [];

    bool IsExpanded => CurrentVisibility == DrawerVisibility.Expanded;

    public override ManaCurveDrawerModel CopyModel(ManaCurveDrawerModel model) =>
        new() { ManaCurveBarContainerModel = model.ManaCurveBarContainerModel };

    protected override void AfterModelChanged()
    {
        base.AfterModelChanged();
        tweens.ForEach(tween => tween.Snap(IsExpanded));
        if (Model is { } shown)
            manaCurveBarContainer?.Model = shown.ManaCurveBarContainerModel;
    }

    protected override Task GetTransitionToModelTasks(ManaCurveDrawerModel newModel)
    {
        // The first value that is set wins: the new model's, then the current model's, then the
        // drawer's present visibility. A new model with Expanded null, after one with true,
        // therefore keeps the tweens forward.
        var expands = newModel.Expanded ?? Model?.Expanded ?? IsExpanded;
        return Wait.All([
            manaCurveBarContainer.TransitionTo(newModel.ManaCurveBarContainerModel),
            .. tweens.Select(tween => tween.SetState(expands)),
        ]);
    }
}
