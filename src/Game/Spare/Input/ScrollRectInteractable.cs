/*
 * Joins its own Interactable flag with what the canvas groups allow, and switches both axes of the
 * scroll view off while either says no. Apply saves the view's axes when it first blocks them and
 * puts them back afterwards.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Stops the scroll view on its object while it, or a canvas group above it, is not interactable.</summary>
public sealed class ScrollRectInteractable : Component, ICanvasGroupListener
{
    readonly ReactiveProperty<bool> canvasGroupsAllowInteraction = new(true);
    (bool Horizontal, bool Vertical)? normalAxes;

    public ReactiveProperty<bool> Interactable { get; } = new(true);

    public ScrollView? ScrollRect => field ??= this.GetComponent<ScrollView>();

    public void OnCanvasGroupChanged() => canvasGroupsAllowInteraction.Value = CanvasGroup.AllowsInteraction(this);

    protected override void OnStart() =>
        Interactable
            .CombineLatest(canvasGroupsAllowInteraction, (own, allowed) => own && allowed)
            .Subscribe(Apply)
            .AddTo(this);

    void Apply(bool interactable)
    {
        if (ScrollRect is not { } view)
            return;

        // Saved only once, because a second blocked call would read the axes as already off and
        // lose the real ones.
        if (!interactable)
            normalAxes ??= (view.Horizontal, view.Vertical);
        if (normalAxes is { } axes)
            (view.Horizontal, view.Vertical) = interactable ? axes : (false, false);
    }
}
