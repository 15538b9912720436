using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>A two-state tween that only shows or hides its object, for parts that take each other's place in a layout.</summary>
sealed class TweenActive(bool shownWhen) : BaseTween
{
    public override Task Play(bool forward) => SetState(forward);

    public override Task SetState(bool forward)
    {
        Snap(forward);
        return Task.CompletedTask;
    }

    public override void Snap(bool forward) => this.SetActive(forward == shownWhen);

    public override void ClearState() { }
}
