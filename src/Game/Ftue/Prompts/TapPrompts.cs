namespace QuillmoorGames.Velk.Game.Ftue;

public static class TapPrompts
{
    /// <summary>Points at a target whenever the stream says so, and takes the hand away when it does not.</summary>
    /// <param name="delay">In seconds, each time that the hand appears.</param>
    public static IDisposable PointWhile(
        this IFtuePromptController prompts,
        IObservable<bool> shown,
        string id,
        Transform target,
        float delay
    ) =>
        shown
            .DistinctUntilChanged()
            .Subscribe(show =>
            {
                if (show)
                    prompts.SetTapPrompt(id, target, TimeSpan.FromSeconds(delay));
                else
                    prompts.RemoveTapPrompt(id);
            });
}
