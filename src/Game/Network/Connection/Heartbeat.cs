namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Notices that a connection is open but dead, by asking it at every beat whether anybody is there.</summary>
/// <param name="ask">A question that a live connection answers.</param>
/// <param name="isAnswered">Set after each beat: whether it has brought an answer.</param>
sealed class Heartbeat(Func<Task> ask, ReactiveProperty<bool> isAnswered)
{
    const int BeatSeconds = 2;
    const int MostSilentBeats = 6;

    bool answered;

    /// <summary>
    /// Completes after several beats in a row with no answer, not even to an earlier question. A machine that was busy
    /// or asleep has only made one of them longer.
    /// </summary>
    public async Task UntilSilent(CancellationToken token)
    {
        for (var silent = 0; silent < MostSilentBeats; silent = answered ? 0 : silent + 1)
        {
            answered = false;
            Ask().Forget();
            await Wait.RealSeconds(BeatSeconds, token);
            if (!answered)
                isAnswered.Value = false;
        }
    }

    async Task Ask()
    {
        try
        {
            await ask();
            answered = true;
            isAnswered.Value = true;
        }
        catch (Exception e)
        {
            GameLogger.Debug($"The server did not answer a heartbeat: {e.Message}");
        }
    }
}
