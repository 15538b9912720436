/*
 * Works on the characters of a label's layout, either by writing an alpha directly or by building
 * tweens that do so over time. GenerateDoTween joins one tween per drawn character into a
 * staggered sequence. IsVisible guards the access to single characters, so an index out of range
 * is harmless.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Fades the letters of a label one by one. Alphas run from 0 to 255.</summary>
public static class TextFadeIn
{
    public static void ResetTextAlpha(Label text, byte alpha)
    {
        for (var index = 0; index < text.TextLayout.CharacterCount; index++)
            SetCharacterAlpha(text, index, alpha);
    }

    public static void SetCharacterAlpha(Label text, int index, byte alpha)
    {
        if (IsVisible(text, index) == true)
            text.TextLayout.SetCharacter(index, alpha / 255f);
    }

    /// <summary>
    /// An index out of range counts as fully shown and an undrawn character as hidden. The cast
    /// cuts off fractions, so 0.5 gives 127.
    /// </summary>
    public static byte GetCharacterAlpha(Label text, int index) =>
        IsVisible(text, index) switch
        {
            null => 255,
            false => 0,
            true => (byte)(text.TextLayout.GetCharacterAlpha(index) * 255),
        };

    /// <summary>Null for a character that is not drawn.</summary>
    public static Tween? MoveCharacterDown(Label text, int index, Vector3 startOffset, float letterFadeDuration)
    {
        if (IsVisible(text, index) != true)
            return null;

        // Read once, when the tween is built. The same value drives alpha and position: at 0.25
        // three quarters of the offset remain, and at 1 none.
        var start = GetCharacterAlpha(text, index) / 255f;
        return Tween.To(
            () => start,
            shown => text.TextLayout.SetCharacter(index, shown, offset: startOffset.XY * (1 - Maths.Clamp01(shown))),
            1f,
            letterFadeDuration
        );
    }

    /// <summary>The whole reveal, paused, for the caller to play or scrub.</summary>
    public static TweenSequence? GenerateDoTween(
        Label? text,
        float letterDelay,
        Vector3 startOffset,
        float letterFadeDuration,
        bool startAtZero
    )
    {
        if (text is null)
            return null;

        // Has to come before the tweens are built, as each takes its starting alpha at that
        // moment. Without the reset, letters start from the alpha they have.
        if (startAtZero)
            ResetTextAlpha(text, 0);

        var sequence = Tween.Sequence().Paused();
        for (var index = 0; index < text.TextLayout.CharacterCount; index++)
        {
            // Undrawn characters get no tween but keep their time slot. With a delay of 0.05, the
            // "b" of "a b" starts at 0.1.
            if (MoveCharacterDown(text, index, startOffset, letterFadeDuration) is { } letter)
                sequence.Insert(index * letterDelay, letter);
        }

        return sequence;
    }

    /// <summary>
    /// Null means out of range, false means present but not drawn.
    /// </summary>
    static bool? IsVisible(Label text, int index) =>
        index >= 0 && index < text.TextLayout.CharacterCount ? text.TextLayout.Characters[index].IsVisible : null;
}
