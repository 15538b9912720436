/*
 * Turns a map marker into the texts, colours and press action of one row in a list. The model
 * copies its values from the marker when it is built, and an initialiser may replace them. The
 * view links the button to the model's press action, and on a new model refreshes the texts, icon
 * material and background. It then hands the clan to the setters among its child components, so
 * they must sit below this view to be coloured.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A location as a row of the list of places. Its texts are server keys.</summary>
public sealed class LocationContentModel(BaseLocationMarkerData? marker = null)
{
    public string? LocationName { get; init; } = marker?.Name;
    public string? LocationModifier { get; init; } = marker?.LocationData.Heading;
    public string? LocationDescription { get; init; } = marker?.Description;
    public string? IconId { get; init; } = marker?.LocationData.IconId;
    public string? Clan { get; init; } = marker?.LocationData.Clan;
    public string? Background { get; init; } = marker?.LocationData.Background;
    public Action? OnLocationPressed { get; set; }
}

/// <summary>A location's name, rule and picture, in its clan's colours.</summary>
public sealed class LocationContentViewModel : ViewModel<LocationContentModel>
{
    public Image? icon;
    public IdToMaterialMapping? iconMapping;
    public Button? locationButton;
    public DownloadedTexture? locationBackgroundImage;
    public ServerLocaliseText? locationNameLocText;
    public ServerLocaliseText? locationModifierLocText;
    public ServerLocaliseText? locationDescLocText;

    public static IReadOnlyDictionary<string, LocationContentModel> StaticTestData =>
        new Dictionary<string, LocationContentModel>
        {
            ["Example"] = new()
            {
                LocationName = "Example Location",
                LocationModifier = "Example Modifier",
                LocationDescription = "This is an example location.",
            },
        };

    protected override void OnStart() => Forward(locationButton, model => model.OnLocationPressed);

    protected override void OnModelChanged(LocationContentModel model)
    {
        locationNameLocText?.SetKey(model.LocationName);
        locationModifierLocText?.SetKey(model.LocationModifier);
        locationDescLocText?.SetKey(model.LocationDescription);
        // The material is looked up by clan, not by IconId, which this view does not read.
        icon?.Material = iconMapping?.GetDataForId(model.Clan);
        locationBackgroundImage?.SetAsset(model.Background, AssetType.MapPinBackground, hideIfEmptyOrNull: true);
        // Inactive children are included, so that one switched on later already has this row's
        // clan. A null clan is passed on too, as an empty string.
        foreach (var setter in this.GetComponentsInChildren<IClanSetter>(includeInactive: true))
            setter.SetClan(model.Clan ?? "");
    }
}
