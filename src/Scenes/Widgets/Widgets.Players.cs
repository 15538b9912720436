using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Widgets
{
    const float BadgeSize = 180;

    /// <summary>A rank's badge with its number, in a square of any size; 132 unless it is given another.</summary>
    public static Template<RankedIconViewModel> RankBadge { get; } = new(view => BadgeFace(view).Size(132));

    /// <summary>A badge whose ribbon bears the name of its group of ranks: for where it is large.</summary>
    public static Template<RankedIconViewModel> RankCrest { get; } =
        new(view =>
        {
            view.rankObtainedLocString = Strings.RankReached;
            return BadgeFace(
                view,
                view.rankNameText = Figure(size: 20).Outlined().Size(104, 26).At(Anchor.Centre, y: -59)
            );
        });

    /// <summary>A badge over the name of its group of ranks.</summary>
    public static Template<RankedIconViewModel> NamedRankBadge { get; } =
        new(view =>
        {
            view.rankObtainedLocString = Strings.RankReached;
            return Column(BadgeFace(view).Size(216), view.rankNameText = Figure().Tint(Palette.BrassLight)).Spaced(0);
        });

    public static Template<CurrentFavourViewModel> FavourBar { get; } =
        new(view =>
        {
            (view.animationSpeed, view.maximumAnimationSpeed) = (3, 30);
            view.pointAudio = Sounds.FavourPoint;
            (view.gainAudio, view.fullAudio) = (Sounds.FavourRises, Sounds.FavourFull);
            return view.progressBar = ProgressBar(Palette.Brass, view.progressText = BarText());
        });

    public static Template<RankAndFavourViewModel> RankAndFavour { get; } =
        new(view =>
            Column(
                    view.rankedIcon = NamedRankBadge.Build(),
                    view.currentFavour = FavourBar.Build(),
                    Caption(Strings.HudFavour).Centred()
                )
                .Spaced(Space.Small)
        );

    /// <summary>An avatar, a name over a title, and a rank badge. It takes the width of its row or column.</summary>
    public static Template<NameplateViewModel> Nameplate { get; } =
        new(view =>
        {
            var badge = RankBadge.Build().Size(Sizes.Touch);
            return Row(
                Avatar(view.profileImage = Picture().Downloaded()).Size(Sizes.Touch),
                Column(view.displayName = Heading().Plain(), view.playerTitleLocText = Caption().OneLine().FromServer())
                    .Spaced(0)
                    .Align(Anchor.Left)
                    .Grow(),
                view.rankedIconController = badge.As(new RankedIconController { rankedIconViewModel = badge })
            );
        });

    /// <summary>Frames a portrait, or another picture, whose corners it rounds.</summary>
    public static SceneObject Avatar(ISceneNode portrait, Colour? rim = null)
    {
        portrait.GetComponent<Graphic>()?.CornerRadius = Sizes.Corner;
        return Box(
                Shape(Shapes.Rounded, Palette.Deep).Fill(2),
                portrait.Fill(2),
                Shape(Shapes.RoundedOutline, rim ?? Palette.Brass)
            )
            .Named(nameof(Avatar));
    }

    static SceneObject BadgeFace(RankedIconViewModel view, Label? name = null) =>
        ScaleToFit(
            BadgeSize,
            BadgeSize,
            Box(view.image = Picture().Downloaded(), view.rankNumber = Title().Outlined().Fill().Counter(), name)
        );
}
