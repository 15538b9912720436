/*
 * Cuts short the timeline player on the same object, by playing it faster or by jumping to its
 * end.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.Scripts;

/// <summary>Ends or hurries the timeline on its object.</summary>
public sealed class SkipTimeline : Component
{
    public bool useFastSkip;
    public float fastSkipMultiplier = 5;

    public void SkipTimelineToEnd()
    {
        if (this.GetComponent<TimelinePlayer>() is not { } player)
            return;

        if (useFastSkip)
        {
            player.Speed = fastSkipMultiplier;
            return;
        }

        player.Time = player.Duration;
        // Applies the state at the end time before playback is stopped.
        player.Evaluate();
        player.Stop();
    }
}
