/*
 * Builds the season pass scene: a panel that sells the pass over the season's picture, and below
 * it the track of levels with a pass reward and a free reward on either side. PassScene makes the
 * loader and the overlay for one reward, then builds Pass, which fills its view model while it
 * puts the controls together. The layout has two forms, and the ByColumns and ByRoom callbacks
 * choose between them: one column has a track that runs up and down, more than one has a track
 * that runs sideways. The callbacks work on the same objects again, so each form has to set
 * whatever the other one changed.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

public static partial class SeasonScreens
{
    /// <summary>
    /// One step of the upright track. A reward button is 228 high, which leaves 36 between
    /// neighbours.
    /// </summary>
    const float LevelHeight = 264;
    /// <summary>
    /// How far a reward's centre lies from the middle of the upright track. With a button 324 wide,
    /// its inner edge is 270 - 162 = 108 from the middle.
    /// </summary>
    const float RewardOffset = 270;
    const float NameHeight = 48;

    // In a wide window the levels stand side by side, each with its rewards above and below it.
    const float LevelWidth = 354;
    /// <summary>
    /// Measured before WideScale: on the screen the track is 660 * 1.3 = 858 high.
    /// </summary>
    const float WideLevelHeight = 660;
    /// <summary>
    /// Also before scaling. A button 228 high then reaches from 66 to 294 off the middle, within
    /// the 330 that half the track's height gives.
    /// </summary>
    const float WideRewardOffset = 180;
    /// <summary>
    /// Measured on the unscaled box around the list, where half of the track is 858 / 2 = 429. The
    /// names are thus centred on its upper and lower edges.
    /// </summary>
    const float WideNameOffset = 430;
    const float WideScale = 1.3f;

    /// <summary>The room for what the season's picture shows, on the right of its name.</summary>
    const float SubjectWidth = 288;
    /// <summary>
    /// What one column leaves between the panel's left padding, Space.Large, and the room kept for
    /// the subject. It has to follow the padding set in Pass.
    /// </summary>
    const float ButtonWidth = Sizes.ContentWidth - Space.Large - SubjectWidth;

    /// <summary>The pass's last reward takes this much of the season's picture in a wide window.</summary>
    const float SummitWidth = 420;

    /// <summary>With less than this left, a buyer can hardly earn the pass's rewards.</summary>
    static readonly TimeSpan LastDays = TimeSpan.FromDays(5);

    /// <summary>
    /// The loader comes first, since the screen is tied to it and the overlay is taken from it. The
    /// overlay has to be the same object in both places: the loader fills it, and as a child of the
    /// screen it is shown.
    /// </summary>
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

    /// <summary>
    /// The order matters here: the countdown and the buy button must be in the view before the
    /// subscription, and before Ticket reads the button's progress.
    /// </summary>
    static Template<SeasonPassScreenViewModel> Pass =>
        new(view =>
        {
            view.maxLevelString = Strings.ProgressMax;
            var name = CutFrom(Metal.Gold, default, 140);
            view.title = name.FromServer();
            var status = Row(
                ProgressWidgets.LevelMedallion(
                    view.currentLevel = Figure(size: TypeSize.Title),
                    Palette.Experience,
                    120
                ),
                (view.progressbar = ProgressWidgets.FillingBar(view.levelProgress = BarText())).Grow(),
                view.timeRemaining = Widgets.Countdown.Build()
            );

            // Whoever buys the pass is to know for how long.
            (view.timeRemaining.timeString, view.timeRemaining.timeFormatStrings) = (Strings.CountdownEndsIn, []);
            // The text exists by now because the countdown was built within the status row.
            view.timeRemaining.timeText!.TextComponent!.Tint(Palette.BrassLight);
            // Kept in a variable because the subscription below changes its text after the button
            // has taken it in.
            var hint = Caption();
            view.buyButton = ShopTiles.BuyButton(Strings.SeasonBuyPass, hint);
            // Each tick of the countdown becomes a yes or no, and DistinctUntilChanged lets
            // through the first answer and then the changes alone, so text and button are not set
            // again every second. The limit is 5 days, or 432,000 seconds: at exactly 432,000 it
            // is not yet late, at 431,999 it is.
            view.timeRemaining.SecondsRemaining.Select(seconds => seconds < LastDays.TotalSeconds)
                .DistinctUntilChanged()
                .Subscribe(isLate =>
                {
                    // Late in the season the hint gives way to the late notice and the button is
                    // quietened. The false branch sets the usual hint, so the caption has a text
                    // from the first value on.
                    hint.Localised().Set(isLate ? Strings.SeasonBuyLate : Strings.ShopHoldToBuy);
                    view.buyButton.buttonVisual!.Quieten(isLate);
                });
            return WidePage(
                Bars.TabHeader(Strings.SeasonPassTrack),
                Panel(
                        Scenery(view.picture = Picture().Downloaded()),
                        view.summit = Summit(),
                        name,
                        status,
                        view.buyButton.Width(ButtonWidth).AlignSelf(Anchor.Centre),
                        view.boughtMark = BoughtMark().Hidden(),
                        Ticket(view)
                    )
                    .On(Surfaces.Featured)
                    .ByColumns(
                        (panel, columns) =>
                        {
                            // Runs for each layout. The right padding keeps name, status and
                            // button off the subject: in one column it is 288, in a wide window
                            // the whole half that PictureWidth gives to the picture. The last
                            // reward is switched off in one column, where it has no room.
                            var isWide = columns > 1;
                            view.summit.SetActive(isWide);
                            name.Height(isWide ? 120 : 64);
                            var (above, gap, subject) = isWide
                                ? (Space.Margin, Space.Margin, PictureWidth(columns))
                                : (Space.Large, Space.Medium, SubjectWidth);
                            panel.Spaced(gap).Pad(Space.Large, above, subject, above);
                        }
                    ),
                Levels(
                    view.rewardTrackContainer = ProgressWidgets.Track<
                        SeasonPassRewardTrackContainerViewModel,
                        SeasonPassRewardTrackItemViewModel,
                        SeasonPassRewardTrackContainerModel,
                        SeasonPassRewardTrackItemModel
                    >(new() { templateSizeHorizontal = new(LevelWidth, WideLevelHeight) }, Level, LevelHeight)
                ),
                Bars.NavigationSpace()
            );
        });

    /// <summary>The pass's last reward, for which a wide window has room beside what the picture shows.</summary>
    static RewardVisualViewModel Summit()
    {
        // The tile is larger than the 420 that SummitWidth sets aside, so it reaches 70 beyond
        // that strip.
        const float size = 490;
        var summit = Widgets.RewardTile.Build();
        (summit.seasonLevelString, summit.noteText) = (Strings.ShopSeasonLevel, ChipText().Localised());
        return summit
            .WithChildren(Chip(Palette.Brass, summit.noteText).At(Anchor.Bottom, y: -64))
            .Size(size)
            .At(Anchor.Right, -Space.Large, 30);
    }

    /// <summary>The pass comes out of the season's picture as its button is held.</summary>
    static SceneObject Ticket(SeasonPassScreenViewModel view)
    {
        // Two boxes share the work: the inner one is scaled and faded by the button's progress,
        // the outer one is sized and placed by the layout. Neither step can then overwrite the
        // other.
        var ticket = Box(Glow(Palette.Lamp, 560), view.ticket = Picture().Downloaded());
        // The progress is read through a function, so the current value is used. At 0 the ticket
        // is unseen and at half size; at 0.2 it is fully opaque at 0.6 of its size; at 1 it has
        // its full size.
        return Box(ticket)
            .With(
                new Anticipation(
                    () => view.buyButton!.Progress,
                    amount => ticket.Scaled(0.5f + 0.5f * amount).Opacity(MathF.Min(1, 5 * amount))
                )
            )
            .ByColumns(
                (place, columns) =>
                {
                    var isWide = columns > 1;
                    // A wide window first gives up 420 to the last reward, and the ticket is
                    // centred in what is left.
                    var room = isWide ? PictureWidth(columns) - SummitWidth : SubjectWidth;
                    var size = isWide ? 380 : 264;
                    // In one column (288 - 264) / 2 leaves 12 on either side. In a wide window
                    // SummitWidth is added, to pass over the last reward's strip.
                    place.Size(size).At(Anchor.Right, (room - size) / 2 + (isWide ? SummitWidth : 0));
                }
            );
    }

    /// <summary>As tall as the button that it comes in place of.</summary>
    static SceneObject BoughtMark() =>
        Row(
                Icon(Icons.Tick, 72).Tint(Palette.BrassLight),
                Title(Strings.SeasonPassBought).Tint(Palette.BrassLight).Outlined()
            )
            .Spaced(Space.Medium)
            .Align(Anchor.Centre)
            .Height(172);

    /// <summary>The track under the names of its sides. In a wide window it runs from one edge to the other.</summary>
    static SceneObject Levels(SeasonPassRewardTrackContainerViewModel track)
    {
        // The scroll rectangle is the track's own, so the track must be built before this is
        // called. Pass builds it in the argument.
        var (scroll, pass, free) = (
            track.scrollRect!,
            TrackName(Strings.SeasonPassTrack).Tint(Palette.BrassLight),
            TrackName(Strings.SeasonFreeTrack)
        );
        // The names and the track share one box, so that Arrange can place them against the same
        // edges.
        var levels = Box(pass, free, track);
        return Box(levels).Grow().ByRoom(Arrange);

        void Arrange(SceneObject _, float room)
        {
            // The room is what the window has beyond the screen's width on either side, hence
            // twice.
            var width = Sizes.ScreenWidth + 2 * room;
            var columns = ColumnsWithin(width);
            var isWide = columns > 1;
            // The list is turned only if its direction differs from the one wanted, so a change of
            // width within the same form leaves it as it is.
            if (isWide != (track.Direction == ListDirection.Horizontal))
                track.Turn(isWide ? ListDirection.Horizontal : ListDirection.Vertical);

            // Only a list that scrolls up and down runs on to the navigation bar.
            levels.Fill(new Padding(0, 0, 0, isWide ? Space.Medium : 0));
            if (!isWide)
            {
                // The names stand over the two columns of rewards, at the same 270 to the left and
                // right as in Level.
                pass.At(Anchor.Top, -RewardOffset);
                free.At(Anchor.Top, RewardOffset);
                // The scale goes back to 1 because the wide form may have set 1.3 before. The list
                // begins below the names: their height of 48 and a gap.
                scroll.Scaled(1).Fill(new Padding(0, NameHeight + Space.Medium, 0, 0));
                (track.contentBufferBefore, track.contentBufferAfter) = (Space.Small, Space.Small);
                // The rest is for the wide form and would undo these places.
                return;
            }

            // What the window has on either side beyond its columns.
            var beyond = (width - WidthOf(columns)) / 2;
            pass.At(Anchor.Centre, y: WideNameOffset);
            free.At(Anchor.Centre, y: -WideNameOffset);
            // The width is divided by the scale that enlarges it again, so the list ends exactly
            // at the window's edges.
            scroll.Scaled(WideScale).Size(width / WideScale, WideLevelHeight).At(Anchor.Centre);
            // The buffers lie within the scaled list and so are divided too: a margin of 130 is
            // set as 100 and shows as 130. The first and last levels thus line up with the
            // columns, while the list scrolls to the edges.
            track.contentBufferBefore = track.contentBufferAfter = beyond / WideScale;
        }
    }

    /// <summary>The season's picture comes out of the dark on the right of its name, which its subject stands beside.</summary>
    static SceneObject Scenery(DownloadedSprite picture)
    {
        // Two covers in the panel's colour hide the left of the picture: one is solid, the other
        // fades out towards the right.
        var (dark, dusk) = (Shape(null, Palette.Panel), Shape(Shapes.FadeRight, Palette.Panel));
        return Clip(Shape(null, Palette.Panel).Fill(), picture, dark, dusk)
            .ByColumns(
                (_, columns) =>
                {
                    // Half of what the picture has beyond the subject's room. In one column the
                    // picture is shifted by this much, which brings its middle into the middle of
                    // the 288 on the right.
                    const float Aside = (Sizes.ContentWidth - SubjectWidth) / 2;
                    const float Fading = 250;

                    // In two columns the subject's far wing would fade, but for its bright windows.
                    const float FarWing = 72;
                    var isWide = columns > 1;
                    // The picture is wider than its half by the last reward's 420, so its middle
                    // falls where Ticket centres the ticket.
                    var width = isWide ? PictureWidth(columns) + SummitWidth : Sizes.ContentWidth;
                    // How much of the picture, counted from the right, is not under the solid
                    // cover.
                    var shown = columns switch
                    {
                        1 => 420,
                        2 => PictureWidth(columns) - FarWing,
                        _ => PictureWidth(columns),
                    };
                    // The height keeps the picture at 16 to 9: a width of 1600 gives 900, with an
                    // upward or downward shift of 80 set by the factor of 0.05.
                    picture.Size(width, width * 9 / 16).At(Anchor.TopRight, isWide ? 0 : -Aside, width * -0.05f);
                    dark.Fill(new Padding(0, 0, shown, 0));
                    // The fade begins where the solid cover ends. With 420 shown it lies between
                    // 420 and 170 from the right edge, and the last 170 are uncovered.
                    dusk.Dock(Anchor.Right, Fading, inset: shown - Fading);
                }
            )
            // Its corners just fit into the panel's round ones.
            .Fill(9);
    }

    /// <summary>In a wide window, the half of the panel that is the picture's.</summary>
    static float PictureWidth(int columns) => WidthOf(columns) / 2;

    /// <summary>
    /// One level of the track: its medallion in the middle, a reward on either side and the bar
    /// that joins it to its neighbour. The list gives a level its size in the wide form, while the
    /// size set here is that of the upright one.
    /// </summary>
    static Template<SeasonPassRewardTrackItemViewModel> Level =>
        new(view =>
        {
            // Both sides are built by Reward; the left one holds the pass's reward and the right
            // one the free one, in the wide form too, where they stand above and below.
            view.progressBar = ProgressBar(Palette.Experience);
            var (pass, free) = (Reward(view.left), Reward(view.right));
            return Box(
                    view.progressBar,
                    view.currentLevelMarker = Glow(Palette.Experience.WithAlpha(0.7f), 260).Pulses().SceneObject,
                    ProgressWidgets.LevelMedallion(view.levelText = Figure(), Palette.Experience).At(Anchor.Centre),
                    pass,
                    free
                )
                .Size(Sizes.ContentWidth, LevelHeight)
                .ByColumns(
                    (_, columns) =>
                    {
                        var isWide = columns > 1;
                        // The vector from this level to the one its bar leads to: 354 sideways or
                        // 264 upright.
                        var step = isWide ? new Vector2(-LevelWidth, 0) : new Vector2(0, LevelHeight);
                        var aside = isWide ? new Vector2(0, WideRewardOffset) : new Vector2(-RewardOffset, 0);
                        // The bar is 84 shorter than the step, which leaves 270 or 180, and is
                        // centred halfway along it. It is built lying down, so the upright form
                        // turns it.
                        view.progressBar.Size(step.Length() - 84, Space.Medium)
                            .At(Anchor.Centre, step.X / 2, step.Y / 2)
                            .Turned(isWide ? 0 : -90);
                        // The free reward takes the opposite of the pass's offset, so the two stay
                        // the same distance from the medallion.
                        pass.At(Anchor.Centre, aside.X, aside.Y);
                        free.At(Anchor.Centre, -aside.X, -aside.Y);
                    }
                );
        });

    /// <summary>
    /// Builds one side's reward as a button and stores its parts in that side. The three marks are
    /// all built here and go into separate groups, so that the one for the reward's state can be
    /// shown.
    /// </summary>
    static SceneObject Reward(SeasonPassRewardTrackItemViewModel.Side side)
    {
        var (claimed, locked, waiting) = (
            ProgressWidgets.ClaimedMark(),
            ProgressWidgets.LockedMark(),
            ProgressWidgets.WaitingMark()
        );
        (side.claimedObjects, side.lockedObjects, side.claimableObjects) = ([claimed], [locked], [waiting]);
        // Moved up by 16 from the middle, since the note is placed below the tile.
        var reward = side.rewardVisual = Widgets.RoomyRewardTile.Build().Size(168).At(Anchor.Centre, y: 16);

        // A card has no amount, whose room it takes.
        reward.assetViewModel!.cardContainer!.Fill(new Padding(0, 0, 0, -46));
        (reward.ownedString, reward.noteText) = (
            Strings.ProgressOwned,
            Caption().OneLine().Centred().Tint(Palette.BrassLight).Size(400, 36).At(Anchor.Bottom, y: -35).Localised()
        );
        // The note is handed over on its own as well, so it must have been set above.
        side.buttonVisual = ProgressWidgets.RewardButton(waiting, reward, reward.noteText, claimed, locked);
        side.button = side.buttonVisual.button;
        // At 324 by 228 the button leaves 30 to the next level when they stand 354 apart, and 36
        // when they stand 264 apart.
        return side.buttonVisual.Size(324, 228).SceneObject;
    }

    static Label TrackName(LocalisedString name) => Figure(name, TypeSize.Body).Centred().Size(400, NameHeight);
}
