/*
 * Carries the collection level to the hub's button and its labels. TransitionToModel assigns the
 * model at once and returns a finished task, so there is no animation to wait for. OnModelChanged
 * then copies the values to the controls, skipping those that are null, and a press is forwarded
 * to the model's OnPressed.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.CollectionLevel;

/// <summary>The player's collection level, and how far it is to the next reward.</summary>
public sealed class CollectionLevelModel
{
    public int Level { get; set; }
    public int NextLevelProgress { get; set; }
    public int NextLevelTarget { get; set; }
    public bool IsMaxLevel { get; set; }
    public CallToActionModel? CtaModel { get; set; }
    public Action? OnPressed { get; set; }
}

/// <summary>The hub's collection level button.</summary>
public sealed class CollectionLevelViewModel
    : ViewModel<CollectionLevelModel>,
        IAnimatedViewModel<CollectionLevelModel?>
{
    public Scrollbar? progressBar;
    public Label? progressText;
    public Label? levelText;
    public Button? button;
    public CallToActionViewModel? cta;
    public LocalisedString? maxLevelString;

    /// <summary>Takes the place of the progress, if there is none worth showing.</summary>
    public LocalisedString? invitationString;

    public Task TransitionToModel(CollectionLevelModel? newModel)
    {
        Model = newModel;
        return Task.CompletedTask;
    }

    protected override void OnStart() => Forward(button, model => model.OnPressed);

    protected override void OnModelChanged(CollectionLevelModel model)
    {
        levelText?.Text = $"{model.Level}";
        // At the maximum level the bar is full whatever the progress numbers say.
        progressBar?.Size = model.IsMaxLevel ? 1 : Progress.Of(model.NextLevelProgress, model.NextLevelTarget);
        // Below the maximum, an invitation text replaces the numbers; without one, progress 30 of
        // 50 reads "30/50". A missing maximum text leaves the label empty.
        progressText?.Text = model.IsMaxLevel
            ? maxLevelString?.GetText() ?? ""
            : invitationString?.GetText() ?? $"{model.NextLevelProgress}/{model.NextLevelTarget}";
        cta?.Model = model.CtaModel;
    }
}
