using System.Collections.Immutable;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// How a button asks the server for something. The same button asks once at a time, while others go on. What follows from the
/// answer happens only if the player is still there. A dialog over the screen does not take them away.
/// </summary>
public sealed class ButtonRequests(ISceneNavigator sceneNavigator, IErrorService errorService)
{
    readonly ReactiveProperty<ImmutableHashSet<string>> awaited = new([]);

    /// <summary>Whether the button waits for its answer, which it shows where the player waits with it.</summary>
    public IObservable<bool> IsAwaited(string button) =>
        awaited.Select(buttons => buttons.Contains(button)).DistinctUntilChanged();

    /// <summary>Asks for what costs nothing. Whoever has gone elsewhere hears no more of it.</summary>
    /// <param name="button">Tells the holder's buttons apart.</param>
    /// <param name="request">What the server is asked.</param>
    /// <param name="then">What follows, such as another screen.</param>
    public void Ask(string button, Func<Task> request, Action? then = null) =>
        Run(button, request, then, explain: null).Forget();

    /// <summary>Spends something. If that fails, the player is told wherever they are.</summary>
    public void Spend(string button, Func<Task> request) =>
        Run(button, request, then: null, explain: failure => failure).Forget();

    /// <summary>Claims a reward. If that fails, the player is told wherever they are.</summary>
    public void Claim(string button, Func<Task> request) =>
        Run(button, request, then: null, ClaimFailed.Explain).Forget();

    async Task Run(string button, Func<Task> request, Action? then, Func<Exception, Exception>? explain)
    {
        // A screen that is on its way out still shows buttons, which the player has left.
        if (sceneNavigator.IsBusy || awaited.Value.Contains(button))
            return;

        awaited.Value = awaited.Value.Add(button);
        var visit = CancellationToken.None;
        var isPromised = false;
        try
        {
            // It may begin by closing the dialog that it was made in.
            var answer = request();
            visit = sceneNavigator.Visit;
            await answer.Follow(LeadOn, Tell);
        }
        finally
        {
            // If the answer leads to another screen, the button waits for that too.
            await Wait.While(() => sceneNavigator.IsBusy);
            awaited.Value = awaited.Value.Remove(button);
        }

        void LeadOn()
        {
            if (!visit.IsCancellationRequested)
                then?.Invoke();
        }

        Task Tell(Exception exception)
        {
            var failure = exception.Explain();
            if (explain is null && visit.IsCancellationRequested && !isPromised)
            {
                GameLogger.Warning(failure);
                return Task.CompletedTask;
            }

            _ = errorService.ReportException(explain?.Invoke(failure) ?? failure);

            // The notice says that the request will go through.
            isPromised = failure is NoAnswerYet;
            return Task.CompletedTask;
        }
    }
}
