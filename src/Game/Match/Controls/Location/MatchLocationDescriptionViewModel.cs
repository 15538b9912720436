/*
 * Hands a location's text keys to the controls that localise them, and asks for its nameplate
 * texture. OnModelChanged does all of it, and only shownAssetId is kept from one model to the
 * next.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The text keys that explain a match's location, and its nameplate.</summary>
public sealed class MatchLocationDescriptionModel
{
    public string? LocationHeading { get; init; }
    public string? LocationDescription { get; init; }
    public string? LocationClan { get; init; }
    public ModifierData[] Modifiers { get; init; } = [];
    public string? AssetId { get; init; }
}

/// <summary>Says what the location does: in its own words, or else in those of its modifiers.</summary>
public sealed class MatchLocationDescriptionViewModel : ViewModel<MatchLocationDescriptionModel>
{
    public ServerLocaliseText? modifierHeading;
    public ServerLocaliseText? modifierDescriptions;
    public DownloadedTexture? nameplate;

    string? shownAssetId;

    protected override void OnModelChanged(MatchLocationDescriptionModel model)
    {
        // Starts as null, so a first model without an asset requests nothing.
        if (model.AssetId != shownAssetId)
            nameplate?.SetMaterialAsset(shownAssetId = model.AssetId, AssetType.LocationNameplate);
        // An empty heading leaves the earlier text in place, whereas the description below is set
        // for each model.
        if (!string.IsNullOrEmpty(model.LocationHeading))
            modifierHeading?.SetKey(model.LocationHeading);
        // With neither a description nor modifiers, SetKeys gets an empty sequence.
        if (string.IsNullOrEmpty(model.LocationDescription))
            modifierDescriptions?.SetKeys(model.Modifiers.Select(modifier => modifier.Description));
        else
            modifierDescriptions?.SetKey(model.LocationDescription);
    }
}
