using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Runs the steps of the start, each until it succeeds. The player sees every failure, and dismissing it tries again.</summary>
sealed class PersistentSteps(IErrorService errorService)
{
    static readonly TimeSpan RetryDelay = TimeSpan.FromMilliseconds(500);
    static readonly TimeSpan RefusalPollPeriod = TimeSpan.FromSeconds(15);

    readonly ReactiveProperty<bool> isInterrupted = new();

    /// <summary>True while the player is being told of a failure.</summary>
    public IObservable<bool> IsInterrupted => isInterrupted;

    public async Task Run(Func<Task> step, CancellationToken token)
    {
        while (true)
        {
            token.ThrowIfCancellationRequested();
            try
            {
                await step();
                return;
            }
            catch (Exception exception) when (!token.IsCancellationRequested)
            {
                await Report(Network.Utils.ConvertException(exception), token);
                // A filtered error counts as dismissed at once.
                await Wait.For(RetryDelay, token);
            }
        }
    }

    /// <summary>Waits until a check of the <see cref="ServerGate"/> lets the game in.</summary>
    public async Task Pass(Func<Task<Exception?>> check, CancellationToken token)
    {
        Exception? refusal = null;
        await Run(async () => refusal = await check(), token);
        if (refusal is null)
            return;

        var dismissal = Report(refusal, token);
        RestartOnceAdmitted(check, dismissal, token).Forget();
        await dismissal;
    }

    public async Task Report(Exception exception, CancellationToken token)
    {
        // Nothing that the player did hangs on the answer.
        if (exception is NoAnswer)
            exception = new ServerConnectionFailed(inner: exception);

        isInterrupted.Value = true;
        await errorService.ReportException(exception).FirstValue(token);
        isInterrupted.Value = false;
    }

    // The screen of a refusal has no button that closes it.
    static async Task RestartOnceAdmitted(Func<Task<Exception?>> check, Task dismissal, CancellationToken token)
    {
        while (await Task.WhenAny(dismissal, Wait.For(RefusalPollPeriod, token)) != dismissal)
        {
            token.ThrowIfCancellationRequested();
            try
            {
                if (await check() is not null)
                    continue;

                GameUtils.RestartGame("server_available");
                return;
            }
            catch (Exception exception)
            {
                GameLogger.Debug($"The server is still unavailable: {exception.Message}");
            }
        }
    }
}
