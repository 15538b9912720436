namespace QuillmoorGames.Velk.Game.DemoRecorder;

/// <summary>Swings a card from side to side, for recordings.</summary>
public sealed class DemoRecorderCardAnimator : Component
{
    const float SwingAngle = 45;
    const int BeatsPerDuration = 16;

    static readonly (float Angle, int Beats)[] Turns = [(SwingAngle, 2), (0, 1), (-SwingAngle, 2), (0, 1)];

    Tween? sequence;

    /// <summary>One swing, with a rest before and after each turn. It takes 11/16 of the duration.</summary>
    public void AnimateCard(float duration)
    {
        sequence?.Kill();
        var beat = duration / BeatsPerDuration;
        var swing = Tween.Sequence().AppendPause(beat);
        foreach (var (angle, beats) in Turns)
            swing
                .Append(
                    this.TweenTo(Animate.Rotation, Quaternion.Euler(0, angle, 0), beats * beat).WithEase(Ease.OutCubic)
                )
                .AppendPause(beat);
        sequence = swing;
    }

    public void StopAnimation()
    {
        sequence?.Kill();
        Transform.Rotation = Quaternion.Identity;
    }
}
