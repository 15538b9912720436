/*
 * Shows a tap prompt at the bound transform while a clip is active. The clip's behaviour only
 * carries the delay; the mixer reads it from the active input and asks the shared controller for
 * the prompt once. It withdraws the prompt when the clip or target goes, or when the graph is
 * destroyed.
 */
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Playables.FtuePrompts;

/// <summary>Points the tutorial's hand at the bound transform during its clips.</summary>
public sealed class ShowTapPromptTrack : Track
{
    public override TrackMixer CreateMixer(TimelinePlayer player) => new ShowTapPromptMixerPlayable();
}

/// <summary>A stretch during which the hand points.</summary>
public sealed class ShowTapPromptClip : TimelineClip
{
    public float delayBeforeAppearing;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new ShowTapPromptPlayableBehaviour(TimeSpan.FromSeconds(delayBeforeAppearing));
}

sealed class ShowTapPromptPlayableBehaviour(TimeSpan delay) : ClipBehaviour
{
    public TimeSpan Delay => delay;
}

sealed class ShowTapPromptMixerPlayable : TrackMixer
{
    /// <summary>
    /// Names this mixer's own prompt, so that Remove withdraws the same one that ProcessFrame set.
    /// </summary>
    readonly string promptId = Guid.NewGuid().ToString();
    bool pointing;

    public override void ProcessFrame()
    {
        if (ActiveInput is not ShowTapPromptPlayableBehaviour clip || Binding<Transform>().OrNull() is not { } target)
            Remove();
        else if (!pointing && FtuePromptController.Instance is { } prompts)
        {
            // Set only after a controller was found; without one, the next frame tries again.
            pointing = true;
            prompts.SetTapPrompt(promptId, target, clip.Delay);
        }
    }

    public override void OnGraphDestroyed() => Remove();

    void Remove()
    {
        pointing = false;
        FtuePromptController.Instance?.RemoveTapPrompt(promptId);
    }
}
