/*
 * Builds the notice that a season is over, with the old and new rank and the rewards not yet
 * claimed. Transition is the way in: it builds the notice and puts it under an object whose loader
 * fills it. Texts and panels for both a starter and a regular season are prepared, and so are
 * those for having rewards to claim or none. Unclaimed supplies the grid, with UnclaimedReward as
 * the template of its tiles.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The season's screens: its track of rewards, and the notice of its end.</summary>
public static partial class SeasonScreens
{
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
            // Both season panels are built into the same dialog and handed over separately, so
            // that either can be shown alone. The dialog starts hidden.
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
                            view.unclaimedRewards = Unclaimed()
                        )
                        .Spaced(Space.Medium),
                    view.buttonVisual = StateButton(view.buttonText = ButtonText().Localised())
                )
                .Hidden()
                .SceneObject;
            // The button exists only after the dialog above has been built.
            view.closeButton = view.buttonVisual.button!.LeadsBack();
            // The hidden root is wrapped in an object that is not hidden itself, so the root can
            // be shown or hidden on its own.
            return new SceneObject(nameof(TransitionNotice)).WithChildren(view.root);
        });

    /// <summary>As many to a line as fit, and in the middle where that is not filled.</summary>
    static RewardVisualContainerViewModel Unclaimed()
    {
        // A cell is 156 by 180. The tile takes 108 of the height, which leaves 72 for the amount
        // or the name under it.
        var tiles = Part(
            new GridLayoutGroup
            {
                CellSize = new(156, 180),
                Spacing = new(Space.Small),
                ChildAlignment = Anchor.Top,
            }
        );
        // The container sits on the grid's own object and points to its transform, so tiles made
        // from the template become children that the grid lays out.
        return tiles.As(
            new RewardVisualContainerViewModel
            {
                container = tiles.Transform,
                template = new Template<RewardVisualViewModel>(UnclaimedReward),
            }
        );
    }

    /// <summary>A reward over its amount, or over its name, which its picture is too small to tell.</summary>
    static SceneObject UnclaimedReward(RewardVisualViewModel view)
    {
        // The tile must be dressed first, for that gives the view the amount that is read on the
        // next line.
        var tile = Widgets.DressRewardTile(view).Size(108);
        var amount = view.rewardVisualAmount!;
        // Characters and titles are added to the entries already there, so those stay as they are,
        // and these two types show a name where others show an amount.
        amount.rewardLocStrings.AddRange([
            new(AssetType.Character, Strings.RewardName),
            new(AssetType.Title, Strings.RewardName),
        ]);
        // The text wraps, since a name may be wider than the cell, and Align keeps tiles in one
        // line level at the top whatever their text takes.
        return Column(tile, amount.amountText!.FontSized(TypeSize.Caption).Wrapping()).Spaced(0).Align(Anchor.Top);
    }

    /// <summary>The notice of a season's end with its loader, for the hub's scene.</summary>
    public static SceneObject Transition()
    {
        // Built once and used twice: the loader must fill the very notice that is shown as its
        // child.
        var notice = TransitionNotice.Build();
        return new SceneObject(
            nameof(Transition),
            new SeasonTransitionLocationLoader { viewModel = notice }
        ).WithChildren(notice);
    }
}
