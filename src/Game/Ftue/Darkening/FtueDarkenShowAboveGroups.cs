namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Lifts everything in the sorting group on its object. Its parts keep their order.</summary>
public sealed class FtueDarkenShowAboveGroup : BaseFtueDarkenShowAbove
{
    (SortingGroup Group, string SortingLayer, int Layer)? lifted;

    protected override void EnableRendering(IFtueDarkenOverlay overlay)
    {
        var group = this.GetOrAdd<SortingGroup>();
        lifted = (group, group.SortingLayer, SceneObject.Layer);
        group.SortingLayer = overlay.GetSortingLayer().Layer;
        SceneObject.SetLayerRecursively(ShowAboveLayer);
    }

    protected override void DisableRendering()
    {
        if (lifted is not { } home)
            return;

        home.Group.SortingLayer = home.SortingLayer;
        SceneObject.SetLayerRecursively(home.Layer);
        lifted = null;
    }
}
