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

    public bool ShowException(ErrorDisplay error)
    {
        GameLogger.Info(
            $"GenericErrorHandler: ShowException: InstanceId=\"{error.Instance}\" ErrorCode=\"{error.Code}\" Description=\"({error.Description})\""
        );
        if (!errorViewModel.Exists())
            return false;

        errorViewModel.Model = CreateErrorScreenModel(error);
        errorViewModel.SetActive(true);
        return true;
    }

    ErrorScreenModel CreateErrorScreenModel(ErrorDisplay error)
    {
        var info = errorCodeMapping.GetErrorInfoForErrorCode(error.Code);
        var isVersion = info?.ErrorCode == ErrorCodes.ClientVersionError;
        var isMaintenance = info?.ErrorCode == ErrorCodes.MaintenanceMode;
        var hasServerReason = isMaintenance && error.Description != "";
        return new ErrorScreenModel
        {
            Title = info?.Title,
            Description = hasServerReason ? null : info?.Description,
            BackupDescription = isMaintenance || info?.Description is not null ? error.Description : null,
            Code = error.Code,
            IsVersionError = isVersion,
            IsMaintenanceError = isMaintenance,
            ShowErrorCodes = !isVersion && !ErrorCodeMapping.IsNetworkError(info),
            OnUpdateAppClicked = () => Application.Current.Platform.OpenUrl(storeService.GetMarketplaceUrl()),
            OnDismissClicked = () => Dismiss(error, restart: info?.ErrorCode == ErrorCodes.SomethingWentWrongRestart),
            OnCopyClicked = error.Instance.CopyToClipboard,
        };
    }

    void Dismiss(ErrorDisplay error, bool restart)
    {
        if (restart)
            GameUtils.RestartGame("Something went wrong");

        // Hidden first: a caller that retries on dismissal may fail again, and show its new error, inside the call.
        // An error that has already been taken off the stack would otherwise leave a screen that cannot be closed.
        errorViewModel.SetActive(false);
        errorService.DismissError(error.Instance);
    }
}
