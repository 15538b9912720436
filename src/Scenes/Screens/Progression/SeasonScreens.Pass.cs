using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

public static partial class SeasonScreens
{
    const float LevelHeight = 264;
    const float RewardOffset = 270;

    /// <summary>The room for what the season's picture shows, on the right of its name.</summary>
    const float SubjectWidth = 220;

    public static SceneTemplate PassScene { get; } =
        new(
            SceneNames.SeasonPass,
            scene =>
            {
                var loader = new SeasonPassLocationLoader
                {
                    navigateBackOnError = true,
                    claimableRewardFullscreen = RewardViews.Detail(Strings.SeasonUnlock),
                };
                scene.Add(
                    Pass.Build()
                        .LoadedBy(loader)
                        .Scored(AudioSection.SeasonPass)
                        .WithChildren(loader.claimableRewardFullscreen)
                );
            }
        );

    static Template<SeasonPassScreenViewModel> Pass =>
        new(view =>
        {
            view.maxLevelString = Strings.ProgressMax;
            return Page(
                Bars.TabHeader(Strings.SeasonPassTrack),
                Panel(
                        Scenery(view.picture = Picture().Downloaded()),
                        Row(
                            ProgressWidgets.LevelMedallion(
                                view.currentLevel = Figure(size: TypeSize.Title),
                                Palette.Experience,
                                144
                            ),
                            Column(
                                    Row(
                                        view.title = Heading().Grow().FromServer(),
                                        view.timeRemaining = Widgets.Countdown.Build()
                                    ),
                                    view.progressbar = ProgressWidgets.FillingBar(view.levelProgress = BarText())
                                )
                                .Spaced(Space.Small)
                                .Grow(),
                            Gap(SubjectWidth)
                        ),
                        view.buyButton = ShopTiles.BuyButton(Strings.SeasonBuyPass)
                    )
                    .On(Surfaces.Featured),
                Box(
                        TrackName(Strings.SeasonPassTrack, -RewardOffset).Tint(Palette.BrassLight),
                        TrackName(Strings.SeasonFreeTrack, RewardOffset)
                    )
                    .Height(48),
                view.rewardTrackContainer = ProgressWidgets.Track<
                    SeasonPassRewardTrackContainerViewModel,
                    SeasonPassRewardTrackItemViewModel,
                    SeasonPassRewardTrackContainerModel,
                    SeasonPassRewardTrackItemModel
                >(new(), Level, LevelHeight),
                Bars.NavigationSpace()
            );
        });

    /// <summary>The season's picture comes out of the dark on the right of its name, which its subject stands beside.</summary>
    static SceneObject Scenery(DownloadedSprite picture)
    {
        const float Aside = (Sizes.ContentWidth - SubjectWidth) / 2 - Space.Medium;
        const float Dark = 500;
        return Clip(
                Shape(null, Palette.Panel).Fill(),
                picture.Size(Sizes.ContentWidth, Sizes.ContentWidth * 9 / 16).At(Anchor.TopRight, -Aside, -80),
                Shape(null, Palette.Panel).Dock(Anchor.Left, Dark),
                Shape(Shapes.FadeRight, Palette.Panel).Dock(Anchor.Left, 300, inset: Dark)
            )
            // Its corners just fit into the panel's round ones.
            .Fill(9);
    }

    static Template<SeasonPassRewardTrackItemViewModel> Level =>
        new(view =>
            Box(
                    view.progressBar = ProgressBar(Palette.Experience)
                        .Size(LevelHeight - 84, Space.Medium)
                        .At(Anchor.Centre, y: LevelHeight / 2)
                        .Turned(-90),
                    view.currentLevelMarker = Glow(Palette.Experience.WithAlpha(0.7f), 260).Pulses().SceneObject,
                    ProgressWidgets.LevelMedallion(view.levelText = Figure(), Palette.Experience).At(Anchor.Centre),
                    Reward(view.left).At(Anchor.Centre, x: -RewardOffset),
                    Reward(view.right).At(Anchor.Centre, x: RewardOffset)
                )
                .Size(Sizes.ContentWidth, LevelHeight)
        );

    static SceneObject Reward(SeasonPassRewardTrackItemViewModel.Side side)
    {
        var (claimed, locked, waiting) = (
            ProgressWidgets.ClaimedMark(),
            ProgressWidgets.LockedMark(),
            ProgressWidgets.WaitingMark()
        );
        (side.claimedObjects, side.lockedObjects, side.claimableObjects) = ([claimed], [locked], [waiting]);
        var reward = side.rewardVisual = Widgets.RewardTile.Build();
        (reward.ownedString, reward.noteText) = (
            Strings.ProgressOwned,
            Caption().OneLine().Centred().Tint(Palette.BrassLight).Size(400, 36).At(Anchor.Bottom, y: -35).Localised()
        );
        side.buttonVisual = ProgressWidgets.RewardButton(reward, reward.noteText, claimed, locked, waiting);
        side.button = side.buttonVisual.button;
        return side.buttonVisual.Size(324, 228).SceneObject;
    }

    static Label TrackName(LocalisedString name, float x) =>
        Figure(name, TypeSize.Body).Size(400, 48).At(Anchor.Centre, x);
}
