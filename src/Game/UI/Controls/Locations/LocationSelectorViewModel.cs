/*
 * Shows a location's name between two buttons, whose presses go to the model's callbacks and which
 * can be pressed only as far as the model allows. Whoever builds the model decides what the
 * neighbours are, as only the name is taken from the marker.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A location's name, and the way to its neighbours.</summary>
public sealed class LocationSelectorModel(BaseLocationMarkerData? marker = null)
{
    public string? Name { get; init; } = marker?.Name;
    /// <summary>
    /// This and CanNext are false unless set, so a model given only the callbacks leaves both
    /// buttons disabled.
    /// </summary>
    public bool CanPrevious { get; init; }
    public bool CanNext { get; init; }
    public Action? OnPreviousPressed { get; init; }
    public Action? OnNextPressed { get; init; }
}

/// <summary>A location's name between two arrows.</summary>
public sealed class LocationSelectorViewModel : ViewModel<LocationSelectorModel>
{
    public ServerLocaliseText? nameLocText;
    public Button? previousButton;
    public Button? nextButton;

    protected override void OnStart()
    {
        Forward(previousButton, model => model.OnPreviousPressed);
        Forward(nextButton, model => model.OnNextPressed);
    }

    protected override void OnModelChanged(LocationSelectorModel model)
    {
        nameLocText?.SetKey(model.Name);
        previousButton?.Interactable = model.CanPrevious;
        nextButton?.Interactable = model.CanNext;
    }
}
