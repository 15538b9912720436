namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Lets a screen await a child view that its scene may have left out.</summary>
public static class OptionalViews
{
    public static Task TransitionTo<T>(this IAnimatedViewModel<T>? view, T model) =>
        view?.TransitionToModel(model) ?? Task.CompletedTask;
}
