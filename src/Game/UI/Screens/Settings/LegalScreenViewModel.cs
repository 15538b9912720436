using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Where the configuration says that the small print is.</summary>
public readonly record struct LegalPages(
    [property: JsonProperty("termsOfServiceUrl")] string? TermsOfService,
    [property: JsonProperty("privacyPolicyUrl")] string? PrivacyPolicy
)
{
    public bool HaveAny => !string.IsNullOrEmpty(TermsOfService) || !string.IsNullOrEmpty(PrivacyPolicy);
}

/// <summary>What the legal page asks of the settings dialog.</summary>
public sealed class LegalScreenModel
{
    /// <summary>A page without an address has no button.</summary>
    public LegalPages Pages { get; init; }

    /// <summary>None in a build without a consent platform, which then has no button for it.</summary>
    public Action? OnConsentManagementPressed { get; init; }
    public Action? OnClosePressed { get; init; }
}

/// <summary>The links to the terms, the privacy policy and the player's consents.</summary>
public sealed class LegalScreenViewModel : Component, IViewModel<LegalScreenModel?>
{
    public Button? termsServiceButton;
    public Button? privacyPolicyButton;
    public Button? consentManagementButton;
    public Button? closeButton;

    [Inject]
    IErrorService errorService = null!;

    public static IReadOnlyDictionary<string, LegalScreenModel> StaticTestData =>
        new Dictionary<string, LegalScreenModel> { ["Example"] = new() };

    public LegalScreenModel? Model
    {
        get;
        set
        {
            field = value;
            termsServiceButton?.SetActive(!string.IsNullOrEmpty(value?.Pages.TermsOfService));
            privacyPolicyButton?.SetActive(!string.IsNullOrEmpty(value?.Pages.PrivacyPolicy));
            consentManagementButton?.SetActive(value?.OnConsentManagementPressed is not null);
        }
    }

    protected override void OnStart()
    {
        termsServiceButton?.Clicked.Subscribe(_ => errorService.OpenWebPage(Model?.Pages.TermsOfService)).AddTo(this);
        privacyPolicyButton?.Clicked.Subscribe(_ => errorService.OpenWebPage(Model?.Pages.PrivacyPolicy)).AddTo(this);
        consentManagementButton?.Clicked.Subscribe(_ => Model?.OnConsentManagementPressed?.Invoke()).AddTo(this);
        closeButton?.Clicked.Subscribe(_ => Model?.OnClosePressed?.Invoke()).AddTo(this);
    }
}
