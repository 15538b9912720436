/*
 * Puts one empty object at each place of the search and gives these to the target group, so that
 * the rig has something to frame. While this camera is active, OnUpdate fits the framing to the
 * latest screen area on each frame. The subscriptions in Initialise only store the area and the
 * match state, and the next update applies them.
 */
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Frontend.Map;

/// <summary>The camera that frames the places of a search inside an area of the screen.</summary>
public sealed class FrontendMapCameraMatchmaking : BaseFrontendMapCamera
{
    const float UsualFramingSize = 0.8f;

    public TargetGroup? targetGroup;
    public Transform? locationTransformContainer;

    /// <summary>A share of the screen's size.</summary>
    public Vector2 matchedCentreOffset;

    RectTransform? currentArea;
    bool matched;

    public void SetContainedLocations(IReadOnlyList<Vector3> positions)
    {
        if (locationTransformContainer is not { } container)
            return;

        // Objects are added when there are too few and kept when there are too many. After five
        // places and then three, five children remain, and the last two keep their old positions.
        while (container.Children.Count < positions.Count)
            new SceneObject($"Location Position {container.Children.Count}").Transform.SetParent(container);
        foreach (var (child, position) in container.Children.Zip(positions))
            child.Position = position;
        // Takes only as many children as there are positions, so that leftovers from a larger
        // search do not widen the framing.
        targetGroup?.Targets = [.. container.Children.Take(positions.Count).Select(child => new GroupTarget(child))];
    }

    public void SetLocationFraming(RectTransform? area)
    {
        // An area that is gone or outside a canvas leaves the last framing as it was.
        if (
            !area.Exists()
            || area.GetComponentInParent<Canvas>() is null
            || this.GetComponent<GroupFraming>() is not { } framing
        )
            return;

        var onScreen = area.ScreenRect();
        var share = onScreen.Size / Screen.Size;
        framing.FramingSize = framing.FramingMode switch
        {
            FramingMode.Horizontal => share.Y,
            FramingMode.Vertical => share.X,
            FramingMode.HorizontalAndVertical => MathF.Min(share.X, share.Y),
            _ => UsualFramingSize,
        };
        // The offset is a share of the screen measured from its middle: an area centred at 0.75 of
        // the width gives 0.25, and one in the middle gives 0.
        framing.CentreOffset =
            onScreen.Centre / Screen.Size - new Vector2(0.5f) + (matched ? matchedCentreOffset : Vector2.Zero);
    }

    protected override void OnUpdate()
    {
        if (Active == true)
            SetLocationFraming(currentArea);
    }

    [Inject]
    void Initialise(IMapService mapService, INakamaConnection nakamaConnection)
    {
        mapService
            .ContainedLocations.Subscribe(markers =>
                SetContainedLocations(markers.ConvertAll(marker => marker.LocationData.Position))
            )
            .AddTo(this);
        mapService.ContainedLocationsArea.Subscribe(area => currentArea = area).AddTo(this);
        nakamaConnection.UserMatchState.Subscribe(state => matched = state == UserMatchStates.InMatch).AddTo(this);
    }
}
