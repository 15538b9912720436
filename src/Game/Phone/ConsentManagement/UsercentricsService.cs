/*
 * Gathers the player's consent through an optional platform and holds it as three values that
 * start from defaults. Initialise passes OnReady and OnError to the platform. OnReady either shows
 * the first layer or applies the consents it was given; both paths reach ApplyServices, which
 * updates the values and then calls Finish to release whoever waits on Initialise. With no
 * platform the defaults stand and the step is over at once.
 */
namespace QuillmoorGames.Velk.Game.ConsentManagement;

/// <inheritdoc cref="IUsercentricsService"/>
public sealed class UsercentricsService(IConsentPlatform? platform = null) : IUsercentricsService
{
    const int AttributionProviderId = 2822;

    // Greece goes by two codes.
    static readonly HashSet<string> EeaCountryCodes =
    [
        .. "AT BE BG HR CY CZ DK EE FI FR DE EL GR HU IE IT LV LT LU MT NL PL PT RO SK SI ES SE NO IS LI CH GB".Split(
            ' '
        ),
    ];

    /// <summary>
    /// Until a response names the service, this value and the Google one count as agreed, and the
    /// Facebook one as refused. New subscribers get the current value straight away.
    /// </summary>
    readonly BehaviorSubject<bool> consentSubject = new(true);
    readonly BehaviorSubject<bool> googleAdsConsentSubject = new(true);
    readonly BehaviorSubject<bool> facebookSDKConsentSubject = new(false);
    readonly AsyncSubject<Unit> adTrackingFinished = new();

    public bool IsEnabled => platform is not null;
    public bool IsInitialised => platform is { IsInitialised: true };
    /// <summary>
    /// Trimming and upper-casing let " de " match "DE". A missing platform or country code gives
    /// false.
    /// </summary>
    public bool IsEEA =>
        platform?.CountryCode is { } country && EeaCountryCodes.Contains(country.Trim().ToUpperInvariant());
    public IObservable<bool> GdprConsent => consentSubject;
    public bool GoogleAdsConsent => googleAdsConsentSubject.Value;
    public bool AdjustAdsConsent => platform?.HasAdTechProviderConsent(AttributionProviderId) == true;
    public IObservable<bool> FacebookSDKConsent => facebookSDKConsentSubject;

    public IObservable<Unit> Initialise()
    {
        GameLogger.Info("Initialising the consent platform");
        if (platform is null)
            return Observable.Return(Unit.Default);

        platform.Initialise(OnReady, OnError);
        return adTrackingFinished;
    }

    public void ShowFirstLayer()
    {
        GameLogger.Info("Showing the first consent layer");
        if (platform is null)
            Finish();
        else
            platform.ShowFirstLayer(ApplyServices);
    }

    public void ShowSecondLayer()
    {
        GameLogger.Info("Showing the second consent layer");
        platform?.ShowSecondLayer(showCloseButton: true, ApplyServices);
    }

    void OnReady(ConsentStatus status)
    {
        if (status.ShouldCollectConsent)
            ShowFirstLayer();
        else
            ApplyServices(status.Consents);
    }

    void OnError(string error)
    {
        GameLogger.Exception(new UsercentricsException(error));
        // A failure must end the step too, or subscribers to Initialise would wait forever. The
        // consent values stay as they were.
        Finish();
    }

    void ApplyServices(IReadOnlyList<ServiceConsent> consents)
    {
        GameLogger.Info("Applying a consent response");
        foreach (var consent in consents)
        {
            // A service absent from the response keeps its earlier value, since just the listed
            // ones are pushed.
            if (SubjectFor(consent.TemplateId) is { } subject)
                subject.OnNext(consent.Status);
            else
                GameLogger.Info($"Unknown service consent: {consent.TemplateId}");
        }
        // Comes after the loop so that code waiting on Initialise already sees the new consents.
        Finish();
    }

    BehaviorSubject<bool>? SubjectFor(string templateId) =>
        templateId switch
        {
            ServiceTemplateIds.UsercentricsCMP => consentSubject,
            ServiceTemplateIds.GoogleAds => googleAdsConsentSubject,
            ServiceTemplateIds.FacebookSDK => facebookSDKConsentSubject,
            _ => null,
        };

    void Finish()
    {
        // An AsyncSubject delivers its last value on completion, so both calls are needed. Later
        // runs, such as after the second layer, do nothing because the subject has already
        // completed.
        adTrackingFinished.OnNext(Unit.Default);
        adTrackingFinished.OnCompleted();
    }

    /// <summary>The platform's public ids of the services that the game asks about.</summary>
    public static class ServiceTemplateIds
    {
        public const string UsercentricsCMP = "H1Vl5NidjWX";
        public const string GoogleAds = "S1_9Vsuj-Q";
        public const string FacebookSDK = "ocv9HNX_g";
    }
}
