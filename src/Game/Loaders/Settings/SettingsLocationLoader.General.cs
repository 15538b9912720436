/*
 * Supplies the general tab of the settings and carries out what is chosen there. GeneralSettings
 * combines five streams into one model, and a change in any of them builds a new one. The
 * callbacks do not alter the model: a chosen language or haptics setting is written to
 * settingsService and comes back through the streams. Actions that need the server go through
 * ButtonRequests, and the legal pages are opened by setting displayLegal, which the screen's main
 * model follows.
 */
using System.Globalization;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Socials;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class SettingsLocationLoader
{
    [Inject]
    IGeneralLoginService generalLoginService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    ISocialService socialService = null!;

    /// <summary>
    /// Requests are asked for under a key, here "tutorial" and "platform", so each kind of action
    /// needs its own.
    /// </summary>
    [Inject]
    ButtonRequests requests = null!;

    /// <summary>
    /// Read anew at each use. Null or empty means that there is no tutorial to replay, and
    /// CanPlayTutorial is then false.
    /// </summary>
    string? TutorialMatch => ftueService.GetFtueConfig()?.TutorialMatch;

    /// <summary>
    /// Chinese is named by its script, whichever of the listed codes is used. The match is
    /// case-sensitive, so any other spelling falls through to the culture's own name, as "fr" does
    /// to "français".
    /// </summary>
    public static string GetLocaleNativeName(Locale locale) =>
        locale.Code switch
        {
            "zh" or "zh-CN" or "zh-Hans" => "简体中文",
            "zh-Hant" or "zh-TW" => "繁體中文",
            _ => locale.Culture.NativeName,
        };

    IObservable<GeneralSettingsModel> GeneralSettings()
    {
        var config = settingsService.GetSettingsConfig();
        // Positions in this list are the language indexes of the model, for SelectedLanguage as
        // well as OnLanguageChanged, so both must use the same list. Codes are lowercased for the
        // lookup: "zh-CN" is sought as "zh-cn". Without a whitelist the list is empty, and a
        // selected locale that is not listed gives the index -1.
        var locales = Localiser
            .Current.AvailableLocales.Where(locale =>
                config.WhitelistedLocalisations?.Contains(locale.Code.ToLowerInvariant()) == true
            )
            .ToList();

        // Haptics is picked out of the settings and passed on only when it changes. Otherwise each
        // step of a volume slider would rebuild this model and its language list.
        return Observable.CombineLatest(
            settingsService.Locale,
            CurrentSettings().Select(settings => settings.HapticsEnabled).DistinctUntilChanged(),
            socialService.SocialConfig,
            generalLoginService.PlatformLoginButtonModel,
            ftueService.IsMatchAwaited,
            (code, haptics, social, platformButton, isTutorialStarting) =>
                new GeneralSettingsModel
                {
                    EmailConnectionButtonModel = new(),
                    PlatformLoginButtonContainerModel = CreatePlatformLink(platformButton),
                    ShowHaptics = Haptics.Current.HasMotor,
                    HapticsEnabled = haptics,
                    SocialIcons =
                    [
                        .. social?.Socials.Select(icon => SocialIconModel.Opening(icon, ErrorService)) ?? [],
                    ],
                    CanPlayTutorial = !string.IsNullOrEmpty(TutorialMatch),
                    IsTutorialStarting = isTutorialStarting,
                    ShowLocalisation = config.LocalisationEnabled,
                    Languages =
                    [
                        .. locales.Select(locale =>
                            CultureInfo.CurrentCulture.TextInfo.ToTitleCase(GetLocaleNativeName(locale))
                        ),
                    ],
                    SelectedLanguage = locales.IndexOf(
                        Localiser.Current.FindLocale(code) ?? Localiser.Current.SelectedLocale
                    ),
                    OnChangeNamePressed = () => OpenDialog(Routes.ChangeName),
                    OnSwitchAccountPressed = () => OpenDialog(Routes.SwitchAccount),
                    OnDeleteAccountPressed = () => OpenDialog(Routes.DeleteAccount),
                    OnViewTutorialPressed = () =>
                        requests.Ask("tutorial", ReplayTutorial, then: () => NavigationService.OpenTutorialMatch()),
                    OnLegalPressed =
                        LegalPages.HaveAny || usercentricsService.IsEnabled ? () => displayLegal.Value = true : null,
                    OnHapticsToggled = enabled => settingsService.HapticsEnabled.Value = enabled,
                    OnLanguageChanged = index => settingsService.Locale.Value = locales.ElementAtOrDefault(index)?.Code,
                }
        );
    }

    PlatformLoginButtonContainerModel CreatePlatformLink(PlatformLoginButtonModel? button)
    {
        // With no button the assignment is skipped and the container gets null. Connected is read
        // at the press, so the choice between linking and unlinking follows the state at that
        // moment.
        button?.OnPressed = () =>
            requests.Ask(
                "platform",
                () =>
                    button.Connected
                        ? generalLoginService.UnlinkPlatform()
                        : generalLoginService.LinkPlatform(silent: false)
            );
        return new(button, loggingIn: false);
    }

    void OpenDialog(string route) => NavigationService.Open(route, new() { [NavigationParams.IsPopup] = true });

    async Task ReplayTutorial()
    {
        // The settings are left before the match is requested. Opening the match is left to the
        // "then" callback given to ButtonRequests.
        NavigationService.Back();
        await ftueService.PlayFtueMatch(TutorialMatch ?? "", sceneNavigator.Visit).OrNoMatch();
    }
}
