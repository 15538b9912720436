namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Shows and places the tutorial's popups. A popup lasts as long as its handle.</summary>
public interface IFtuePopupController
{
    IDisposable ShowPopup(
        FtuePopupModel model,
        out FtuePopupViewModel? view,
        ReactiveProperty<string?>? pendingPopup = null,
        string? stageId = null,
        float delay = 0
    ) => ShowPopup(null, model, out view, pendingPopup, stageId, delay);

    /// <summary>The pending property holds the stage id for as long as the popup waits out its delay.</summary>
    IDisposable ShowPopup(
        string? specialPopupId,
        FtuePopupModel model,
        out FtuePopupViewModel? view,
        ReactiveProperty<string?>? pendingPopup = null,
        string? stageId = null,
        float delay = 0
    );

    /// <summary>Keeps the view where the record asks for it, following the record's anchor.</summary>
    IDisposable AutoPositionPopup(FtuePopup popup, FtuePopupViewModel? view, FtuePopupModel model);
}
