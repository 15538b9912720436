using Letters = QuillmoorGames.Velk.Game.UI.TextFadeIn;

namespace QuillmoorGames.Velk.Game.Playables.TextFadeIn;

/// <summary>Reveals the bound label letter by letter, in step with its clips. Outside them the text is transparent.</summary>
public sealed class TextFadeInTrack : Track
{
    TextFadeInMixerPlayable? mixer;

    public override TrackMixer CreateMixer(TimelinePlayer player) => mixer = new TextFadeInMixerPlayable();

    /// <summary>Shows the whole text for the rest of this playback.</summary>
    public void Skip() => mixer?.Skip();
}

/// <summary>The pace of a reveal, and where its letters slide in from.</summary>
public sealed class TextFadeInClip : TimelineClip
{
    public float letterFadeDuration = 0.2f;
    public float letterDelay = 0.05f;
    public Vector3 startOffset;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new TextFadeInPlayableBehaviour(letterFadeDuration, letterDelay, startOffset);
}

sealed class TextFadeInPlayableBehaviour(float letterFadeDuration, float letterDelay, Vector3 startOffset)
    : ClipBehaviour
{
    public TweenSequence? MakeReveal(Label text) =>
        Letters.GenerateDoTween(text, letterDelay, startOffset, letterFadeDuration, startAtZero: false)?.KeptAlive();
}

sealed class TextFadeInMixerPlayable : TrackMixer
{
    TweenSequence? reveal;
    ClipBehaviour? revealing;
    bool started;
    bool skipped;

    public override void ProcessFrame()
    {
        if (skipped || Binding<Label>() is not { } text)
            return;

        if (!started || ActiveInput != revealing)
            Begin(text, ActiveInput as TextFadeInPlayableBehaviour);
        reveal?.GoTo((float)(ActiveInput?.Time ?? 0));
    }

    public override void OnGraphDestroyed() => reveal?.Kill();

    public void Skip()
    {
        skipped = true;
        reveal?.Kill();
        Binding<Label>()?.TextLayout.ResetCharacters();
    }

    void Begin(Label text, TextFadeInPlayableBehaviour? clip)
    {
        reveal?.Kill();
        (started, revealing) = (true, clip);
        text.SetActive(true);
        Letters.ResetTextAlpha(text, 0);
        reveal = clip?.MakeReveal(text);
    }
}
