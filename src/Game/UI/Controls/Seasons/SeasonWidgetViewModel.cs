/*
 * Shows the season name, level and progress on the hub's button and forwards a click to the model.
 * Without a season the model falls back to zeros and the widget hides. The progress bar needs two
 * bits of memory: justEnabled, which tells a first display from an update, and the text of the
 * level label, which stands for the level shown before.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The player's level in the current season, for the hub.</summary>
public sealed class SeasonWidgetModel(CurrentSeason? season)
{
    public bool SeasonAvailable { get; set; } = season is not null;
    public string? SeasonName { get; set; } = season?.Season.Name;
    public int SeasonLevel { get; set; } = season?.GetLevel() ?? 0;
    public int SeasonPassLevelXp { get; set; } = season?.GetNextLevelCurrentXp() ?? 0;
    public int SeasonPassLevelXpRequired { get; set; } = season?.GetNextLevelRequiredXp() ?? 0;
    public CallToActionModel? CtaModel { get; set; }
    public Action? OnClick { get; set; }
}

/// <summary>The hub's season button. Its bar snaps to the first model after it is enabled, and runs to later ones.</summary>
public sealed class SeasonWidgetViewModel : ViewModel<SeasonWidgetModel>
{
    public BaseUITagHolder? uiTagHolder;
    public ServerLocaliseText? title;
    public Label? levelText;
    public Label? xpText;
    public LocalisedString? maxLevelString;
    public ButtonVisual? progressBar;
    public CallToActionViewModel? cta;
    public Button? button;
    public SoundEvent? pressAudio;

    bool justEnabled = true;

    protected override void OnEnabled() => justEnabled = true;

    protected override void OnStart() =>
        button
            ?.Clicked.Subscribe(_ =>
            {
                pressAudio?.Post(this);
                Model?.OnClick?.Invoke();
            })
            .AddTo(this);

    protected override void OnModelChanged(SeasonWidgetModel model)
    {
        // A tag holder, where there is one, controls visibility through its own flag; otherwise
        // the view switches itself.
        if (uiTagHolder is not null)
            uiTagHolder.SelfHide = !model.SeasonAvailable;
        else
            this.SetActive(model.SeasonAvailable);

        title?.SetKey(model.SeasonName);
        var level = $"{model.SeasonLevel}";
        // Has to run before the label is overwritten, since the old text is what reveals a change
        // of level.
        ShowProgress(model, levelChanged: levelText is not null && levelText.Text != level);
        levelText?.Text = level;
        cta?.Model = model.CtaModel;
        xpText?.Text =
            model.SeasonPassLevelXpRequired < 1
                ? maxLevelString?.GetText() ?? ""
                : $"{model.SeasonPassLevelXp}/{model.SeasonPassLevelXpRequired}";
        // Cleared last because ShowProgress reads it.
        justEnabled = false;
    }

    void ShowProgress(SeasonWidgetModel model, bool levelChanged)
    {
        // Going from level 4 at 900/1000 to level 5 at 100/1000, the bar is told to wrap around
        // instead of running backwards. A required amount below 1 is treated as the top level,
        // where it doesn't wrap.
        var fill = Progress.Of(model.SeasonPassLevelXp, model.SeasonPassLevelXpRequired);
        var finished = model.SeasonPassLevelXpRequired < 1;
        if (justEnabled)
            progressBar?.SetFillAmount(fill);
        else
            progressBar?.TweenFillAmount(fill, wrapAround: levelChanged && !finished, delay: finished);
    }
}
