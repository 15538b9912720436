namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>The hand that points at something to tap, and follows it.</summary>
public sealed class TapPromptController : HandPrompt
{
    /// <summary>In world units a second, from wherever the hand last was. At zero it does not glide.</summary>
    public float tweenSpeed = 50;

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
    }
}
