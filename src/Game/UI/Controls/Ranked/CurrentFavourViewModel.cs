/*
 * Shows progress within a rank and animates from the old favour to the new. Transition runs two
 * tweens side by side, one for the bar and one for the figure, and waits for both. It sets Model
 * only afterwards, because the old model supplies the starting favour and the maximum shown during
 * the count. OnModelChanged then draws the exact final state.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The favour collected within a rank.</summary>
public sealed class CurrentFavourModel
{
    public CurrentFavourModel() { }

    /// <summary>
    /// Without a state this is rank 0 with no favour. Without a config the maximum is 0, which
    /// FavourProgress treats as complete.
    /// </summary>
    public CurrentFavourModel(RankedState? state, RankedConfig? config) =>
        (CurrentFavour, MaxFavour) = (state?.FavourInRank ?? 0, config?.GetFavourForRank(state?.Rank ?? 0) ?? 0);

    /// <summary>
    /// Stands for either end of a rank: a rank that needs 100 gives 100/100 when full and 0/100
    /// when not.
    /// </summary>
    public CurrentFavourModel(int rank, RankedConfig? config, bool full)
    {
        MaxFavour = config?.GetFavourForRank(rank) ?? 0;
        CurrentFavour = full ? MaxFavour : 0;
    }

    public int CurrentFavour { get; set; }
    public int MaxFavour { get; set; }
    public float? SpeedMultiplier { get; set; }

    /// <summary>A rank that needs no favour counts as complete.</summary>
    public float FavourProgress => MaxFavour > 0 ? (float)CurrentFavour / MaxFavour : 1;
}

/// <summary>Shows favour as a bar and a figure, which move at so many points a second.</summary>
public sealed class CurrentFavourViewModel : AnimatedViewModel<CurrentFavourModel>
{
    public Scrollbar? progressBar;
    public Label? progressText;
    public string progressTextFormat = "{0}/{1}";
    public float animationSpeed = 1;
    public float maximumAnimationSpeed = 5;

    /// <summary>Heard at each point that is gained.</summary>
    public SoundEvent? pointAudio;

    /// <summary>Heard where a gain ends.</summary>
    public SoundEvent? gainAudio;

    /// <summary>Takes its place if the bar is full.</summary>
    public SoundEvent? fullAudio;

    protected override async Task Transition(CurrentFavourModel newModel)
    {
        // The cap applies after the multiplier: a speed of 1 multiplied by 10 is held at the
        // default maximum of 5.
        var speed = MathF.Min(animationSpeed * (newModel.SpeedMultiplier ?? 1), maximumAnimationSpeed);
        var (from, max) = (Model?.CurrentFavour ?? 0, Model?.MaxFavour ?? newModel.MaxFavour);
        var shown = from;
        // The tweens are speed based, so the last argument is a rate. Dividing by the maximum
        // turns points into shares of the bar: 5 points a second out of 100 is 0.05 a second. A
        // maximum of 0 is divided by as 1.
        var bar = Tween.To(
            () => progressBar?.Size ?? newModel.FavourProgress,
            size => progressBar?.Size = size,
            newModel.FavourProgress,
            speed / Math.Max(newModel.MaxFavour, 1)
        );
        var figure = Tween.To(
            () => from,
            favour => Move(Math.Max(Maths.RoundToInt(favour), 0)),
            (float)newModel.CurrentFavour,
            speed
        );
        await Wait.All(bar.SpeedBased().WaitForEnd(), figure.SpeedBased().WaitForEnd());
        // Compared with the favour at the start, so a loss or an unchanged number ends in silence.
        if (newModel.CurrentFavour > from)
            (newModel.FavourProgress < 1 ? gainAudio : fullAudio)?.PostWhileActive(this);
        Model = newModel;

        void Move(int favour)
        {
            // The tween reports fractions, and several may round to the same point. Only a change
            // of the rounded figure redraws it or sounds, so a frame that skips points sounds
            // once.
            if (favour == shown)
                return;

            if (favour > shown)
                pointAudio?.PostWhileActive(this);
            shown = favour;
            ShowFigure(favour, max);
        }
    }

    protected override void OnModelChanged(CurrentFavourModel model)
    {
        progressBar?.Size = model.FavourProgress;
        ShowFigure(model.CurrentFavour, model.MaxFavour);
    }

    void ShowFigure(int favour, int max) =>
        progressText?.Text = string.Format(CultureInfo.InvariantCulture, progressTextFormat, favour, max);
}
