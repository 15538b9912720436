/*
 * Fills a dropdown from its model and passes each change of the selection back through OnChanged.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A choice among a few texts.</summary>
public sealed class DropdownModel
{
    public int SelectedIndex { get; set; }
    public List<string> DropdownOptions { get; set; } = [];
    public Action<int>? OnChanged { get; set; }
}

/// <summary>Shows a dropdown and reports the player's choice.</summary>
public sealed class DropdownViewModel : ViewModel<DropdownModel>
{
    public Dropdown? dropdown;

    protected override void OnCreated() =>
        dropdown?.Changed.Subscribe(index => Model?.OnChanged?.Invoke(index)).AddTo(this);

    protected override void OnModelChanged(DropdownModel model)
    {
        dropdown?.Options = model.DropdownOptions;
        // Comes after the options, which the index points into, and does not notify, or the
        // model's own value would be reported as a choice.
        dropdown?.SetWithoutNotify(model.SelectedIndex);
    }
}
