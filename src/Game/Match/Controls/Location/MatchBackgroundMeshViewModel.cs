/*
 * Paints the match table and its surroundings with the textures of the location's background.
 * UpdateLayout handles what looks the same whether or not lanes are hidden, and SetBoardBases
 * picks the table's own texture. OnModelChanged applies both at once, while Transition can put a
 * cover over the change. Every texture request passes through Show, which remembers what each
 * surface was last given.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The table of a location, and what lies around it.</summary>
public sealed class MatchBackgroundMeshModel(GameModel? game, LocationData? location)
{
    public MatchBackgroundMeshModel(LocationData? location = null)
        : this(null, location) { }

    public ImageLayerContainerModel? Layer { get; } =
        location?.BackgroundLayers is { } layers ? new(layers, raycastTarget: false) : null;
    public string? BackgroundId { get; } = location?.Background;
    /// <summary>
    /// Without a game the count is null, and null &gt; 0 is false.
    /// </summary>
    public bool LanesHidden { get; init; } = game?.State.LanesHidden.Count > 0;
}

/// <summary>The table that the match is played on, which has a second look for hidden lanes.</summary>
public sealed class MatchBackgroundMeshViewModel : AnimatedViewModel<MatchBackgroundMeshModel>
{
    const string Board = "board";
    const string BoardWithHiddenLanes = "board_lanes_hidden";
    const string Overlay = "vfx_overlay";

    public ImageLayerContainerViewModel? imageLayers;
    public List<DownloadedTexture> boardBase = [];
    public DownloadedTexture? vfxOverlay;
    public DownloadedTexture? boardBaseForTransition;

    /// <summary>
    /// Holds the texture name as well as the background, since a table surface switches between two
    /// textures of the same location.
    /// </summary>
    readonly Dictionary<DownloadedTexture, (string? Background, string Texture)> shown = [];

    /// <summary>Everything that the table and its surroundings are painted with.</summary>
    public static IEnumerable<IAssetPath> PicturesOf(LocationData place) =>
        [
            .. new[] { Board, BoardWithHiddenLanes, Overlay }.Select(name => new BackgroundTexturePath(
                place.Background,
                name
            )),
            .. place.BackgroundLayers.GetAssets(),
        ];

    protected override async Task Transition(MatchBackgroundMeshModel newModel)
    {
        UpdateLayout(newModel);
        // Needed only when hidden lanes come back. The cover wears the hidden-lanes texture from
        // UpdateLayout, so it fades in over a table that looks the same, the bases change beneath
        // it, and its fade-out brings up the plain board. Model must still be the previous one for
        // this test, so StoreModel stays last.
        var cover = Model?.LanesHidden == true && !newModel.LanesHidden ? boardBaseForTransition : null;
        await cover.DoTweenSetActive(true);
        SetBoardBases(newModel);
        await cover.DoTweenSetActive(false);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(MatchBackgroundMeshModel model)
    {
        UpdateLayout(model);
        SetBoardBases(model);
    }

    void UpdateLayout(MatchBackgroundMeshModel model)
    {
        imageLayers?.Model = model.Layer;
        Show(boardBaseForTransition, model, BoardWithHiddenLanes);
        Show(vfxOverlay, model, Overlay);
    }

    void SetBoardBases(MatchBackgroundMeshModel model)
    {
        foreach (var surface in boardBase)
            Show(surface, model, model.LanesHidden ? BoardWithHiddenLanes : Board);
    }

    // Every state brings a new model, and asking for a texture again would reload it.
    void Show(DownloadedTexture? surface, MatchBackgroundMeshModel model, string textureId)
    {
        // A surface not yet painted yields a pair of nulls, which matches no texture name, so its
        // first request goes through. A model without a background leaves the surface as it is.
        if (
            surface is null
            || model.BackgroundId is null
            || shown.GetValueOrDefault(surface) == (model.BackgroundId, textureId)
        )
            return;

        shown[surface] = (model.BackgroundId, textureId);
        surface.SetMaterialAsset(new BackgroundTexturePath(model.BackgroundId, textureId), AssetType.BackgroundLayer);
    }
}
