using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The season's screens: its track of rewards, and the notice of its end.</summary>
public static partial class SeasonScreens
{
    const float KeptHeight = 264;

    public static Template<SeasonTransitionViewModel> TransitionNotice =>
        new(view =>
        {
            (view.starterTitleLocString, view.regularTitleLocString) = (
                Strings.SeasonStarterTitle,
                Strings.SeasonOverTitle
            );
            (view.claimRewardsLocString, view.noRewardsLocString) = (
                Strings.SeasonClaimRewards,
                Strings.ProgressContinue
            );
            view.root = Dialog(
                    Header(view.title = Title().Localised()),
                    Column(
                            Caption(Strings.SeasonFinishedAs).Centred(),
                            view.rankName = Title().Tint(Palette.BrassLight).FromServer(),
                            Row(
                                    view.oldRank = Widgets.RankBadge.Build().Size(216),
                                    Icon(Icons.ArrowRight).Tint(Palette.Muted),
                                    view.newRank = Widgets.RankBadge.Build().Size(216)
                                )
                                .Align(Anchor.Centre)
                        )
                        .Spaced(Space.Small),
                    view.starterSeasonPanel = Paragraph(Strings.SeasonStarterText).SceneObject,
                    view.regularSeasonPanel = Paragraph(Strings.SeasonRegularText).SceneObject,
                    view.unclaimedRewardsNote = Column(
                            Paragraph(Strings.SeasonUnclaimed).Tint(Palette.Muted),
                            ScaleToFit(
                                    1200,
                                    400,
                                    Widgets.Spoils(view.unclaimedRewards = new()).With(view.unclaimedRewards)
                                )
                                .Height(KeptHeight)
                        )
                        .Spaced(0),
                    view.buttonVisual = StateButton(view.buttonText = ButtonText().Localised())
                )
                .Hidden()
                .SceneObject;
            view.closeButton = view.buttonVisual.button!.LeadsBack();
            return new SceneObject(nameof(TransitionNotice)).WithChildren(view.root);
        });

    /// <summary>The notice of a season's end with its loader, for the hub's scene.</summary>
    public static SceneObject Transition()
    {
        var notice = TransitionNotice.Build();
        return new SceneObject(
            nameof(Transition),
            new SeasonTransitionLocationLoader { viewModel = notice }
        ).WithChildren(notice);
    }
}
