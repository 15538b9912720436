/*
 * Decides on load whether to show a confirm dialog, by comparing the player's rank level with a
 * number kept in a server flag. OnLoaded starts the check without waiting for it, so its failures
 * end as logged warnings. Either button of the dialog marks the message as seen, which stops later
 * checks at their first test.
 */
using System.Globalization;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Shows a message, once for an account, when the player has reached the rank that live operations name.</summary>
public sealed class ReachedRankMessageLocationLoader : PassiveLocationLoader
{
    /// <summary>Both the flag that holds the rank and the id under which the message is marked as seen.</summary>
    public const string MessageId = "UnlockedRestOfGameInAppMessage";

    public ConfirmDialogViewModel? confirmDialogViewModel;
    public ConfirmDialogSettings? confirmDialogSettings;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    IMiscAccountDataService miscAccountDataService = null!;

    public override void OnLoaded(Uri url, Parameters? parameters) =>
        CheckForMessage()
            .Forget(exception =>
                GameLogger.WarningFormat("Failed to check for unlocked rest of game in app message: {0}", exception)
            );

    async Task CheckForMessage()
    {
        // The seen mark is tested first, so an account that has it requests no flag. A flag
        // without a value ends the check too.
        if (
            miscAccountDataService.HasSeenInAppMessage(MessageId)
            || await nakamaConnection.GetFlag(MessageId) is not { Value: { } rank }
        )
            return;

        var threshold = int.Parse(rank, CultureInfo.InvariantCulture);
        // A negative number turns the message off. With 10, rank level 9 is turned away and 10
        // passes. The dialog is tested after the await because it may be gone by then.
        if (threshold < 0 || rankedService.RankLevel < threshold || !confirmDialogViewModel.Exists())
            return;

        confirmDialogViewModel.Model = new()
        {
            ConfirmDialogSettings = confirmDialogSettings,
            OnConfirm = CompleteMessage,
            OnCancel = CompleteMessage,
        };
        confirmDialogViewModel.SetActive(true);
    }

    void CompleteMessage()
    {
        miscAccountDataService.SeeInAppMessage(MessageId);
        confirmDialogViewModel?.SetActive(false);
    }
}
