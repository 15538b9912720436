using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>
/// A feature that gives rewards. What the client can work out by itself is the player's at once, and is taken back if the
/// server refuses.
/// </summary>
public abstract class RewardingFeatureService : ServerFeatureService
{
    [Inject]
    protected IDummyRewardHandlerService LocalRewards { get; set; } = null!;

    [Inject]
    protected OwnedRewards Owned { get; set; } = null!;

    [Inject]
    protected IErrorService ErrorService { get; set; } = null!;

    [Inject]
    protected IWalletService Wallet { get; set; } = null!;

    /// <summary>Claims a reward.</summary>
    /// <param name="name">Names the claim among all changes.</param>
    /// <param name="items">What it holds; null when the client does not know.</param>
    /// <param name="metric">Stops once the reward shows.</param>
    /// <param name="send">Sends the claim, and says whether the server is to announce the reward.</param>
    /// <param name="state">Says what is claimed.</param>
    /// <param name="mark">Marks the reward in it as claimed or not.</param>
    /// <param name="evidence">That this claim was made, for one that would take the next reward if it were repeated.</param>
    /// <returns>False if the reward could not be shown, in which case it was not claimed.</returns>
    protected async Task<bool> Claim<T>(
        string name,
        IReadOnlyList<BundleVisualItem>? items,
        Metric? metric,
        Func<bool, Task> send,
        ClaimableState<T> state,
        Action<T, bool> mark,
        Evidence? evidence = null
    )
    {
        if (items is null || items.Any(item => item.IsGacha() || Owned.Contains(item)))
        {
            await Changes.Make(name, () => send(true), evidence);
            return true;
        }

        if (!LocalRewards.ConvertToRewards(items, metric))
            return false;

        ConfirmShown(() => send(false), TakeBack, evidence, ClaimFailed.Explain, state.ShowClaimed(mark));
        return true;

        void TakeBack()
        {
            LocalRewards.RevertRewards(items);
            state.TakeBack(mark);
        }
    }

    /// <summary>
    /// Sends a change that shows already, and disposes of what was to last until the answer. If the server refuses the change,
    /// takes it back and tells the player.
    /// </summary>
    protected void ConfirmShown(
        Func<Task> send,
        Action takeBack,
        Evidence? evidence = null,
        Func<Exception, Exception>? explain = null,
        IDisposable? untilAnswered = null
    )
    {
        Confirm()
            .Forget(failure =>
            {
                takeBack();
                ErrorService.ReportException(explain?.Invoke(failure) ?? failure);
            });

        async Task Confirm()
        {
            using (untilAnswered)
            using (Wallet.HoldBalances())
                await Changes.Send(send, evidence);
        }
    }
}
