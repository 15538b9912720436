namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>A nested part of a button that follows its states in colours of its own.</summary>
public sealed class ButtonVisualChild : ButtonVisualBase
{
    /// <summary>Leaves presses to the button around it.</summary>
    public bool inheretStates;
    public Vector3 tapScale = new(0.95f);

    protected override Vector3 RestScale => Vector3.One;
    protected override Vector3 PressedScale => tapScale;

    public void SetState(ButtonState state) => ShowState(state, ColourOf(state));

    /// <summary>Returns the tweens it started, for the button around it to track.</summary>
    public List<Tween> TweenToState(ButtonState state) => TweenState(state, ColourOf(state));

    public List<Tween> SetHighlight(bool holding) => [TweenInput(HighlightInput, holding ? 1 : 0, shortPressTimer)];

    /// <summary>Takes every text and image beneath it as its own.</summary>
    public void SetComponents()
    {
        childText = this.GetComponentsInChildren<Label>(includeInactive: true);
        childImages = this.GetComponentsInChildren<Image>(includeInactive: true);
    }

    public override void DoPress()
    {
        if (!inheretStates)
            base.DoPress();
    }
}
