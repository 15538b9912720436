using QuillmoorGames.Velk.Game.Match.PostMatch;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The first page after a match: how it went, and what it did to the player's standing and purse.</summary>
public static class PostMatchResult
{
    const float PanelHeight = 252;

    /// <summary>Covers the page of the card that gained experience, until the player turns to that.</summary>
    public static PostMatchScreenViewModel Over(CardUpgradeNotificationScreenViewModel nextPage)
    {
        var view = new PostMatchScreenViewModel { nextPage = nextPage, safeRankLocString = Strings.HudRankSafe };
        var page = Layer(
                Layers.Fullscreen,
                Backdrop(),
                PageColumn(
                    Spacer(0.5f),
                    view.summary = Summary.Build(),
                    Row(
                            view.rankContainer = (view.rankAndFavour = Standing.Build()).SceneObject,
                            view.stakeContainer = Stake(view.stakeNumberChange = Title().Counter())
                        )
                        .Spaced(Space.Medium)
                        .Align(Anchor.Centre),
                    Spacer(),
                    view.continueButton = PrimaryButton(Strings.ProgressContinue)
                )
            )
            .OnLayer(Layers.Fullscreen, order: 1);
        view.page = page.SceneObject;
        return new SceneObject(nameof(PostMatchResult)).WithChildren(page).As(view);
    }

    static Template<MatchSummaryViewModel> Summary =>
        new(view =>
        {
            view.reasons = new()
            {
                [(WinReason.Surrender, true)] = Strings.HudOpponentConceded,
                [(WinReason.Surrender, false)] = Strings.ResultRetreated,
                [(WinReason.Idle, true)] = Strings.HudOpponentFailedToJoin,
                [(WinReason.Idle, false)] = Strings.ResultMissed,
                [(WinReason.Terminated, true)] = Strings.ResultRivalLeft,
                [(WinReason.Terminated, false)] = Strings.ResultLeft,
            };
            view.countingAudio = Sounds.EarningsCount;
            return Column(
                    Box(
                            view.earnings = Verdict(Strings.ResultEarnings, Icons.Gift, Palette.Lamp),
                            view.victory = Verdict(Strings.HudVictory, Icons.Crown, Palette.Lamp),
                            view.defeat = Verdict(Strings.HudDefeat, Icons.Skull, Palette.Opponent),
                            view.draw = Verdict(Strings.HudDraw, Icons.Scales, Palette.Ash)
                        )
                        .Height(540),
                    view.reason = Figure().Tint(Palette.Muted.Lighter(0.4f)).Localised(),
                    Row(
                            Side(Strings.HudRival, Palette.Opponent, view.rivalScore = Display()),
                            Display().Tint(Palette.Muted).Also(label => label.Text = ":"),
                            Side(Strings.HudYou, Palette.Player, view.score = Display())
                        )
                        .Spaced(Space.Large)
                        .Align(Anchor.Centre),
                    Gap(Space.Medium),
                    view.unpaid = Caption(Strings.ResultUnpaid).Centred().Hidden().SceneObject,
                    Row(
                        view.coinsContainer = Earning(
                            Emblems.Coin,
                            Strings.ResultCoins,
                            view.coins = Title().Counter()
                        ),
                        view.seasonExperienceContainer = Earning(
                            Emblems.SeasonExperience,
                            Strings.ResultSeasonExperience,
                            view.seasonExperience = Title().Counter()
                        )
                    ),
                    view.pastSeason = Caption(Strings.ResultPastSeason).Centred().Hidden().SceneObject
                )
                .Spaced(Space.Medium);
        });

    static Template<RankAndFavourViewModel> Standing =>
        new(view =>
        {
            var badge = view.rankedIcon = Widgets.RankBadge.Build().Size(192);
            badge.rankObtainedLocString = Strings.RankReached;
            view.risenLocString = Strings.HudRisen;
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

    static SceneObject Verdict(LocalisedString word, Sprite sign, Colour colour) =>
        Box(
                Sunburst(colour.WithAlpha(0.3f), 900).At(Anchor.Centre, y: Space.Margin),
                Medallion(Icon(sign, 144).Tint(colour), 252, colour).At(Anchor.Centre, y: Space.Margin),
                Figure(word, 120).Tint(colour.Lighter(0.45f)).Outlined().At(Anchor.Bottom)
            )
            .Hidden();

    static SceneObject Side(LocalisedString whose, Colour colour, Label score) =>
        Column(Figure(whose, TypeSize.Body).Tint(Palette.Muted), score.Tint(colour))
            .Spaced(0)
            .Align(Anchor.Centre)
            .Width(240);

    static SceneObject Earning(Sprite emblem, LocalisedString name, NumberChangeViewModel amount) =>
        Row(Icon(emblem, 84), Column(amount, Caption(name).Centred()).Spaced(0).Grow())
            .Pad(Space.Large, Space.Small, Space.Medium, Space.Small)
            .On(Surfaces.Panel)
            .Width(0)
            .Grow();

    static SceneObject Stake(NumberChangeViewModel amount) =>
        Panel(Icon(Icons.Shield, 84).Tint(Palette.BrassLight), amount, Caption(Strings.HudStake).Centred())
            .Spaced(0)
            .Align(Anchor.Centre)
            .Size(240, PanelHeight);
}
