/*
 * Turns an error into the model of one shared error view, and turns that view's buttons into a
 * store visit, a copied id, a dismissal or a restart. ShowException looks the code up in the error
 * table, fills the model and remembers the error's instance id. HideException compares against
 * that id, and the dismiss button reports back to the error service.
 */
using QuillmoorGames.Velk.Game.Store;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Errors;

/// <summary>Shows errors on the full-screen error view, and acts on its buttons.</summary>
public sealed class GenericErrorHandler : Component, IErrorHandler
{
    public ErrorScreenViewModel? errorViewModel;

    [Inject]
    ErrorCodeMapping errorCodeMapping = null!;

    [Inject]
    IErrorService errorService = null!;

    [Inject]
    IStoreService storeService = null!;

    /// <summary>
    /// Instance id of the error put on the view last. Hiding the view does not clear it.
    /// </summary>
    string? shown;

    public bool ShowException(ErrorDisplay error)
    {
        GameLogger.Info(
            $"GenericErrorHandler: ShowException: InstanceId=\"{error.Instance}\" ErrorCode=\"{error.Code}\" Description=\"({error.Description})\""
        );
        // False tells the caller that nothing was shown; the remembered id then stays as it was.
        if (!errorViewModel.Exists())
            return false;

        shown = error.Instance;
        errorViewModel.Model = CreateErrorScreenModel(error);
        errorViewModel.SetActive(true);
        return true;
    }

    public void HideException(ErrorDisplay error)
    {
        // The view may have passed to a newer error. After A and then B, hiding A must leave B on
        // screen.
        if (shown == error.Instance)
            errorViewModel?.SetActive(false);
    }

    ErrorScreenModel CreateErrorScreenModel(ErrorDisplay error)
    {
        var info = errorCodeMapping.GetErrorInfoForErrorCode(error.Code);
        var code = string.IsNullOrEmpty(error.Code) ? info?.ErrorCode : error.Code;
        var isVersion = info?.ErrorCode == ErrorCodes.ClientVersionError;
        // A code without a table entry counts as quotable, since a null info also passes the
        // second test.
        var canBeQuoted = !isVersion && info is not { IsNoFault: true };
        var isMaintenance = info?.ErrorCode == ErrorCodes.MaintenanceMode;
        var hasServerReason = isMaintenance && error.Description != "";
        info?.Description?.Variables["0"] = error.Description;
        // A maintenance text from the server replaces the table's description: "Back soon" gives a
        // null Description and "Back soon" as BackupDescription. An error without a table entry
        // gets neither.
        return new ErrorScreenModel
        {
            Title = info?.Title,
            Description = hasServerReason ? null : info?.Description,
            BackupDescription = isMaintenance || info?.Description is not null ? error.Description : null,
            Code = code,
            IsVersionError = isVersion,
            IsMaintenanceError = isMaintenance,
            ShowErrorCodes = canBeQuoted && !ErrorCodeMapping.IsNetworkError(info) && !string.IsNullOrEmpty(code),
            OnUpdateAppClicked = () => Application.Current.Platform.OpenUrl(storeService.GetMarketplaceUrl()),
            OnDismissClicked = () => Dismiss(error, restart: info?.ErrorCode == ErrorCodes.SomethingWentWrongRestart),
            OnCopyClicked = canBeQuoted ? error.Instance.CopyToClipboard : null,
        };
    }

    void Dismiss(ErrorDisplay error, bool restart)
    {
        if (restart)
            GameUtils.RestartGame("Something went wrong");

        errorService.DismissError(error.Instance);
    }
}
