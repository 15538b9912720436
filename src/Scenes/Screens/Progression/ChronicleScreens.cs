/*
 * Builds two scenes for a chronicle: the main screen, laid over the belfry's rig, and a popup with
 * its story, rules and rewards by level. Both show the lives through the shared Lives template,
 * and the main screen's countdowns come from Countdown. The templates lay out nodes and store them
 * in their views' fields, with alternatives such as play and claim gathered in lists; the loaders
 * are attached once the screens are built.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes.Map;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>A chronicle's screen, over its corner of the map, and the popup with its story.</summary>
public static class ChronicleScreens
{
    /// <summary>
    /// The grid's cells and the drawing inside ScaleToFit both use this size, so the two must stay
    /// in step.
    /// </summary>
    const float LevelWidth = 228;
    const float LevelHeight = 264;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Chronicles,
            scene =>
                scene.Add(
                    MapScene.BelfryRig(),
                    Screen.Build().LoadedBy(new ChroniclesScreenLocationLoader { navigateBackOnError = true })
                )
        );

    public static SceneTemplate InfoScene { get; } =
        new(
            SceneNames.ChroniclesInfo,
            scene =>
                scene.Add(Info.Build().LoadedBy(new ChroniclesInfoScreenLocationLoader { navigateBackOnError = true }))
        );

    /// <summary>
    /// The view gets an empty row and the template for one life; no hearts are made here. Also only
    /// slips in the second assignment, so the row's Transform is still what the template returns.
    /// </summary>
    public static Template<LivesContainerViewModel> Lives =>
        new(view =>
            (view.container = Row().Spaced(Space.Tiny).Align(Anchor.Centre).Transform).Also(_ => view.template = Life)
        );

    static Template<LifeViewModel> Life =>
        new(view =>
            view.lifeImage = Icon(Icons.HeartFilled, 66)
                .As(
                    new TweenImageColour
                    {
                        Start = Palette.Muted.WithAlpha(0.35f),
                        End = Palette.Blood,
                        curve = new(2 * Pace.Normal),
                    }
                )
        );

    static Template<ChroniclesScreenViewModel> Screen =>
        new(view =>
        {
            // Built ahead of the page because it is used twice: DeckChoice.Current needs it inside
            // the last row, and it is the layer's last child, to lie over the page.
            var decks = DeckChoice.Decks.Build();
            view.eventEndsTime = Countdown(Strings.CountdownEndsIn);
            view.eventStartsTime = Countdown(Strings.ChronicleStartsIn);
            // Comes before the next two lines, which read buttons that exist only once the
            // template has run.
            view.playArea = HubScreen.PlayButton.Build().Grow();
            // The ! is only a promise to the compiler: a play area without a button would throw
            // here, while the screen is being built.
            view.playArea.button!.Final();
            view.deckSelectionButton = view.playArea.deckInvalidButton;
            // The claim button shares the last row with the play area. Each goes into a list of
            // its own, claimObjects or playObjects, so the view can show one in place of the
            // other; the two event countdowns are split likewise.
            view.claimButton = PrimaryButton(ButtonText(Strings.ProgressClaim).FontSized(TypeSize.Display))
                .Height(168)
                .Grow();
            (view.startedObjects, view.upcomingObjects) = (
                [view.eventEndsTime.SceneObject],
                [view.eventStartsTime.SceneObject]
            );
            (view.playObjects, view.claimObjects) = ([view.playArea.SceneObject], [view.claimButton.SceneObject]);
            return Layer(
                Layers.Screen,
                Shape(Shapes.FadeDown, Palette.Deep).Dock(Anchor.Top, 720),
                Shape(Shapes.FadeUp, Palette.Deep).Dock(Anchor.Bottom, 960),
                PageColumn(
                    Column(
                            PageHeader(
                                view.title = Title().FromServer(),
                                view.closeButton = BackButton(),
                                view.infoButton = IconButton(Icons.Info)
                            ),
                            view.eventEndsTime,
                            view.eventStartsTime,
                            view.description = Body().Centred().Width(Sizes.ContentWidth).FromServer()
                        )
                        .Spaced(Space.Small),
                    view.cameraViewArea = Box().Grow().RectTransform,
                    Row(
                            Column(
                                    Caption(Strings.ChronicleNextReward).Centred(),
                                    view.rewardVisualContainer = Widgets.RewardRow.Build()
                                )
                                .Spaced(Space.Small)
                                .Width(0)
                                .Grow(),
                            Column(
                                    Caption(Strings.ChronicleLives).Centred(),
                                    view.livesContainer = Lives.Build(),
                                    view.lifeRefreshTime = Countdown(Strings.ChronicleLivesRefill)
                                )
                                .Align(Anchor.Centre)
                                .Spaced(Space.Small)
                                .Width(0)
                                .Grow()
                        )
                        .Pad(Space.Medium)
                        .Align(Anchor.Centre)
                        .On(Surfaces.Panel),
                    Row(
                        Bars.Counters("PRESTIGE_1", "COINS"),
                        view.collectionButton = SecondaryButton(Strings.ChronicleUpgradeCards, Icons.Cards).Grow()
                    ),
                    Row(view.deckSelection = DeckChoice.Current(decks), view.playArea, view.claimButton)
                ),
                decks
            );
        });

    static Template<ChroniclesInfoScreenViewModel> Info =>
        new(view =>
        {
            // The view is attached to the very picture it holds, so the picture is made first and
            // the view put on it in the next line.
            view.image = new() { image = Photo() };
            // The f makes this a division of floats, about 1.78; 16 / 9 in whole numbers would be
            // 1, a square.
            var picture = Widgets.Avatar(view.image.image.With(view.image)).Aspect(16 / 9f);
            view.cameraViewArea = picture.RectTransform;
            // Kept in a variable so the overhang can follow the columns: one column gives
            // Space.Medium and Space.Tiny, two or more give Space.Medium twice.
            var levels = Scroll(view.levels = Levels.Build());

            // The glow of the level that comes next needs room.
            levels.ByColumns((_, columns) => levels.Overhang = (Space.Medium, columns > 1 ? Space.Medium : Space.Tiny));
            return WidePage(
                PageHeader(view.title = Title().FromServer(), view.closeButton = BackButton()),
                Spread(
                    Column(
                        picture,
                        Panel(
                            view.description = Body().Shrinking(TypeSize.Caption / LargePrint).MinHeight(0).FromServer()
                        ),
                        Panel(
                            Turning(
                                Axis.Horizontal,
                                Body(Strings.ChronicleRules).AlignText(TextAlignment.TopLeft).Grow(),
                                view.lives = Lives.Build().Hug()
                            )
                        )
                    ),
                    levels
                )
            );
        });

    static Template<ChronicleLevelRewardContainerViewModel> Levels =>
        new(view =>
        {
            // Only the empty grid is built here; the view receives its Transform as container and
            // Level as the pattern for an entry.
            var levels = SpreadGrid(LevelWidth, LevelHeight, 4, 3, 4);
            (view.container, view.template) = (levels.Transform, Level);
            return levels;
        });

    /// <summary>
    /// Only the tile and its number are scaled; the two marks lie outside ScaleToFit. Inside it,
    /// the reward's 168 leaves 60 of the width and 96 of the height.
    /// </summary>
    static Template<ChronicleLevelRewardViewModel> Level =>
        new(view =>
            Box(
                    view.currentMark = Highlight().SceneObject.Hidden(),
                    ScaleToFit(
                        LevelWidth,
                        LevelHeight,
                        Box(
                            Stack(view.reward = Widgets.RewardTile.Build().Size(168)).Fill(),
                            Medallion(view.levelText = Figure(), 72).At(Anchor.TopLeft, Space.Small, Space.Small)
                        )
                    ),
                    view.claimedMark = ProgressWidgets.ClaimedMark().Hidden()
                )
                .On(Surfaces.Panel)
        );

    /// <summary>
    /// The view has to exist before its label, because Counting makes the label from it. As then
    /// puts the view on that label's object and returns it, so a caller can store the result in a
    /// field and place it in the layout at once.
    /// </summary>
    static TimeRemainingViewModel Countdown(LocalisedString wording)
    {
        var view = new TimeRemainingViewModel();
        var label = view.Counting(Caption().Centred());
        view.timeString = wording;
        return label.As(view);
    }
}
