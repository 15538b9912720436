namespace QuillmoorGames.Velk.Game.Facebook;

/// <summary>Starts the social network's SDK, and tells it whenever the game comes to the front.</summary>
public interface IFacebookService
{
    /// <summary>Ends when the attempt is over, whether or not it succeeded.</summary>
    Task Initialise();

    /// <summary>Ignored until the first attempt to initialise is over.</summary>
    void EnableTracking(bool enabled);
}

/// <inheritdoc cref="IFacebookService"/>
public sealed class FacebookService(IFacebookSdk sdk) : IFacebookService, IDisposable
{
    readonly CompositeDisposable disposables = [];

    Task attempt = Task.CompletedTask;
    bool initialiseFinished;

    public async Task Initialise()
    {
        await Wait.NextFrame();
        await InitialiseSDK();
    }

    public void EnableTracking(bool enabled)
    {
        if (!initialiseFinished)
            return;

        GameLogger.InfoFormat("Facebook: Enable Tracking - {0}", enabled);
        sdk.SetAdvertiserTracking(enabled);
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void ServiceInitialise() =>
        Application
            .Current.Paused.Where(paused => !paused && initialiseFinished)
            .Subscribe(_ => InitialiseSDK().Forget())
            .AddTo(disposables);

    Task InitialiseSDK() => attempt.IsCompleted ? attempt = Attempt() : attempt;

    async Task Attempt()
    {
        if (sdk.IsInitialised)
        {
            GameLogger.Info("Facebook: Already initialized - Activate App");
            sdk.ActivateApp();
        }
        else
        {
            GameLogger.Info("Facebook: Initialize the SDK");
            await sdk.Initialise();
            ActivateIfInitialised();
        }
        initialiseFinished = true;
    }

    void ActivateIfInitialised()
    {
        if (!sdk.IsInitialised)
        {
            GameLogger.Error("Facebook: Failed to Initialize the SDK");
            return;
        }

        GameLogger.Info("Facebook: Activate App");
        sdk.ActivateApp();
    }
}
