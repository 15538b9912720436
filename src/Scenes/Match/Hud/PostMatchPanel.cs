/*
 * Builds a row of two panels: the rank with its favour bar, and the change of the stake. Template
 * lays out the row and builds Standing inside it, and both store their nodes in the view models
 * that later fill in the values.
 */
using QuillmoorGames.Velk.Game.Match.PostMatch;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What a ranked match did to the player's standing.</summary>
public static class PostMatchPanel
{
    /// <summary>
    /// Shared by both panels, so that they line up. The stake's width is fixed at 216 and the
    /// rank's panel grows into the rest.
    /// </summary>
    const float Height = 252;

    /// <summary>A row for the top of a page: the rank with its favour, beside the stake that was played for.</summary>
    public static Template<PostMatchScreenViewModel> Template { get; } =
        new(view =>
            Row(
                    view.rankContainer = (view.rankAndFavour = Standing.Build()).SceneObject,
                    view.stakeContainer = Panel(
                            Stack(
                                Icon(Emblems.Token, Sizes.Button),
                                view.stakeNumberChange = Title().Outlined().Fill().Counter()
                            ),
                            Figure(Strings.HudStake, TypeSize.Body).Tint(Palette.Muted)
                        )
                        .Spaced(Space.Tiny)
                        .Align(Anchor.Centre)
                        .Size(216, Height)
                )
                .Align(Anchor.Centre)
        );

    static Template<RankAndFavourViewModel> Standing =>
        new(view =>
        {
            // The badge writes the rank's name into a label that stands outside it, in the column
            // alongside. The label must therefore be assigned to the badge here, as well as
            // placed.
            var badge = view.rankedIcon = Widgets.RankBadge.Build().Size(192);
            badge.rankObtainedLocString = Strings.RankReached;
            return Row(
                    badge,
                    Column(
                            badge.rankNameText = Title().AlignText(TextAlignment.Left).Tint(Palette.BrassLight),
                            view.currentFavour = Widgets.FavourBar.Build(),
                            Caption(Strings.HudFavour)
                        )
                        .Spaced(Space.Tiny)
                        .Align(Anchor.Left)
                        .Grow()
                )
                .Pad(Space.Medium, 0, Space.Large, 0)
                .On(Surfaces.Panel)
                .Height(Height)
                .Grow();
        });
}
