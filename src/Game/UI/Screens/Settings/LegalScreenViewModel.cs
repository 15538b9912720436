using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>What the legal page asks of the settings dialog.</summary>
public sealed class LegalScreenModel
{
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
    public string termsOfServiceUrl = "";
    public string privacyPolicyUrl = "";

    [Inject]
    IErrorService errorService = null!;

    public LegalScreenModel? Model
    {
        get;
        set
        {
            field = value;
            consentManagementButton?.SetActive(value?.OnConsentManagementPressed is not null);
        }
    }

    protected override void OnStart()
    {
        termsServiceButton?.Clicked.Subscribe(_ => errorService.OpenWebPage(termsOfServiceUrl)).AddTo(this);
        privacyPolicyButton?.Clicked.Subscribe(_ => errorService.OpenWebPage(privacyPolicyUrl)).AddTo(this);
        consentManagementButton?.Clicked.Subscribe(_ => Model?.OnConsentManagementPressed?.Invoke()).AddTo(this);
        closeButton?.Clicked.Subscribe(_ => Model?.OnClosePressed?.Invoke()).AddTo(this);
    }
}
