/*
 * Offers the account's present name for editing and sends the new one to the server. Submit runs
 * as a button request: it checks the name against the font, then has ServerChanges run Store, and
 * Continue follows, which a subclass can override to lead elsewhere.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Renames the account and goes back. After a failure the dialog returns.</summary>
public class NameChangeLocationLoader : BaseScreenLocationLoader<NameChangeViewModel, NameChangeModel>
{
    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ServerChanges changes = null!;

    [Inject]
    ButtonRequests requests = null!;

    /// <summary>
    /// Account updates that leave the name alone are dropped, so they do not publish a new
    /// prefilled model.
    /// </summary>
    protected override Task<IObservable<NameChangeModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<NameChangeModel>?>(
            nakamaConnection
                .Account.Select(account => account?.User.DisplayName ?? account?.User.Username)
                .DistinctUntilChanged()
                .Select(name => new NameChangeModel(name, PrefillName: true)
                {
                    OnNameEditSubmitted = entered => requests.Ask("name", () => Submit(entered), then: Continue),
                    OnCancelled = () => NavigationService.Back(),
                })
        );

    protected virtual void Continue() => NavigationService.Back();

    async Task Submit(string name)
    {
        viewModel?.ShowSaving(true);
        try
        {
            // A blank name skips the font check and goes on to the server.
            if (name.Trim().Length > 0 && !Font.Regular.CanShow(name))
                throw new InvalidName();

            await changes.Make(name: null, () => Store(name));
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // Brings the dialog back for another try, then rethrows so that the button request
            // sees the failure.
            viewModel?.ShowSaving(false);
            throw;
        }
    }

    async Task Store(string name)
    {
        try
        {
            await nakamaConnection.SetAccountName(name).ConvertExceptions();
        }
        catch (InvalidArgument refusal)
        {
            throw new InvalidName(refusal);
        }
    }
}
