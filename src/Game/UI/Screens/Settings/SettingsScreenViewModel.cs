/*
 * Shows the settings dialog and switches between its panels. OnModelChanged passes each panel its
 * model, decides which tabs can be seen and pressed, and opens the selected one through
 * SelectCategory. A click on a tab only reports its category to the model's callback; the panel
 * changes when a new model arrives or SelectCategory is called.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The settings dialog: a row of tabs over the panel of the chosen one.</summary>
public sealed class SettingsScreenViewModel : ViewModel<SettingsScreenModel>
{
    public SceneObject? legalPanelRoot;
    public GeneralSettingsViewModel? generalSettings;
    public MatchSettingsViewModel? matchSettings;
    public AudioSettingsViewModel? audioSettings;
    public GraphicsSettingsViewModel? graphicsSettings;
    public LegalScreenViewModel? legalScreen;
    public Button? closeButton;
    public Button? quitGameButton;
    public CopyableLocaliseTextViewModel? userIdLocText;
    public CopyableLocaliseTextViewModel? gameVersionLocText;
    public CopyableLocaliseTextViewModel? serverLocaliseText;
    public Sprite? selectedSprite;
    public Sprite? unselectedSprite;
    /// <summary>
    /// Must be filled before OnStart, which subscribes to the tabs it finds there. A tab added
    /// later would be drawn but its clicks would go unheard.
    /// </summary>
    public List<Category> categories = [];
    public LocalisedString? userIdLocString;
    public LocalisedString? gameVersionLocString;
    public LocalisedString? serverLocString;

    /// <summary>
    /// SelectedCategory is left at its default, General, and the panels without test data receive
    /// null.
    /// </summary>
    public static IReadOnlyDictionary<string, SettingsScreenModel> StaticTestData =>
        new Dictionary<string, SettingsScreenModel>
        {
            ["Example"] = new()
            {
                GeneralSettingsModel = GeneralSettingsViewModel.StaticTestData["Example"],
                AudioSettingsModel = AudioSettingsViewModel.StaticTestData["Example"],
            },
        };

    public void SelectCategory(SettingsCategory value)
    {
        foreach (var category in categories)
        {
            // Goes through the whole list, so opening one panel also closes the others. A tab
            // without content still gets its sprite.
            category.Content?.SetActive(category.Type == value);
            category.ButtonImage?.Sprite = category.Type == value ? selectedSprite : unselectedSprite;
        }
    }

    /// <summary>
    /// Opens the match panel without touching the model, so the next model brings back its own
    /// SelectedCategory.
    /// </summary>
    public void ForceMatchSettings() => SelectCategory(SettingsCategory.Match);

    protected override void OnStart()
    {
        Forward(closeButton, model => model.OnCloseButtonPressed);
        quitGameButton?.Clicked.Subscribe(_ => Application.Current.Quit()).AddTo(this);
        // Model is read at the time of the click, so a tab reports to the current model and not to
        // the one present at start.
        foreach (var category in categories)
            category.Button.Clicked.Subscribe(_ => Model?.OnCategorySelected?.Invoke(category.Type)).AddTo(this);
    }

    protected override void OnModelChanged(SettingsScreenModel model)
    {
        legalPanelRoot?.SetActive(model.DisplayLegalInfo);
        audioSettings?.Model = model.AudioSettingsModel;
        generalSettings?.Model = model.GeneralSettingsModel;
        matchSettings?.Model = model.MatchSettingsModel;
        graphicsSettings?.Model = model.GraphicsSettingsModel;
        legalScreen?.Model = model.LegalScreenModel;
        // Phones and tablets get no quit button.
        quitGameButton?.SetActive(!OperatingSystem.IsAndroid() && !OperatingSystem.IsIOS());

        foreach (var category in categories)
        {
            // A tab without a panel can still be visible, but it cannot be pressed.
            category.Button.Interactable = category.Content is not null;
            category.Button.SetActive(model.InMatch ? category.VisibleInMatch : category.VisibleInFrontend);
        }
        SelectCategory(model.SelectedCategory);

        userIdLocText?.Model = Copyable(userIdLocString, model.UserId);
        gameVersionLocText?.Model = Copyable(gameVersionLocString, model.GameVersion);
        serverLocaliseText?.Model = Copyable(serverLocString, model.Server);
    }

    /// <summary>
    /// A null value is shown as empty text, and copying it does nothing.
    /// </summary>
    static CopyableLocaliseTextModel Copyable(LocalisedString? line, string? value) =>
        new(new LocTextData(line, value ?? ""), () => value?.CopyToClipboard());

    /// <summary>One tab and its panel.</summary>
    public sealed record Category(
        SettingsCategory Type,
        SceneObject? Content,
        Button Button,
        Image? ButtonImage,
        bool VisibleInMatch = true,
        bool VisibleInFrontend = true
    );
}
