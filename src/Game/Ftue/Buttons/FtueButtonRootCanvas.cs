using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Locks a screen while the tutorial wants one button pressed: by its tag when it has one, else by its group.</summary>
public sealed class FtueButtonRootCanvas : Component
{
    public CanvasGroup? canvasGroup;
    public bool disablesRaycastBlocking;
    public CanvasGroupUITagHolder? uiTagHolder;

    readonly SerialDisposable tagLock = new();

    [Inject]
    IFtueService ftueService = null!;

    protected override void OnStart()
    {
        tagLock.AddTo(this);
        ftueService.GetSomeFtueButtonActiveObservable().DistinctUntilChanged().Subscribe(Lock).AddTo(this);
    }

    void Lock(bool locked)
    {
        if (uiTagHolder?.UITag is { } tag)
        {
            tagLock.Disposable = locked ? tag.DisableUI() : null;
            return;
        }

        canvasGroup?.Interactable = !locked;
        if (disablesRaycastBlocking)
            canvasGroup?.BlocksRaycasts = !locked;
    }
}
