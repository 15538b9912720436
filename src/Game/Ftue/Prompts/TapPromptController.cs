namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>The hand that points at something to tap, and follows it.</summary>
public sealed class TapPromptController : HandPrompt
{
    const float LeastOnScreen = 0.7f;
    const float FromTheLeft = -110;

    /// <summary>In world units a second. At zero the hand does not glide.</summary>
    public float tweenSpeed = 50;

    /// <summary>The hand itself, which keeps to the target's edge so that the words there can be read.</summary>
    public RectTransform? hand;

    public Transform? Target { get; private set; }

    public void StartAnimation(Transform target)
    {
        if (target == Target)
            return;

        Target = target;
        pointer.SetActive(true);
        appearAudio?.Post(this);
        playableDirector?.Stop();
        playableDirector?.Play();
        Follow();
    }

    protected override void OnLateUpdate() => Follow();

    protected override void OnDisabled()
    {
        disappearAudio?.Post(this);
        Target = null;
        pointer.SetActive(false);
        playableDirector?.Stop();
    }

    void Follow()
    {
        if (!Target.Exists())
            return;

        var way = Under(ScreenPointOf(Target)) - pointer.Position;
        var reach = tweenSpeed * Time.Delta;
        pointer.Position += tweenSpeed > 0 && way.Length() > reach ? way.Normalised * reach : way;
        if (hand is not null)
            KeepToEdge(hand, Target);
    }

    /// <summary>It points from below, or from the left where the screen ends too soon.</summary>
    void KeepToEdge(RectTransform hand, Transform target)
    {
        var (middle, foot) = (ScreenPointOf(target), FootOf(target));
        var fits = foot.Y > hand.ScreenRect().Height * LeastOnScreen;
        var edge = fits || target is not RectTransform rect ? foot : new(rect.ScreenRect().XMin, middle.Y);
        hand.LocalRotation = Quaternion.Euler(0, 0, fits ? 0 : FromTheLeft);
        hand.Position = pointer.Position + Under(edge) - Under(middle);
    }
}
