/*
 * Announces a timeout on the step from a state without it to a state with it. Transition hands the
 * banner its layout and awaits Play, so the banner's play mode decides how long the model waits to
 * be stored. A plain model change sets the text and hides the banner.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Whether a side's turn has just timed out.</summary>
public sealed class OutOfTimeModel
{
    public OutOfTimeModel() { }

    /// <summary>
    /// Without a previous state the pattern fails and Show is false, so a timeout already present
    /// in the first state is not announced.
    /// </summary>
    public OutOfTimeModel(TeamModel team) => Show = team.State.TimedOut && team.LastState is { TimedOut: false };

    public bool Show { get; init; }
}

/// <summary>Says that the player's time ran out.</summary>
public sealed class OutOfTimeViewModel : AnimatedViewModel<OutOfTimeModel>
{
    public AnimatedBanner? banner;
    public LocaliseText? locText;
    public LocalisedString? locString;

    protected override void OnModelChanged(OutOfTimeModel model)
    {
        UpdateLayout();
        banner?.CancelAnimation();
    }

    protected override async Task Transition(OutOfTimeModel newModel)
    {
        if (newModel.Show && banner is not null)
            await banner.Play(UpdateLayout);
        StoreModel(newModel);
    }

    void UpdateLayout()
    {
        banner?.SetBannerType(AnimatedBanner.BannerType.Normal);
        locText?.Set(locString);
    }
}
