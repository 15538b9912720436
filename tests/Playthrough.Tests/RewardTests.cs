/*
 * Plays through the screens that show rewards, and through the profile where avatars and titles
 * are put on and taken off. Granted pays bundles to a player in the city and hands over the game
 * once the reveal has opened; two tests go on from there. The others start in the city and open
 * their screen themselves.
 */
using QuillmoorGames.Velk.Game.Bundles;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class RewardTests
{
    /// <summary>
    /// Clicked when a reveal offers no Continue.
    /// </summary>
    static readonly Vector2 Middle = new(270, 400);

    [Fact]
    public void EveryKindOfRewardIsRevealedInTurnAndTheCommandEnds()
    {
        using var game = Granted("card_pack", "coins_100", "avatar_apothecary", "card_xp_20");
        for (var step = 0; game.Route == Routes.GachaRewards; step++)
        {
            // The loop ends when the game leaves the reveal. This bound makes a reveal that never
            // ends fail on its seventeenth pass instead of running on.
            Assert.InRange(step, 0, 15);
            game.Advance(3);
            game.Screenshot($"rewards/step-{step}");
            game.Click(game.CanClick("Continue") ? "Continue" : Middle);
            game.Advance(0.5);
        }

        game.UntilRoute(Routes.Frontend);
        // Being back in the city is not enough: a command left in the queue would mean that the
        // reveal had not ended properly.
        game.Until(() => game.Get<IUiCommandService>().UICommandQueue.Count == 0);
    }

    [Fact]
    public void ARevealCanBeSkipped()
    {
        using var game = Granted("card_pack", "coins_100");
        game.Click("Skip");
        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void TheSummaryNamesEachReward()
    {
        using var game = TestGame.AtHub();
        List<SingleRewardData> rewards = [new("COINS", 50, RewardType.Currency), new("GEMS", 5, RewardType.Currency)];
        game.Open(Routes.BundleRewards, new() { [Consts.NavigationParams.BundleRewards] = rewards });
        game.Screenshot("rewards/summary");
        Assert.All(
            rewards,
            reward =>
                Assert.Contains(
                    reward.Description,
                    game.View<BundleRewardsScreenViewModel>().rewardsSummaryLocText!.TextComponent!.Text
                )
        );
        Assert.False(game.Shows("View card"));
        game.Click("Continue");
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void AnAvatarIsWornAndATitleTakenOff()
    {
        using var game = TestGame.AtHub();
        // Notify is off, and the test goes straight on to the profile. Granted leaves the options
        // at their defaults and waits for the reveal.
        game.ChangePlayer(player => player.PayClaim(["avatar_apothecary", "title_bell_ringer"], new(Notify: false)));
        game.Click(game.Find("Profile"));
        game.UntilRoute(Routes.Customisation);

        var screen = game.View<CustomisationScreenViewModel>();
        // A tile that is already worn would prove nothing, so one that is not equipped is chosen.
        var avatar = screen.GetComponentsInChildren<CustomisationItemViewModel>().Last(tile => !tile.Model!.Equipped);
        var id = avatar.Model!.Id;
        game.Click(avatar);
        game.Until(() => screen.Model!.NameplateModel!.ProfileImageId == id);
        game.Advance(1);
        game.Screenshot("rewards/avatars");

        game.Click("Card backs");
        game.Advance(1);
        game.Screenshot("rewards/card-backs");
        game.Click("Titles");
        game.Advance(1);
        game.Screenshot("rewards/titles");
        game.Click(screen.GetComponentsInChildren<CustomisationTitleViewModel>().Single(row => row.Model!.Equipped));
        // A title taken off may leave an empty entry or none at all; both count.
        game.Until(() => string.IsNullOrEmpty(game.Profile.Equipped.GetValueOrDefault("title")));
        game.Click(screen.closeButton);
        game.UntilRoute(Routes.Frontend);
    }

    /// <summary>
    /// The caller owns the game that is returned, and has to dispose of it.
    /// </summary>
    static TestGame Granted(params string[] bundleIds)
    {
        var game = TestGame.AtHub();
        game.ChangePlayer(player => player.PayClaim(bundleIds, new()));
        game.UntilRoute(Routes.GachaRewards);
        return game;
    }
}
