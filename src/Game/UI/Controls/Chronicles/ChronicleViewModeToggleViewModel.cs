namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Whether cards are shown with their chronicle upgrades. Without a callback the switch is hidden.</summary>
public sealed record ChronicleViewModeToggleModel(bool ShowChronicleUpgrades, Action<bool>? OnChronicleViewToggle);

/// <summary>Switches between the standard view of cards and the chronicle one.</summary>
public sealed class ChronicleViewModeToggleViewModel : ViewModel<ChronicleViewModeToggleModel>
{
    public Toggle? toggle;
    public LocaliseText? label;
    public LocalisedString? chronicleViewLocString;
    public LocalisedString? standardViewLocString;

    protected override void OnStart() =>
        toggle?.Changed.Subscribe(on => Model?.OnChronicleViewToggle?.Invoke(on)).AddTo(this);

    protected override void OnModelChanged(ChronicleViewModeToggleModel model)
    {
        label?.Set(model.ShowChronicleUpgrades ? chronicleViewLocString : standardViewLocString);
        label?.SetActive(model.OnChronicleViewToggle is not null || model.ShowChronicleUpgrades);
        toggle?.SetActive(model.OnChronicleViewToggle is not null);
        toggle?.SetWithoutNotify(model.ShowChronicleUpgrades);
    }
}
