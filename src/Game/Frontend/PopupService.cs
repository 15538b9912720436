/*
 * Shows one question at a time and turns the press of a button into the awaited result. A new
 * question takes the place of an open one, whose caller then gets false; cancelling the token ends
 * the wait with an exception instead.
 */
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Asks its questions with the two confirm dialogs of the entry scene.</summary>
public sealed class PopupService(PopupService.Settings settings) : IPopupService
{
    TaskCompletionSource<bool>? pending;

    public async Task<bool> ShowConfirmDialog(
        ConfirmDialogSettings confirmDialogSettings,
        CancellationToken needless = default
    )
    {
        needless.ThrowIfCancellationRequested();
        // The tuple is read from left to right, so superseded takes the old question before
        // pending becomes the new one.
        var (superseded, answer) = (pending, pending = new());
        settings.NormalConfirmDialog.SetActive(false);
        settings.DangerConfirmDialog.SetActive(false);

        var dialog = confirmDialogSettings.Danger ? settings.DangerConfirmDialog : settings.NormalConfirmDialog;
        dialog.Model = new()
        {
            ConfirmDialogSettings = confirmDialogSettings,
            OnConfirm = () => answer.TrySetResult(true),
            OnCancel = () => answer.TrySetResult(false),
        };
        dialog.SetActive(true);
        // This must come after pending has changed, so that the older call finds itself replaced
        // below and leaves the new dialog open.
        superseded?.TrySetResult(false);

        try
        {
            return await answer.Task.WaitAsync(needless);
        }
        finally
        {
            if (pending == answer)
                dialog.SetActive(false);
        }
    }

    /// <summary>The dialogs for ordinary and for dangerous questions.</summary>
    public sealed record Settings(
        ConfirmDialogViewModel NormalConfirmDialog,
        ConfirmDialogViewModel DangerConfirmDialog
    );
}
