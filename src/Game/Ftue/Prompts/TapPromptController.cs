namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>The hand that points at something to tap, and follows it.</summary>
public sealed class TapPromptController : HandPrompt
{
    /// <summary>In world units a second. At zero the hand does not glide.</summary>
    public float tweenSpeed = 50;

    /// <summary>The hand itself, which points from below the target so that the words on it can be read.</summary>
    public RectTransform? hand;

    bool hasSetOut;

    public Transform? Target { get; private set; }

    /// <summary>Has the hand set out from a point of the screen when it next appears. Otherwise it appears at its target.</summary>
    public void SetOutFrom(Vector2 screenPoint)
    {
        JumpTo(screenPoint);
        hasSetOut = true;
    }

    public void StartAnimation(Transform target)
    {
        if (target == Target)
            return;

        if (Target is null && !hasSetOut)
            JumpTo(ScreenPointOf(target));
        (Target, hasSetOut) = (target, false);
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

    void KeepToEdge(RectTransform hand, Transform target)
    {
        var (middle, foot) = (ScreenPointOf(target), FootOf(target));

        // Where the screen ends too soon, it reaches further up, to stay in sight.
        var leastHeight = Math.Min(middle.Y, hand.ScreenRect().Height / 2);
        hand.Position = pointer.Position + Under(foot with { Y = Math.Max(foot.Y, leastHeight) }) - Under(middle);
    }
}
