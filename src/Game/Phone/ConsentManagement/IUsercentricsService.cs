namespace QuillmoorGames.Velk.Game.ConsentManagement;

/// <summary>Drives the consent banner, and holds what the player has agreed to.</summary>
public interface IUsercentricsService
{
    /// <summary>Whether this build has a consent platform at all.</summary>
    bool IsEnabled { get; }
    bool IsInitialised { get; }

    /// <summary>Whether the player is in the European Economic Area, or a country with the same rules.</summary>
    bool IsEEA { get; }
    IObservable<bool> GdprConsent { get; }
    bool GoogleAdsConsent { get; }
    bool AdjustAdsConsent { get; }
    IObservable<bool> FacebookSDKConsent { get; }

    /// <summary>Collects consent if that is needed. The stream fires once the step is over, also for a late subscriber.</summary>
    IObservable<Unit> Initialise();

    void ShowFirstLayer();

    /// <summary>Shows the detailed choices.</summary>
    void ShowSecondLayer();
}
