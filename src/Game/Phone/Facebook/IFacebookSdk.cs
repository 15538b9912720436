namespace QuillmoorGames.Velk.Game.Facebook;

/// <summary>The social network's SDK.</summary>
public interface IFacebookSdk
{
    bool IsInitialised { get; }

    /// <summary>Ends when the SDK has answered; <see cref="IsInitialised"/> then tells how.</summary>
    Task Initialise();

    void ActivateApp();

    /// <summary>Switches both the collection of the advertiser id and the tracking itself.</summary>
    void SetAdvertiserTracking(bool enabled);
}

/// <summary>For a desktop, which has no such SDK: it answers at once and sends nothing anywhere.</summary>
public sealed class OfflineFacebookSdk : IFacebookSdk
{
    public bool IsInitialised { get; private set; }

    public Task Initialise()
    {
        IsInitialised = true;
        return Task.CompletedTask;
    }

    public void ActivateApp() => GameLogger.Debug("Social SDK: activated");

    public void SetAdvertiserTracking(bool enabled) => GameLogger.Debug($"Social SDK: tracking {enabled}");
}
