/*
 * Runs a letter reveal that can be restarted, delayed or skipped. RevealText hides the letters and
 * starts RevealCharacters, which waits for the layout, plays the sequence from TextFadeIn and sets
 * the completed flag on the way. The runs take their tokens from one LatestRun, and a cancelled
 * token ends the waits and kills the sequence.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Reveals a text letter by letter, each fading in as it slides into place.</summary>
public sealed class TextAnimateChange : Component
{
    public Label? tmpText;
    public float letterFadeDuration = 0.2f;
    public float letterDelay = 0.05f;
    public Vector3 startOffset;

    readonly LatestRun reveal = new();
    bool completelyRevealed;

    public Label? TextComponent => tmpText;

    /// <summary>True once the last letter has started to appear.</summary>
    public bool CompletelyRevealed => !Enabled || completelyRevealed;

    public void RevealText()
    {
        if (tmpText is null)
            return;

        completelyRevealed = false;
        ResetTextAlpha();
        RevealCharacters(tmpText, reveal.Begin()).Forget();
    }

    /// <summary>Hides the text for a while first.</summary>
    public async Task RevealText(float delay)
    {
        var token = reveal.Begin();
        completelyRevealed = false;
        tmpText?.Enabled = false;
        var cancelled = await Wait.Seconds(delay, token).SuppressCancellation();
        // Runs after a cancelled wait too, so the label does not stay switched off. Only a wait
        // that ran its course goes on to the reveal, which begins a run of its own.
        tmpText?.Enabled = true;
        if (!cancelled)
            RevealText();
    }

    public void SkipToEnd()
    {
        if (tmpText is null)
            return;

        // Cancelled before the characters are reset, as a sequence still playing would write over
        // them again.
        reveal.Cancel();
        tmpText.TextLayout.ResetCharacters();
        completelyRevealed = true;
    }

    public void ResetTextAlpha()
    {
        if (tmpText is not null)
            TextFadeIn.ResetTextAlpha(tmpText, 0);
    }

    protected override void OnCreated() =>
        Application.Current.Paused.Where(paused => !paused).Subscribe(_ => SkipToEnd()).AddTo(this);

    protected override void OnEnabled()
    {
        // A reveal that was not completed starts from the first letter again, while a completed
        // text is left alone.
        if (!completelyRevealed)
            RevealText();
    }

    protected override void OnDestroyed() => reveal.Cancel();

    async Task RevealCharacters(Label text, CancellationToken token)
    {
        // The text is often set, and laid out, just after the reveal is asked for.
        await Wait.Frames(2, token);
        if (
            TextFadeIn.GenerateDoTween(text, letterDelay, startOffset, letterFadeDuration, startAtZero: true)
            is not { } letters
        )
            return;

        using var stop = token.Register(() => letters.Kill());
        letters.Play();
        // Twenty characters at a delay of 0.05 make one second. The last letter starts at 0.95 and
        // may still be fading when the flag is set, so the end is awaited separately.
        await Wait.Seconds(text.TextLayout.CharacterCount * letterDelay, token);
        completelyRevealed = true;
        await letters.WaitForEnd(token);
    }
}
