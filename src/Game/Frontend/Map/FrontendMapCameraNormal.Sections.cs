/*
 * Turns a zoom into a field of view and a follow offset. SetValues asks FindSections which bands
 * apply: inside one band it follows that band's curves, and in a gap it blends from the end of the
 * lower band to the start of the upper one. The sections must be in ascending order of StartZoom,
 * which OnCreated sees to, as both the search and the zoom limits read them by position.
 */
namespace QuillmoorGames.Velk.Game.Frontend.Map;

public sealed partial class FrontendMapCameraNormal
{
    public Section[] sections = [];

    /// <summary>
    /// Both limits are 0 when there are no sections, which pins a clamped zoom to 0.
    /// </summary>
    public float MinZoom => sections is [var first, ..] ? first.StartZoom : 0;
    public float MaxZoom => sections is [.., var last] ? last.EndZoom : 0;

    /// <summary>The band that a zoom lies in, twice; or the two on either side of the gap that it lies in.</summary>
    (Section Before, Section After)? FindSections(float zoom)
    {
        // Searches from the top for the last band that starts at or below the zoom. With bands
        // 0–10 and 20–30, zoom 5 gives the first band twice, 15 gives both, and 35 gives the
        // second twice since nothing follows it. A zoom below the first start gives null, and
        // SetValues then leaves the view alone.
        var index = sections.Length - 1;
        while (index >= 0 && sections[index].StartZoom > zoom)
            index--;
        if (index < 0)
            return null;

        var inGap = index < sections.Length - 1 && zoom > sections[index].EndZoom;
        return (sections[index], sections[inGap ? index + 1 : index]);
    }

    /// <summary>A zoom cannot rest in a gap beside a fixed band.</summary>
    float ZoomToNearestBoundary(float zoom) =>
        FindSections(zoom) is var (before, after) && before != after && !(before.HasDynamicZoom && after.HasDynamicZoom)
            ? before.EndZoom
            : zoom;

    void SetValues(float zoom)
    {
        if (FindSections(zoom) is not var (before, after))
            return;

        // Section is a class without equality of its own, so this asks whether both are the same
        // object, which is how FindSections marks a zoom outside any gap.
        if (before == after)
        {
            var progress = before.HasDynamicZoom ? Maths.InverseLerp(before.StartZoom, before.EndZoom, zoom) : 0;
            SetLens(before.FovAt(progress), before.PositionAt(progress));
        }
        else
        {
            // In a gap from 10 to 20, zoom 15 gives 0.5, halfway between the two views. A fixed
            // band ignores the 1 or 0 passed to it and gives its starting view.
            var across = Maths.InverseLerp(before.EndZoom, after.StartZoom, zoom);
            SetLens(
                Maths.Lerp(before.FovAt(1), after.FovAt(0), across),
                Maths.Lerp(before.PositionAt(1), after.PositionAt(0), across)
            );
        }

        // Hiding comes first and showing last, so an object listed in two bands stays visible when
        // one of them is current. In a gap the upper band already counts as current.
        foreach (var section in sections)
        {
            if (section != after)
                section.ShowObjects(false);
        }
        after.ShowObjects(true);
        slideWithMouse?.RefreshPosition();
    }

    void SetLens(float fieldOfView, Vector3 offset)
    {
        Rig?.FieldOfView = fieldOfView;
        this.GetComponent<RigFollow>()?.FollowOffset = offset;
    }

    /// <summary>A band of the zoom's range. Unless it is dynamic, it is one fixed view: the one that it starts with.</summary>
    public sealed class Section
    {
        public bool HasDynamicZoom { get; init; }
        public float StartZoom { get; init; }
        public float EndZoom { get; init; }
        public Curve CameraPositionCurve { get; init; } = Curve.Identity;
        public Vector3 StartCameraPosition { get; init; }
        public Vector3 EndCameraPosition { get; init; }
        public Curve CameraFovCurve { get; init; } = Curve.Identity;
        public float StartCameraFov { get; init; }
        public float EndCameraFov { get; init; }

        /// <summary>Shown only while this band is the current one.</summary>
        public List<SceneObject> EnabledObjects { get; init; } = [];

        internal float FovAt(float progress) =>
            HasDynamicZoom
                ? Maths.Lerp(StartCameraFov, EndCameraFov, CameraFovCurve.Evaluate(progress))
                : StartCameraFov;

        internal Vector3 PositionAt(float progress) =>
            HasDynamicZoom
                ? Maths.Lerp(StartCameraPosition, EndCameraPosition, CameraPositionCurve.Evaluate(progress))
                : StartCameraPosition;

        internal void ShowObjects(bool show)
        {
            foreach (var shown in EnabledObjects)
                shown.SetActive(show);
        }
    }
}
