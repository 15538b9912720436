using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.Playables.UITags;

/// <summary>Hides or disables a tagged area of the interface, as its first clips to play ask, until no clip is playing.</summary>
public sealed class HideUITagTrack(UITag uiTag) : Track
{
    public override TrackMixer CreateMixer(TimelinePlayer player) => new Mixer(uiTag);

    sealed class Mixer(UITag tag) : TrackMixer
    {
        IDisposable? applied;

        public override void ProcessFrame()
        {
            if (ActiveInput == null)
                Release();
            else
                applied ??= tag.ApplyUITagConfigEntry(CombinedEntry());
        }

        public override void OnGraphDestroyed() => Release();

        UITagConfigEntry CombinedEntry()
        {
            var entry = default(UITagConfigEntry);
            foreach (var input in Inputs)
                if (input is { Weight: > 0, Clip: HideUITagClip clip })
                    entry = UITagConfigEntry.Combine(entry, clip.uiTagConfigEntry);
            return entry;
        }

        void Release()
        {
            applied?.Dispose();
            applied = null;
        }
    }
}

/// <summary>What happens to the track's area.</summary>
public sealed class HideUITagClip : TimelineClip
{
    public UITagConfigEntry uiTagConfigEntry = new(hide: true);
}
