namespace QuillmoorGames.Velk.Game.ConsentManagement;

/// <summary>The consent-management SDK. Answers arrive on the main thread. A desktop build binds none.</summary>
public interface IConsentPlatform
{
    bool IsInitialised { get; }

    /// <summary>Where the platform takes the player to be, if it knows.</summary>
    string? CountryCode { get; }

    bool HasAdTechProviderConsent(int providerId);

    void Initialise(Action<ConsentStatus> onReady, Action<string> onError);

    void ShowFirstLayer(Action<IReadOnlyList<ServiceConsent>> onDismissed);

    void ShowSecondLayer(bool showCloseButton, Action<IReadOnlyList<ServiceConsent>> onDismissed);
}

/// <summary>What the platform knows once it is ready.</summary>
public sealed record ConsentStatus(bool ShouldCollectConsent, IReadOnlyList<ServiceConsent> Consents);

/// <summary>The player's answer about one service.</summary>
public sealed record ServiceConsent(string TemplateId, bool Status);

/// <summary>The consent platform could not start.</summary>
public sealed class UsercentricsException(string message) : ClientException("usercentrics_exception", message);
