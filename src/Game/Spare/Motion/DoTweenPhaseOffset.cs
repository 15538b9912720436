namespace QuillmoorGames.Velk.Game.DoTween;

/// <summary>Starts a looping animation at a random moment, so that copies of it run out of step.</summary>
public sealed class DoTweenPhaseOffset : Component
{
    public TweenPlayer? tweenAnimation;
    public TimelinePlayer? playableDirector;

    protected override void OnStart()
    {
        var phase = Random.Shared.NextSingle();
        if (tweenAnimation is not null)
            tweenAnimation.GoTo(phase * tweenAnimation.Duration, play: true);
        else
            playableDirector?.InitialTime = phase * playableDirector.Duration;
    }
}
