/*
 * Applies a setting to a tagged interface area while clips play, and withdraws it when none does.
 * The mixer merges the entries of the weighted clips, applies the result through the tag and holds
 * the returned handle, whose disposal ends the effect.
 */
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.Playables.UITags;

/// <summary>Hides or disables a tagged area of the interface, as its first clips to play ask, until no clip is playing.</summary>
public sealed class HideUITagTrack(UITag uiTag) : Track
{
    public override TrackMixer CreateMixer(TimelinePlayer player) => new HideUITagMixerPlayable(uiTag);
}

/// <summary>What happens to the track's area.</summary>
public sealed class HideUITagClip : TimelineClip
{
    public UITagConfigEntry uiTagConfigEntry = new(hide: true);

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new HideUITagPlayableBehaviour(uiTagConfigEntry);
}

sealed class HideUITagPlayableBehaviour(UITagConfigEntry entry) : ClipBehaviour
{
    public UITagConfigEntry Entry => entry;
}

sealed class HideUITagMixerPlayable(UITag tag) : TrackMixer
{
    IDisposable? applied;

    public override void ProcessFrame()
    {
        // The entries are combined only while nothing is applied, so a clip that joins an unbroken
        // run of clips changes nothing until a gap releases the area.
        if (ActiveInput is null)
            Release();
        else
            applied ??= tag.ApplyUITagConfigEntry(CombinedEntry());
    }

    public override void OnGraphDestroyed() => Release();

    UITagConfigEntry CombinedEntry()
    {
        var entry = default(UITagConfigEntry);
        foreach (var input in Inputs)
            if (input is HideUITagPlayableBehaviour { Weight: > 0 } clip)
                entry = UITagConfigEntry.Combine(entry, clip.Entry);
        return entry;
    }

    void Release()
    {
        applied?.Dispose();
        // Clearing the handle lets the next clip apply its entry afresh.
        applied = null;
    }
}
