/*
 * Turns word counts into times and animates a label by them. Both animations set the text, spread
 * the reveal time over the letters and then wait in Hold, which takes either the caller's duration
 * or one worked out from the words. AnimateText can be cancelled, while AnimateTextLegacy runs to
 * its end.
 */
using QuillmoorGames.Velk.Game.UI;

namespace QuillmoorGames.Velk.Game.DialogueSystem;

/// <summary>How fast speech is revealed and how long it stays, by its number of words.</summary>
public sealed class SpeechTimingConfig
{
    const float LetterFadeSeconds = 0.2f;

    public float tweenWordsPerMinute;
    public float displayWordsPerMinute;
    public float minimumDurationSeconds;

    /// <summary>
    /// The slower rate governs the hold, so that it is no shorter than the reveal: 10 words at 300
    /// revealed and 200 displayed take 2 seconds to appear and are held for 3. If either rate is
    /// zero the hold is zero too, whatever the minimum.
    /// </summary>
    public float MaxWordsPerMinute => Math.Min(tweenWordsPerMinute, displayWordsPerMinute);

    /// <summary>
    /// Counts spaces and adds one, so "a b" gives 2 and a doubled space adds a word.
    /// </summary>
    public static int GetWordCount(string? str) => string.IsNullOrEmpty(str) ? 0 : str.AsSpan().Count(' ') + 1;

    public TimeSpan CalculateTweenDuration(int wordCount) =>
        tweenWordsPerMinute > 0 ? TimeSpan.FromMinutes(wordCount / tweenWordsPerMinute) : TimeSpan.Zero;

    public TimeSpan CalculateSpeechDuration(int wordCount) =>
        MaxWordsPerMinute > 0
            ? TimeSpan.FromSeconds(Math.Max(60 * wordCount / MaxWordsPerMinute, minimumDurationSeconds))
            : TimeSpan.Zero;

    /// <summary>Fades the letters in and holds the text. A cancellation shows it all and ends the task normally.</summary>
    public async Task AnimateText(
        Label textComponent,
        string? textValue,
        float displayDuration = 0,
        CancellationToken cancellationToken = default
    )
    {
        textComponent.Text = textValue ?? "";
        // A reveal of 2 seconds over 40 letters starts one every 0.05 seconds; the floor of 1
        // avoids dividing by zero on empty text.
        var letterDelay = RevealSeconds(textValue) / Math.Max(textComponent.Text.Length, 1);
        var reveal = TextFadeIn.GenerateDoTween(
            textComponent,
            letterDelay,
            Vector3.Zero,
            LetterFadeSeconds,
            startAtZero: true
        );
        reveal?.Play();

        // True means cancelled, and completing the tween then leaves the letters fully shown.
        if (await Hold(textValue, displayDuration, cancellationToken).SuppressCancellation())
            reveal?.Kill(complete: true);
    }

    /// <summary>Grows the letters from nothing, one after another, and holds the text.</summary>
    public async Task AnimateTextLegacy(Label textComponent, string? textValue, float displayDuration = 0)
    {
        textComponent.Text = textValue ?? "";
        var layout = textComponent.TextLayout;
        var letterSeconds = RevealSeconds(textValue) / Math.Max(layout.Characters.Count, 1);
        var reveal = Tween.Sequence().WithTarget(textComponent);
        foreach (var (index, _) in layout.Characters.Index().Where(letter => letter.Item.IsVisible).ToList())
        {
            // Hides the letter until its turn in the sequence comes.
            Grow(0);
            reveal.Append(Tween.Progress(letterSeconds, Grow).WithEase(Ease.OutQuad));

            void Grow(float progress)
            {
                // A newer line may have taken over the label.
                if (textComponent.Text == textValue)
                    layout.SetCharacter(index, alpha: progress, scale: progress, offset: default);
            }
        }
        await Hold(textValue, displayDuration, CancellationToken.None);
    }

    float RevealSeconds(string? text) => (float)CalculateTweenDuration(GetWordCount(text)).TotalSeconds;

    /// <summary>
    /// A positive duration replaces the calculated one entirely, even when it is shorter than the
    /// reveal or the minimum.
    /// </summary>
    Task Hold(string? text, float displayDuration, CancellationToken token) =>
        displayDuration > 0
            ? Wait.Seconds(displayDuration, token)
            : Wait.For(CalculateSpeechDuration(GetWordCount(text)), token);
}
