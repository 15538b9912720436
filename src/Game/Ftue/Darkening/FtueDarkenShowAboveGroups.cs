/*
 * Records the sorting layer of each group and the object's own layer before it changes them, and
 * restores from that record.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Lifts the sorting groups beneath its object. They and their parts keep their order.</summary>
public sealed class FtueDarkenShowAboveGroups : BaseFtueDarkenShowAbove
{
    (List<(SortingGroup Group, string SortingLayer)> Groups, int Layer)? lifted;

    protected override void EnableRendering(IFtueDarkenOverlay overlay)
    {
        var groups = this.GetComponentsInChildren<SortingGroup>(includeInactive: true);
        // The spread copies the layers at once. Read lazily, they would already be the lifted
        // ones.
        lifted = ([.. groups.Select(group => (group, group.SortingLayer))], SceneObject.Layer);
        groups.ForEach(group => group.SortingLayer = overlay.GetSortingLayer().Layer);
        SceneObject.SetLayerRecursively(ShowAboveLayer);
    }

    protected override void DisableRendering()
    {
        // With no record there is nothing to restore, so a repeated call does nothing.
        if (lifted is not { } home)
            return;

        home.Groups.ForEach(entry => entry.Group.SortingLayer = entry.SortingLayer);
        SceneObject.SetLayerRecursively(home.Layer);
        lifted = null;
    }
}
