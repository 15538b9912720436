using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Fractions for progress bars.</summary>
public static class Progress
{
    /// <summary>From 0 to 1. A target of nothing has been reached.</summary>
    public static float Of(int current, int target) => target < 1 ? 1 : Maths.Clamp01((float)current / target);
}

/// <summary>What the reward tracks' controls share.</summary>
public static class RewardTracks
{
    /// <summary>Active while there is something to claim, inactive once it is claimed, and plain before it is reached.</summary>
    public static void TweenToClaimState(this ButtonVisual visual, bool claimable, bool claimed)
    {
        if (!claimable)
            visual.TweenButtonDefault();
        else if (claimed)
            visual.TweenButtonInactive();
        else
            visual.TweenButtonActive();
    }

    /// <summary>The same at once, for rows that a scrolling list reuses.</summary>
    public static void SetClaimState(this ButtonVisual visual, bool claimable, bool claimed)
    {
        if (!claimable)
            visual.SetButtonDefault();
        else if (claimed)
            visual.SetButtonInactive();
        else
            visual.SetButtonActive();
    }

    public static void SetAllActive(this List<SceneObject> objects, bool active) =>
        objects.ForEach(target => target.SetActive(active));
}

/// <summary>A track that may run from its last level to its first, in which case its starting index is mirrored.</summary>
public abstract class RewardTrackContainerModel<T> : BaseLargeCapacityContainerModel<T>
    where T : class
{
    protected RewardTrackContainerModel(List<T> models, int? startingIndex, bool reverse)
    {
        if (reverse)
            models.Reverse();
        (Models, StartingModelIndex) = (models, reverse ? models.Count - 1 - startingIndex : startingIndex);
    }
}
