using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Starts another tween and reports it done at once, so that what follows runs alongside it.</summary>
sealed class UnawaitedTween(BaseTween tween) : BaseTween
{
    public override Task Play(bool forward) => Abandon(tween.Play(forward));

    public override Task SetState(bool forward) => Abandon(tween.SetState(forward));

    public override void Snap(bool forward) => tween.Snap(forward);

    public override void ClearState() => tween.ClearState();

    static Task Abandon(Task animation)
    {
        animation.Forget();
        return Task.CompletedTask;
    }
}
