/*
 * Builds the result page of a match: Over makes the view, fills its fields while laying out the
 * page, and attaches it to a plain object above the page. Summary supplies the heading, scores and
 * earnings, Standing the rank and favour, and Stake the stake. Rise adds the scene for a new rank,
 * which starts hidden and runs on a timeline of shared moments in seconds; Coronation plays within
 * it on a clock of its own.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.PostMatch;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The first page after a match: how it went, and what it did to the player's standing and purse.</summary>
public static class PostMatchResult
{
    /// <summary>
    /// Shared by the standing and the stake, which lie side by side in one row and so keep the same
    /// height.
    /// </summary>
    const float PanelHeight = 252;

    /// <summary>Covers the page of the card that gained experience, until the player turns to that.</summary>
    public static PostMatchScreenViewModel Over(CardUpgradeNotificationScreenViewModel nextPage)
    {
        // Made before the page, because the parts of the page are stored in it as they are built.
        var view = new PostMatchScreenViewModel
        {
            nextPage = nextPage,
            nextPageAudio = Sounds.CardXp,
            safeRankLocString = Strings.HudRankSafe,
        };
        // The continue button is docked over the column rather than placed in it, and the gap of
        // one button's height at the column's foot keeps the panels clear of it. The fullscreen
        // layer lifts the whole page over the card's page, which lies on the screen layer.
        var page = Layer(
                Layers.Fullscreen,
                Backdrop(),
                Waterfront(view.place = CardTemplates.Art.Build()),
                view.dusk = Shape(null, Palette.Deep.WithAlpha(0.5f)).Hidden().SceneObject,
                view.content = Box(
                        PageColumn(
                            Spacer(),
                            view.summary = Summary.Build(),
                            Row(
                                    view.rankContainer = (view.rankAndFavour = Standing.Build()).SceneObject,
                                    view.stakeContainer = Stake(view.stakeNumberChange = Title().Counter())
                                )
                                .Spaced(Space.Medium)
                                .Align(Anchor.Centre),
                            Spacer(0.4f),
                            Gap(Sizes.Button)
                        ),
                        Portrait(
                            view.continueButton = PrimaryButton(Strings.ProgressContinue)
                                .Dock(Anchor.Bottom, Sizes.Button, inset: Space.Margin, margin: Space.Margin)
                        )
                    )
                    .Fades(),
                view.rankRise = Rise()
            )
            .OnLayer(Layers.Fullscreen, order: 1);
        view.page = page.SceneObject;
        // The view goes on a parent of the page, not on the page, so the page can be switched off
        // through view.page while the object that carries the view stays on.
        return new SceneObject(nameof(PostMatchResult)).WithChildren(page).As(view);
    }

    static Template<MatchSummaryViewModel> Summary =>
        new(view =>
        {
            // The key pairs the reason with whether the player won, so the same event reads
            // differently from either side: (Surrender, true) says the opponent conceded,
            // (Surrender, false) that the player retreated.
            view.reasons = new()
            {
                [(WinReason.Strength, true)] = Strings.ResultTalkOfVictory,
                [(WinReason.Strength, false)] = Strings.ResultTalkOfDefeat,
                [(WinReason.Surrender, true)] = Strings.HudOpponentConceded,
                [(WinReason.Surrender, false)] = Strings.ResultRetreated,
                [(WinReason.Idle, true)] = Strings.HudOpponentFailedToJoin,
                [(WinReason.Terminated, true)] = Strings.ResultRivalLeft,
                [(WinReason.Terminated, false)] = Strings.ResultLeft,
            };
            view.scoreLocString = Strings.ResultScore;
            (view.countingAudio, view.lesserCountingAudio) = (Sounds.EarningsCount, Sounds.LesserEarningsCount);
            (view.countedAudio, view.lesserCountedAudio) = (Sounds.EarningsCounted, Sounds.LesserEarningsCounted);
            // Both headings lie in the same box and start hidden, gold for winnersHeading and
            // silver for heading. Each adds its label to view.headingTexts, so that list has to
            // exist before this line.
            return Column(
                    Column(
                            Box(
                                    view.winnersHeading = Heading(Metal.Gold, view.headingTexts),
                                    view.heading = Heading(Metal.Silver, view.headingTexts)
                                )
                                .Height(216),
                            Row(
                                    Side(
                                        Strings.HudRival,
                                        Palette.Opponent,
                                        view.rivalScore = Score(),
                                        view.rivalCrown = Picture(ThroneHall.Crown).SceneObject
                                    ),
                                    Side(Strings.HudYou, Palette.Player, view.score = Score(), view.crown = Splendour())
                                )
                                .Spaced(Space.Medium)
                                .Align(Anchor.Bottom)
                                .Pad(0, Space.Medium, 0, Space.Small)
                                .On(Shapes.Drape, Palette.Deep.WithAlpha(0.7f))
                        )
                        .Spaced(0),
                    Stack(view.talk = Figure().Outlined().Localised()).On(Shapes.Band, Palette.Deep.WithAlpha(0.8f)),
                    Gap(2 * Space.Large),
                    view.unpaid = Remark(Strings.ResultUnpaid).Hidden().SceneObject,
                    Row(
                        view.coinsContainer = Earning(
                            Emblems.Coin,
                            Strings.ResultCoins,
                            view.coins = EarningsCounter()
                        ),
                        view.seasonExperienceContainer = Earning(
                            Emblems.SeasonExperience,
                            Strings.ResultSeasonExperience,
                            view.seasonExperience = EarningsCounter()
                        )
                    ),
                    view.pastSeason = Remark(Strings.ResultPastSeason).Hidden().SceneObject
                )
                .Spaced(Space.Medium);
        });

    static Template<RankAndFavourViewModel> Standing =>
        new(view =>
        {
            // The badge's view is also given the label for the rank's name, though that label
            // stands in the column beside the badge. The assignment to rankNameText is what ties
            // the two together.
            var badge = view.rankedIcon = Widgets.RankBadge.Build().Size(192);
            badge.rankObtainedLocString = Strings.RankReached;
            view.lossAudio = Sounds.FavourFalls;
            return Row(
                    badge,
                    Column(
                            badge.rankNameText = Title().AlignText(TextAlignment.Left).Tint(Palette.BrassLight),
                            view.currentFavour = Widgets.FavourBar.Build(),
                            view.explanation = Caption(Strings.HudFavour).Localised()
                        )
                        .Spaced(Space.Tiny)
                        .Align(Anchor.Left)
                        .Grow()
                )
                .Pad(Space.Medium, 0, Space.Large, 0)
                .On(Surfaces.Panel)
                .Height(PanelHeight)
                .Grow();
        });

    /// <summary>
    /// The lit hall, in which the badge of the old rank turns into the new one's before the seat. If the name on it is new, too,
    /// a second burst greets it, and whoever comes to the last of the names is crowned. It lasts until a click.
    /// </summary>
    static RankRiseViewModel Rise()
    {
        // The moments are in seconds from the start: begins 0.1, born 0.1 + 0.9 = 1.0, named 1.7,
        // told 3.1 and ends 3.2. Each builds on the one before, so a longer grows moves all that
        // follows, the coronation included.
        const float begins = 0.1f;
        const float grows = 0.9f;
        const float born = begins + grows;
        const float named = born + 0.7f;
        const float told = named + 1.4f;
        const float ends = told + 0.1f;
        const float size = 600;
        var view = new RankRiseViewModel();
        // Both crests have one size and one centre, so that the swap between them looks like a
        // single badge turning over.
        var badge = view.newRank = Widgets.RankCrest.Build().Size(size).At(Anchor.Centre);
        var outgrown = view.oldRank = Widgets.RankCrest.Build().Size(size).At(Anchor.Centre);
        var (rays, seed) = (Sunburst(Palette.Lamp, 1500), Glow(Colour.White, 2 * size));
        var ring = Shape(Shapes.ThickRing, Palette.BrassLight).Size(size).At(Anchor.Centre).Opacity(0);
        var sparks = Flourishes.Sparks(Palette.Lamp.Lighter(0.4f), count: 64).Hidden();
        var news = CutFrom(Metal.Gold, Strings.RankNew, 150).Outlined();
        var (flash, shower) = (
            Sunburst(Colour.White, 1500).Opacity(0),
            Flourishes.Sparks(Palette.BrassLight, count: 64)
        );
        // The sound hangs on an object instead of a Cue.Sound because it belongs to newName. An
        // object under a hidden parent is not enabled, so if newName is hidden, the cue at named
        // stays silent.
        var heard = Box().With(new AudioEventOnEnable { audioEvent = Sounds.RankNamed }).Hidden();
        view.newName = Box(flash, shower.Hidden(), heard).At(Anchor.Centre);
        view.nextName = Figure(size: TypeSize.Title)
            .Tint(Palette.BrassLight)
            .Outlined()
            .Width(Sizes.ContentWidth)
            .Localised();
        view.nextNameLocString = Strings.RankNameAhead;
        // Placed beside rank in the picture, not in it, so the words stay put when Prepare moves
        // the badge.
        var words = Column(news, view.nextName)
            .Spaced(0)
            .Align(Anchor.Centre)
            .At(Anchor.Centre, y: HallView.WordHeight - 24);
        var coronation = view.coronation = Coronation(view.crownedPortrait = Picture().Downloaded(), born, named)
            .At(Anchor.Centre, y: size * 0.82f)
            .Hidden();
        var rank = Box(rays, sparks, ring, coronation, outgrown, seed, view.newName, badge)
            .Size(size)
            .At(Anchor.Centre);
        var hall = new HallView().Scene;
        var floor = AcrossWindow(Shape(Shapes.FadeUp, Palette.Deep).Dock(Anchor.Bottom, 900));
        // Range(-2, 5) gives -2, -1, 0, 1 and 2, so five pictures stand side by side, two screen
        // widths to either side of the middle one. The fade is appended last to lie over their
        // feet.
        var court = AcrossWindow(
            Enumerable
                .Range(-2, 5)
                .Select(side =>
                    Picture(ThroneHall.Court)
                        .Size(Sizes.ScreenWidth, ThroneHall.CourtHeight)
                        .At(Anchor.Bottom, x: side * Sizes.ScreenWidth)
                )
                .Append<ISceneNode>(Shape(Shapes.FadeUp, Palette.Deep.WithAlpha(0.9f)).Dock(Anchor.Bottom, 240))
        );
        var picture = Box(Scrim().Tint(Palette.Deep), hall, floor, rank, court, words);
        // An invisible button over the stage. It appears only at named + 0.4, or 2.1 seconds, so
        // an early click cannot skip the new name; the hint follows at 3.1.
        var goOn = Scrim().Tint(Colour.Clear).Named("Continue").As(new Button()).Hidden();
        var hint = Portrait(CutScenes.ContinueHint()).Ghost().Hidden();
        var stage = Box(picture.Ghost(), goOn, hint)
            .With(new PlayAudioOnEnable { onDisableAudio = Sounds.NothingNears })
            .Fades()
            .Hidden();
        // The stage is switched off, not destroyed, and the handler does not wait for that to
        // finish. Disabling it is also what plays NothingNears.
        goOn.Clicked.Subscribe(_ => stage.DoTweenSetActive(false).Forget());
        // The crests trade places while nearly edge-on. The old one turns to -85 degrees between
        // 0.8 and 1.0 and vanishes at 1.0; the new one starts from 85 degrees at 0.9, swells to
        // 1.15 by 1.1 and faces forward at full size by 1.6. The seed's glow peaks at 1.0, over
        // the change. These moments depend on each other: shift one alone and both crests, or
        // neither, would show.
        view.director = stage.As(
            new TimelinePlayer([
                Cue.Call(0, Prepare),
                Animate.Alpha.Of(picture).From(0).HoldUntil(begins).To(1, Pace.Normal),
                Animate.Scale.Of(hall).From(1).HoldUntil(begins).To(1.5f, grows, Ease.InOutCubic),
                Animate.Alpha.Of(rays).From(0).HoldUntil(begins).To(0.25f, grows).To(0.8f, 0.1f),
                Animate.Alpha.Of(seed).From(0).HoldUntil(begins).To(1, grows, Ease.InCubic).To(0, 0.5f),
                Animate.Scale.Of(seed).From(0.2f).HoldUntil(begins).To(1, grows, Ease.InCubic).To(1.6f, 0.5f),
                Animate.Alpha.Of(outgrown).From(1).SetAt(born, 0),
                Animate.Scale.Of(outgrown).From(0.7f).HoldUntil(begins).To(0.85f, grows, Ease.InCubic),
                Animate
                    .Angles.Of(outgrown)
                    .From(Vector3.Zero)
                    .HoldUntil(born - 0.2f)
                    .To(new(0, -85, 0), 0.2f, Ease.InQuad),
                Animate.Scale.Of(badge).From(0).HoldUntil(born - 0.1f).To(1.15f, 0.2f).To(1, 0.5f, Ease.InOutSine),
                Animate
                    .Angles.Of(badge)
                    .From(new(0, 85, 0))
                    .HoldUntil(born - 0.1f)
                    .To(Vector3.Zero, 0.7f, Ease.OutBack),
                Animate.Alpha.Of(ring).From(0).SetAt(born, 1).To(0, 0.4f),
                Animate.Scale.Of(ring).From(0.8f).HoldUntil(born).To(2.2f, 0.4f, Ease.OutCubic),
                Animate.Y.Of(court).From(-ThroneHall.CourtHeight).HoldUntil(born).To(0, 0.6f, Ease.OutBack),
                Animate.Alpha.Of(words).From(0).HoldUntil(born + 0.3f).To(1, Pace.Normal),
                Animate.Alpha.Of(flash).From(0).HoldUntil(named).To(0.6f, 0.1f).To(0, 0.6f),
                Cue.Show(shower, named, named + 1.4),
                Cue.Show(heard, named, ends),
                Cue.Show(sparks, born, born + 1.4),
                Cue.Show(goOn, named + 0.4, ends),
                Cue.Show(hint, told, ends),
                Cue.Sound(begins, Sounds.RankNears),
                Cue.Sound(born, Sounds.RankReached),
                Cue.Sound(born + 0.3f, Sounds.Applause),
            ])
            {
                // Holding the last frame keeps the hall, the button and the hint in place after
                // 3.2 seconds.
                WrapMode = WrapMode.Hold,
            }
        );
        return stage.As(view);

        // Runs as the timeline's first cue, so whether the coronation is shown must be settled
        // before the director plays. ActiveSelf reads the coronation's own switch, whatever the
        // state of its parents.
        void Prepare()
        {
            ThroneHall.Prepare(ThroneHall.Court).Forget();

            // A coronation needs room for the portrait and its crown above the badge.
            rank.RectTransform.AnchoredPosition = new(0, coronation.ActiveSelf ? -140 : HallView.HonourHeight);
        }
    }

    /// <summary>Whoever comes to the last of the names takes the seat. The crown lands as that name is greeted.</summary>
    static SceneObject Coronation(DownloadedSprite portrait, float begins, float named)
    {
        // The crown is centred 262 above the portrait's middle. Half its height is 128.5, so its
        // lower edge rests at 133.5 and overlaps the portrait, whose top is at 180.
        const float height = 262;
        var crown = Picture(ThroneHall.Crown).Size(300, 257).At(Anchor.Centre);
        // These tweens count from the moment the coronation is enabled, not from the director's
        // start, so the two keep time only if both start together. The crown then falls for named
        // - begins, 0.7 seconds, and lands at 1.7.
        return Box(Glow(Palette.Lamp, 900), Widgets.Avatar(portrait).Size(360).At(Anchor.Centre), crown)
            .Size(0)
            .With(
                TweenPlayer.OnEnable(
                    Animate.Alpha.From(0).HoldUntil(begins).To(1, Pace.Normal),
                    Animate.Y.Of(crown).From(700).HoldUntil(begins).To(height, named - begins, Ease.InCubic)
                )
            );
    }

    /// <summary>
    /// The wording is left at its default and the label handed out through texts, so the view can
    /// later give both ribbons their words.
    /// </summary>
    static SceneObject Heading(Metal metal, List<LocaliseText> texts) =>
        MatchHud.Ribbon(metal.Glow, CutFrom(metal, default, 130).Also(label => texts.Add(label.Localised()))).Hidden();

    static Label Remark(LocalisedString text) => Caption(text).Centred().Tint(Palette.Text).Outlined();

    static Label Score() => Figure(size: 240).Outlined();

    /// <summary>Only the player's own win is celebrated.</summary>
    static SceneObject Splendour() => Box(Sunburst(Palette.Lamp.WithAlpha(0.4f), 700), Picture(ThroneHall.Crown));

    /// <summary>A player's score, with room for the crown above it.</summary>
    static SceneObject Side(LocalisedString whose, Colour colour, Label score, SceneObject crown) =>
        Column(Box(crown).Size(180, 150), score.Tint(colour.Lighter(0.15f)), Figure(whose).Outlined())
            .Spaced(0)
            .Align(Anchor.Centre)
            .Width(330);

    /// <summary>
    /// It is counted out in a second. One by one, that would take too many frames. The limit
    /// is shared out by ones all the same, so it grows with the interval.
    /// </summary>
    static NumberChangeViewModel EarningsCounter()
    {
        // For 300 coins, a limit of 3 seconds shared by 300 ones makes 0.01 a step, and 100 steps
        // of 3 take 1 second. Raising only one of the two fields would change that total.
        const int interval = 3;
        return Title().Counter().Also(self => (self.numberInterval, self.maxAnimTime) = (interval, interval));
    }

    /// <summary>
    /// A base width of zero with Grow makes the panels share the row evenly, however long their
    /// names or amounts are.
    /// </summary>
    static SceneObject Earning(Sprite emblem, LocalisedString name, NumberChangeViewModel amount) =>
        Row(Icon(emblem, 84), Column(amount, Caption(name).Centred()).Spaced(0).Grow())
            .Pad(Space.Large, Space.Small, Space.Medium, Space.Small)
            .On(Surfaces.Panel)
            .Width(0)
            .Grow();

    static SceneObject Stake(NumberChangeViewModel amount) =>
        Panel(Icon(Emblems.Stake, 96), amount, Caption(Strings.HudStake).Centred())
            .Spaced(0)
            .Align(Anchor.Centre)
            .Size(240, PanelHeight);
}
