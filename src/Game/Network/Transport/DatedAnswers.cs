namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>Publishes, on any thread, the time that a server has written on an answer.</summary>
sealed class DatedAnswers(HttpMessageHandler inner) : DelegatingHandler(inner)
{
    static readonly Subject<DatedAnswer> Heard = new();

    public static IObservable<DatedAnswer> Dates => Heard;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        var asked = Time.WallClock.GetTimestamp();
        var answer = await base.SendAsync(request, token).ConfigureAwait(false);
        if (answer.Headers.Date is { } date)
            Heard.OnNext(new(date.UtcDateTime, asked, Time.WallClock.GetTimestamp()));
        return answer;
    }
}

/// <summary>A server's time in whole seconds, and the device's timestamps of the question and of its answer.</summary>
readonly record struct DatedAnswer(DateTime Date, long Asked, long Answered)
{
    static readonly TimeSpan Resolution = TimeSpan.FromSeconds(1);

    /// <summary>The least change to what is held for the time that agrees with the answer.</summary>
    public DateTime Correct(DateTime now)
    {
        var earliest = Date + Time.WallClock.GetElapsedTime(Answered);
        var latest = Date + Resolution + Time.WallClock.GetElapsedTime(Asked);
        return now < earliest ? earliest
            : now > latest ? latest
            : now;
    }
}
