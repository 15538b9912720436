using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Takes the shared highlight when the button view on its object becomes selected.</summary>
public sealed class ButtonHighlightObjectSelectable : BaseHighlightObjectSelectable
{
    public Transform? highlightTarget;

    public override Transform? HighlightTarget => highlightTarget;

    protected override void OnStart() =>
        this.GetComponent<ButtonViewModel>()
            ?.IsSelected.DelayFrames(1)
            .Where(selected => selected)
            .Subscribe(_ => SetAsSelectedForHighlightObject())
            .AddTo(this);
}
