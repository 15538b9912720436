using Letters = QuillmoorGames.Velk.Game.UI.TextFadeIn;

namespace QuillmoorGames.Velk.Game.Playables.TextFadeIn;

/// <summary>Reveals the bound label letter by letter, in step with its clips. Outside them the text is transparent.</summary>
public sealed class TextFadeInTrack : Track
{
    Mixer? mixer;

    public override TrackMixer CreateMixer(TimelinePlayer player) => mixer = new Mixer();

    /// <summary>Shows the whole text for the rest of this playback.</summary>
    public void Skip() => mixer?.Skip();

    sealed class Mixer : TrackMixer
    {
        TweenSequence? reveal;
        TimelineClip? revealing;
        bool started;
        bool skipped;

        public override void ProcessFrame()
        {
            if (skipped || Binding<Label>() is not { } text)
                return;

            if (!started || ActiveInput?.Clip != revealing)
                Begin(text, ActiveInput?.Clip as TextFadeInClip);
            reveal?.GoTo((float)(ActiveInput?.Time ?? 0));
        }

        public override void OnGraphDestroyed() => reveal?.Kill();

        public void Skip()
        {
            skipped = true;
            reveal?.Kill();
            Binding<Label>()?.TextLayout.ResetCharacters();
        }

        void Begin(Label text, TextFadeInClip? clip)
        {
            reveal?.Kill();
            (started, revealing, reveal) = (true, clip, null);
            text.SetActive(true);
            Letters.ResetTextAlpha(text, 0);
            if (clip != null)
                reveal = Letters
                    .GenerateDoTween(
                        text,
                        clip.letterDelay,
                        clip.startOffset,
                        clip.letterFadeDuration,
                        startAtZero: false
                    )
                    ?.KeptAlive();
        }
    }
}

/// <summary>The pace of a reveal, and where its letters slide in from.</summary>
public sealed class TextFadeInClip : TimelineClip
{
    public float letterFadeDuration = 0.2f;
    public float letterDelay = 0.05f;
    public Vector3 startOffset;
}
