/*
 * Shows a score as text, hides it below 1 if asked to, and posts a sound when a newly set score is
 * higher than the last.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>The figure on a flying score, which sounds whenever it grows.</summary>
public sealed class PointsVfxObject : Component
{
    public TextRenderer? scoreAmountText;
    public bool hideWhenZero = true;
    public SoundEvent? onIncreaseAudio;

    /// <summary>
    /// Null until the first score is set. A comparison with null is false, so that first score
    /// makes no sound.
    /// </summary>
    int? currentAmount;

    public int DisplayedScore
    {
        get => int.TryParse(scoreAmountText?.Text, out var shown) ? shown : 0;
        set
        {
            if (scoreAmountText is null)
                return;

            // With hiding on, 0 is hidden and kept as "0"; a following 5 is shown and sounds,
            // since 0 is less than 5.
            var isHidden = value < 1 && hideWhenZero;
            scoreAmountText.SetActive(!isHidden);
            scoreAmountText.Text = isHidden ? "0" : $"{value}";
            if (!isHidden && currentAmount < value)
                onIncreaseAudio?.Post(this);
            currentAmount = value;
        }
    }
}

/// <summary>The sounds with which each side's score counts up.</summary>
public sealed class VfxAudioScorePoints
{
    public SoundEvent? audioOnIncreasePlayer;
    public SoundEvent? audioOnIncreaseOpponent;
    public SoundEvent? audioTickPlayer;
    public SoundEvent? audioTickOpponent;
}
