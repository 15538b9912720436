/*
 * Draws one location's match background, chosen by its index in the catalogue. The ids and the
 * data are read from the same ordered dictionary, so an index means the same location in both, and
 * one out of range gives null.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>Draws the match background of a location. Its catalogue is filled from outside.</summary>
public sealed class MatchBackgroundBuilder : BaseArtBuilder<LocationData, ImageSerialization>
{
    public required MatchBackgroundMeshViewModel matchBackgroundViewModel;

    public int SelectedIdx { get; set; }
    public string[] LocationIds => [.. Data.Value.Keys];
    public string? SelectedLocationId => LocationIds.ElementAtOrDefault(SelectedIdx);

    public override LocationData? CurrentData => Data.Value.Values.ElementAtOrDefault(SelectedIdx);
    public override IReadOnlyList<string?> SelectedArgs => [SelectedLocationId];

    public override ImageSerialization[]? Layers
    {
        get => CurrentData?.BackgroundLayers;
        // With no location selected, the assignment is skipped without an error.
        protected set => CurrentData?.BackgroundLayers = value;
    }

    public override ImageLayerContainerViewModel? GetImageLayerContainerViewModel() =>
        matchBackgroundViewModel.GetComponentInChildren<ImageLayerContainerViewModel>();

    /// <summary>
    /// Replaces the base method without calling it, so Progress is not tracked here.
    /// </summary>
    public override void ForceUpdate() => matchBackgroundViewModel.Model = new(CurrentData);
}
