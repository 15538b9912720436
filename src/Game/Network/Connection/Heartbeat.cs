namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Notices that a connection is open but dead, by asking it at every beat whether anybody is there.</summary>
/// <param name="ask">A question that a live connection answers.</param>
/// <param name="isAnsweredElsewhere">Whether the server answers on a new connection.</param>
/// <param name="isAnswered">Set after each beat: whether it has brought an answer.</param>
sealed class Heartbeat(Func<Task> ask, Func<Task<bool>> isAnsweredElsewhere, ReactiveProperty<bool> isAnswered)
{
    const int BeatSeconds = 2;
    const int DoubtfulBeats = 2;
    const int MostSilentBeats = 6;

    /// <summary>The beats in a row with no answer, not even to an earlier question, counting the one that has begun.</summary>
    int silentBeats;

    /// <summary>
    /// Completes after several silent beats, or after two if the server answers elsewhere. A machine that was busy or
    /// asleep has only made one of them longer.
    /// </summary>
    public async Task UntilSilent(CancellationToken token)
    {
        while (silentBeats < MostSilentBeats)
        {
            silentBeats++;
            Ask().Forget();
            if (silentBeats >= DoubtfulBeats)
                AskElsewhere().Forget();

            await Wait.RealSeconds(BeatSeconds, token);
            if (silentBeats > 0)
                isAnswered.Value = false;
        }
    }

    async Task Ask()
    {
        try
        {
            await ask();
            silentBeats = 0;
            isAnswered.Value = true;
        }
        catch (Exception e)
        {
            GameLogger.Debug($"The server did not answer a heartbeat: {e.Message}");
        }
    }

    async Task AskElsewhere()
    {
        // Where the line is only slow, an answer has come here meanwhile.
        if (await isAnsweredElsewhere() && silentBeats >= DoubtfulBeats)
            silentBeats = MostSilentBeats;
    }
}
