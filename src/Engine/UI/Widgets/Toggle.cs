namespace Games.Quillmoor.Engine.UI;

/// <summary>A control that is on or off.</summary>
public class Toggle() : ValueControl<bool>(false), IPointerClickHandler, ISubmitHandler
{
    /// <summary>Active while the toggle is on.</summary>
    public ISceneNode? onMark;

    /// <summary>Active while the toggle is off.</summary>
    public ISceneNode? offMark;

    public bool IsOn
    {
        get => Current;
        set => Set(value);
    }

    /// <summary>The nearest group above the toggle.</summary>
    public ToggleGroup? Group => IsAttached ? this.GetComponentInParent<ToggleGroup>() : null;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left)
            OnSubmit();
    }

    public void OnSubmit()
    {
        if (IsUsable && !(IsOn && Group is { AllowSwitchOff: false }))
            IsOn = !IsOn;
    }

    protected override void Set(bool value, bool notify = true)
    {
        if (value && !IsOn && Group is { } group)
            foreach (var other in group.Toggles)
                other.Set(false, notify);

        base.Set(value, notify);
    }

    protected override void ShowValue()
    {
        onMark?.SetActive(IsOn);
        offMark?.SetActive(!IsOn);
    }
}

/// <summary>Lets only one of the toggles beneath it be on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether a click on the toggle that is on switches it off.</summary>
    public bool AllowSwitchOff { get; set; }

    public IEnumerable<Toggle> Toggles =>
        this.GetComponentsInChildren<Toggle>(includeInactive: true).Where(toggle => toggle.Group == this);
}
