/*
 * Shows a settings model on its controls and sends the player's input back through the callbacks
 * that the model carries. OnStart wires the controls once. OnModelChanged then copies each new
 * model onto them, hiding the parts for which the model has nothing to offer. The view keeps no
 * settings of its own, so a change made by the player lasts only if the callback's owner supplies
 * a model that contains it.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The account, the language and the links of the settings dialog.</summary>
public sealed class GeneralSettingsModel
{
    public EmailConnectionButtonModel? EmailConnectionButtonModel { get; init; }
    public PlatformLoginButtonContainerModel? PlatformLoginButtonContainerModel { get; init; }
    public bool ShowHaptics { get; init; }
    public bool HapticsEnabled { get; init; }
    public List<SocialIconModel> SocialIcons { get; init; } = [];
    /// <summary>
    /// True unless set, so a model that says nothing about the tutorial still shows its button.
    /// </summary>
    public bool CanPlayTutorial { get; init; } = true;

    /// <summary>It has been asked for, and is on its way.</summary>
    public bool IsTutorialStarting { get; init; }
    public List<string> Languages { get; init; } = [];
    /// <summary>
    /// A position in Languages, so the two have to be built from the same list in the same order.
    /// </summary>
    public int SelectedLanguage { get; init; }
    public bool ShowLocalisation { get; init; }
    public Action? OnChangeNamePressed { get; init; }
    public Action? OnSwitchAccountPressed { get; init; }
    public Action? OnDeleteAccountPressed { get; init; }
    public Action? OnViewTutorialPressed { get; init; }

    /// <summary>None when there is nothing to read or to consent to.</summary>
    public Action? OnLegalPressed { get; init; }
    public Action<bool>? OnHapticsToggled { get; init; }
    public Action<int>? OnLanguageChanged { get; init; }
}

/// <summary>The general panel of the settings dialog.</summary>
public sealed class GeneralSettingsViewModel : ViewModel<GeneralSettingsModel>
{
    public EmailConnectionButtonViewModel? emailConnectionButton;
    public PlatformLoginButtonContainerViewModel? platformLoginButtonContainer;
    public Button? changeNameButton;
    public Button? switchAccountButton;
    public Button? deleteAccountButton;
    public Button? viewTutorialButton;
    public LocaliseText? viewTutorialLocText;
    public LocalisedString? viewTutorialLocString;
    public LocalisedString? startingLocString;
    public Button? legalButton;
    public SceneObject? languageContainer;
    public Dropdown? changeLanguageDropdown;
    public SceneObject? hapticsSettingsContainer;
    public Toggle? enableHaptics;
    public SocialIconContainerViewModel? socialIconContainer;

    public static IReadOnlyDictionary<string, GeneralSettingsModel> StaticTestData =>
        new Dictionary<string, GeneralSettingsModel>
        {
            ["Example"] = new() { EmailConnectionButtonModel = new(), ShowHaptics = true },
        };

    protected override void OnStart()
    {
        Forward(changeNameButton, model => model.OnChangeNamePressed);
        Forward(switchAccountButton, model => model.OnSwitchAccountPressed);
        Forward(deleteAccountButton, model => model.OnDeleteAccountPressed);
        Forward(viewTutorialButton, model => model.OnViewTutorialPressed);
        Forward(legalButton, model => model.OnLegalPressed);
        // Model is read when the toggle changes, not when this subscribes, so a later model's
        // callback is used without subscribing again. Without a model or a callback the change is
        // dropped.
        enableHaptics?.Changed.Subscribe(enabled => Model?.OnHapticsToggled?.Invoke(enabled)).AddTo(this);
        changeLanguageDropdown?.Changed.Subscribe(index => Model?.OnLanguageChanged?.Invoke(index)).AddTo(this);
    }

    protected override void OnModelChanged(GeneralSettingsModel model)
    {
        emailConnectionButton?.Model = model.EmailConnectionButtonModel;
        platformLoginButtonContainer?.Model = model.PlatformLoginButtonContainerModel;
        // The pattern needs at least one entry, so a missing container model, a null list and an
        // empty list all hide the container.
        platformLoginButtonContainer?.SetActive(model.PlatformLoginButtonContainerModel?.Models is [_, ..]);
        hapticsSettingsContainer?.SetActive(model.ShowHaptics);
        // Set without notifying, so that showing a model is not reported through OnHapticsToggled
        // as if the player had made the change.
        enableHaptics?.SetWithoutNotify(model.HapticsEnabled);
        socialIconContainer?.Model = new() { Models = model.SocialIcons };
        viewTutorialButton?.SetActive(model.CanPlayTutorial);
        // While the tutorial is starting the button stays visible but cannot be pressed a second
        // time, and its text changes to say so.
        viewTutorialButton?.Interactable = !model.IsTutorialStarting;
        viewTutorialLocText?.Set(model.IsTutorialStarting ? startingLocString : viewTutorialLocString);
        legalButton?.SetActive(model.OnLegalPressed is not null);
        languageContainer?.SetActive(model.ShowLocalisation);
        // The options go in before the selection, because the index below refers to this list.
        changeLanguageDropdown?.Options = model.Languages;
        changeLanguageDropdown?.SetWithoutNotify(model.SelectedLanguage);
    }
}
