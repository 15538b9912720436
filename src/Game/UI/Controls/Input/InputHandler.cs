namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Reports clicks on an element, and can be limited to them by the tutorial.</summary>
public abstract class InputHandler : Component, ICanvasGroupListener
{
    readonly ReactiveProperty<bool> allowOtherInputs = new(false);

    public abstract IObservable<Unit> OnClick { get; }

    /// <summary>False until <see cref="SetPreventNoneClickInputs"/> has allowed them.</summary>
    public IReadOnlyReactiveProperty<bool> AllowOtherInputs => allowOtherInputs;

    protected ReactiveProperty<bool> CanvasGroupsAllowInteraction { get; } = new(true);

    public void SetPreventNoneClickInputs(bool active) => allowOtherInputs.Value = !active;

    public void OnCanvasGroupChanged() => CanvasGroupsAllowInteraction.Value = CanvasGroup.AllowsInteraction(this);
}
