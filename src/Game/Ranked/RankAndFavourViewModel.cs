/*
 * Pairs a rank badge with a favour bar and animates both from one place on the ladder to another.
 * Transition awaits each bar and badge move in turn, so the crossed ranks play in order.
 * OnModelChanged hands both halves of a model to the child views without that walk.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>A place on the ladder: the rank, and the favour within it.</summary>
public sealed class RankAndFavourModel(RankedState? state, RankedConfig? config)
{
    public RankedIconModel RankedIconModel { get; set; } = new(state, config);
    public CurrentFavourModel CurrentFavourModel { get; set; } = new(state, config);
    public RankedConfig? RankedConfig => config;
    public int Rank => RankedIconModel.RankNumberChangeModel?.Number ?? 0;
    public int Favour => CurrentFavourModel.CurrentFavour;
}

/// <summary>Plays a change of rank one rank at a time, faster the more ranks are crossed.</summary>
public sealed class RankAndFavourViewModel : AnimatedViewModel<RankAndFavourModel>
{
    public CurrentFavourViewModel? currentFavour;
    public RankedIconViewModel? rankedIcon;
    public LocaliseText? explanation;

    /// <summary>Heard as favour is lost.</summary>
    public SoundEvent? lossAudio;

    protected override async Task Transition(RankAndFavourModel newModel)
    {
        // The first model, or one at the same place, has nothing to animate and is set directly.
        if (Model is not { } old || (old.Rank, old.Favour) == (newModel.Rank, newModel.Favour))
        {
            Model = newModel;
            return;
        }

        // Rank is compared before favour, so going from rank 4 with 10 favour to rank 3 with 90
        // counts as a loss.
        if ((newModel.Rank, newModel.Favour).CompareTo((old.Rank, old.Favour)) < 0)
            lossAudio?.PostWhileActive(this);

        var (steps, rising) = (Math.Abs(newModel.Rank - old.Rank), newModel.Rank > old.Rank);
        for (var rank = old.Rank; rank != newModel.Rank; )
        {
            // Rising from 3 to 5 fills the bar at 3, restarts it empty at 4, fills it again and
            // restarts it empty at 5. Falling empties the bar and restarts it full one rank lower.
            await MoveBar(new(rank, newModel.RankedConfig, full: rising) { SpeedMultiplier = steps });
            rank += rising ? 1 : -1;
            currentFavour?.Model = new(rank, newModel.RankedConfig, full: !rising);
            await MoveBadge(new(rank, newModel.RankedConfig));
        }

        // Within a single rank the model keeps the speed it came with, since 0 steps would be no
        // usable multiplier.
        if (steps != 0)
            newModel.CurrentFavourModel.SpeedMultiplier = steps;
        await MoveBar(newModel.CurrentFavourModel);
        await MoveBadge(newModel.RankedIconModel);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(RankAndFavourModel model)
    {
        currentFavour?.Model = model.CurrentFavourModel;
        rankedIcon?.Model = model.RankedIconModel;
    }

    Task MoveBar(CurrentFavourModel favour) => currentFavour.TransitionTo(favour);

    Task MoveBadge(RankedIconModel badge) => rankedIcon.TransitionTo(badge);
}
