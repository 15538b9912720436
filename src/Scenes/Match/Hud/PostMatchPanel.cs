using QuillmoorGames.Velk.Game.Match.PostMatch;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What a ranked match did to the player's standing.</summary>
public static class PostMatchPanel
{
    /// <summary>A column for a page: the rank with its favour, over the stake.</summary>
    public static Template<PostMatchScreenViewModel> Template { get; } =
        new(view =>
            Column(
                view.rankContainer = Panel(view.rankAndFavour = Widgets.RankAndFavour.Build())
                    .Pad(Space.Margin, Space.Large),
                view.stakeContainer = Row(
                        Figure(Strings.HudFinalStake).Tint(Palette.Muted),
                        Amount(Emblems.Token, view.stakeNumberChange = Title().Counter())
                    )
                    .Align(Anchor.Centre)
            )
        );
}
