/*
 * Resolves each model to one open or closed target, then brings the tweens there, gradually in
 * Transition or at once in OnModelChanged. Both paths record the target in expanded, which the
 * button's handler negates to ask for the next state.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Whether a section is open. Without a wish, it stays as it was last shown.</summary>
public sealed record AccordionDrawerModel(bool InitiallyExpanded = false, bool? Expanded = null);

/// <summary>A section that its button opens and closes.</summary>
public sealed class AccordionDrawerViewModel : AnimatedViewModel<AccordionDrawerModel>
{
    public Button? expandButton;
    public List<BaseTween> tweens = [];

    bool? expanded;

    public override AccordionDrawerModel? Model
    {
        set => base.Model = value ?? Model;
    }

    protected override async Task Transition(AccordionDrawerModel newModel)
    {
        var target = TargetOf(newModel);
        await Wait.All(tweens.Select(tween => tween.SetState(target)));
        StoreModel(newModel);
        expanded = target;
    }

    protected override void OnEnabled()
    {
        if (Model is null)
            Model = new();
    }

    protected override void OnStart() =>
        expandButton?.Clicked.Subscribe(_ => TransitionToModel(new(Expanded: expanded != true)).Forget()).AddTo(this);

    protected override void OnModelChanged(AccordionDrawerModel model)
    {
        var target = TargetOf(model);
        tweens.ForEach(tween => tween.Snap(target));
        expanded = target;
    }

    bool TargetOf(AccordionDrawerModel wishes)
    {
        // InitiallyExpanded counts only while expanded is null. new(InitiallyExpanded: true) opens
        // a fresh section, but once the player has closed it expanded is false, and the same model
        // leaves it closed.
        expanded ??= wishes.InitiallyExpanded;
        return wishes.Expanded ?? expanded.Value;
    }
}
