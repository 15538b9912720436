/*
 * Fills in the match's location from server text keys and a downloaded background, and hides it
 * all when the model is cleared or has no location.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The name, rule and picture of that place.</summary>
public sealed class MatchmakingLocationViewModel : ViewModel<MatchmakingLocationModel>
{
    public SceneObject? container;
    public ServerLocaliseText? locationNameLocText;
    public ServerLocaliseText? locationHeadingLocText;
    public ServerLocaliseText? locationDescLocText;
    public DownloadedTexture? locationBackground;

    protected override void OnModelCleared() => Show(false);

    protected override void OnModelChanged(MatchmakingLocationModel model)
    {
        Show(model.Show);
        locationNameLocText?.SetKey(model.LocationName);
        locationHeadingLocText?.SetKey(model.LocationHeading);
        locationDescLocText?.SetKey(model.LocationDescription);
        locationBackground?.SetAsset(model.LocationBackgroundId, AssetType.Background);
    }

    /// <summary>
    /// The background is switched along with the container, so it need not be a child of it. Hiding
    /// leaves the texts and picture as they were.
    /// </summary>
    void Show(bool show)
    {
        container?.SetActive(show);
        locationBackground?.SetActive(show);
    }
}
