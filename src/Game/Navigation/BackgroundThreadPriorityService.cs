namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>Lowers the priority of background loading while anyone asks for that.</summary>
public interface IBackgroundThreadPriorityService
{
    IDisposable LowerBackgroundPriority();
}

/// <summary>Counts the requests, and restores the priority it first found when the last one ends.</summary>
public sealed class BackgroundThreadPriorityService : IBackgroundThreadPriorityService, IDisposable
{
    readonly SceneLoader scenes = Application.Current.Scenes;
    readonly ReactiveProperty<int> requests = new();
    ThreadPriority? defaultPriority;

    public BackgroundThreadPriorityService() =>
        requests.Select(count => count > 0).DistinctUntilChanged().Skip(1).Subscribe(SetLowered);

    public IDisposable LowerBackgroundPriority() => requests.Raise();

    public void Dispose() => requests.Dispose();

    void SetLowered(bool lowered)
    {
        defaultPriority ??= scenes.BackgroundPriority;
        scenes.BackgroundPriority = lowered ? ThreadPriority.Lowest : defaultPriority.Value;
    }
}
