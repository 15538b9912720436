namespace QuillmoorGames.Velk.Game.DoTween;

/// <summary>Tweens for scroll bars that serve as progress bars.</summary>
public static class DoTweenScrollbar
{
    public static Tween DOSize(this Scrollbar scrollbar, float endValue, float duration) =>
        Tween
            .To(() => scrollbar.Size, size => scrollbar.Size = Math.Max(size, float.Epsilon), endValue, duration)
            .WithTarget(scrollbar);
}
