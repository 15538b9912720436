/*
 * Plays the daily and season tasks: a test changes the player's progress at the hub, opens the
 * tasks screen and claims, then compares the profile with what is shown. Finish completes a task
 * without claiming it, and Daily picks the daily event out of a profile. ChangePlayer sets up a
 * state that the game knows of, while changing the player through the server's backend leaves the
 * game with an outdated view, which the refused claim relies on.
 */
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class TaskTests
{
    [Fact]
    public void TheHubMentionsAFinishedTaskWhichPaysOnce()
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player => Finish(Daily(player.Profile).Challenges[0]));
        Look(game, "hub");
        game.Click(game.View<DailyTasksWidgetViewModel>().goButton);
        game.UntilRoute(Routes.DailyTasks);
        game.Click("Back");
        game.UntilRoute(Routes.Frontend);
        OpenTasks(game);
        Look(game, "finished");

        var coins = game.Profile.Wallet["COINS"];
        game.DoubleClick("Claim");
        game.Advance(4);
        Look(game, "claimed");
        Assert.Equal(Routes.DailyTasks, game.Route);
        // One claim pays 50 coins and 10 points. If the second press of the double click had
        // counted as well, these would be 100 and 20.
        Assert.Equal((coins + 50, 10), (game.Profile.Wallet["COINS"], Daily(game.Profile).Points));
        Assert.True(game.Shows(Prices.Group(coins + 50)));
        Assert.False(game.CanClick("Claim"));
    }

    [Fact]
    public void AClaimedTaskKeepsItsPlaceWhileTheNextIsClaimed()
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player => Daily(player.Profile).Challenges.Take(2).ToList().ForEach(Finish));
        OpenTasks(game);
        game.Advance(1);
        var finished = Application
            .Current.Scenes.FindAll<ChallengeStatusViewModel>()
            .Where(row => row.Model is { Claimable: true })
            .ToList();
        // Hovering is done only to learn where the second finished row stands before the first is
        // claimed.
        game.Hover(finished[1].buttonVisual);
        var next = game.PointerPosition;

        game.Click(finished[0].buttonVisual);
        game.Advance(1);
        // Presses the remembered point and not the row, so the claim succeeds only if the list has
        // not moved up or been sorted anew in the meantime.
        game.Click(next);
        game.Until(() => Daily(game.Profile).Challenges.Count(task => task.Claimed) == 2);
        Look(game, "two-claimed");
    }

    [Fact]
    public void AMilestonePaysOnce()
    {
        using var game = TestGame.AtHub();
        // Sets the points to exactly the first milestone's amount, the least that makes it
        // claimable.
        game.ChangePlayer(player => Daily(player.Profile).Points = Catalogue.ChallengeEvents[0].Milestones[0].Amount);
        OpenTasks(game);
        Look(game, "milestone");

        game.DoubleClick(game.View<DailyTasksMilestoneRewardViewModel>());
        game.Advance(4);
        game.SitThroughRewards();
        Look(game, "milestone-claimed");
        Assert.Equal(Routes.DailyTasks, game.Route);
        // Exactly one milestone may be marked as claimed, after two presses on it.
        Assert.Single(Daily(game.Profile).RewardsClaimed, claimed => claimed);
        Assert.False(game.Shows("Claim rewards"));
    }

    [Fact]
    public void ARewardsOwnScreenLeadsBackToItsTab()
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player =>
        {
            player.Profile.ChallengeEvents["season_tasks"].Points = 1000;
            // The last entry of the level table leaves no experience to gain, so a task's main
            // reward picture has to be hidden.
            player.Profile.Season.Xp = Catalogue.Season.LevelXp[^1];
        });
        OpenTasks(game);
        game.Click("Season");
        Look(game, "season");
        var tile = game.View<ChallengeStatusViewModel>().rewardVisual!.mainRewardVisual!;
        Assert.False(tile.SceneObject.ActiveInHierarchy, "There is no season experience left to gain.");
        game.Click("Claim rewards");
        game.UntilRoute(Routes.GachaRewards);
        game.SitThroughRewards();
        game.UntilRoute(Routes.DailyTasks);
        Look(game, "back-on-season");
        // The reveal is a screen of its own, and coming back from it must select the season tab
        // again, not the one the screen first opens with.
        Assert.Contains(
            "SEASON",
            game.View<DailyTasksScreenViewModel>().Model!.TabButtonModels.Single(tab => tab.Selected).Text
        );
    }

    [Theory]
    [InlineData(1600, 900)]
    [InlineData(1024, 768)]
    public void AWideWindowShowsAllOfTheSeasonsTasksAtOnce(int width, int height)
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player => player.Profile.ChallengeEvents["season_tasks"].Points = 20);
        OpenTasks(game);
        game.Click("Season");
        game.Platform.Size = new(width, height);
        Look(game, $"season-{width}");

        var list = game.View<ChallengeStatusContainerViewModel>();
        var view = list.GetComponentInParent<ScrollView>()!.Viewport;
        Assert.Equal(6, list.ActiveViewModels.Count);
        // A row counts as visible if its lower edge is not below the viewport's. Six rows that
        // merely exist further down the list would fail.
        Assert.All(
            list.ActiveViewModels,
            task => Assert.True(task.RectTransform.BoundsIn(view).Min.Y >= view.Rect.Min.Y)
        );

        // A milestone takes the pointer as far as its picture reaches.
        var milestones = game.View<DailyTasksMilestoneRewardContainerViewModel>().ActiveViewModels;
        var picture = milestones[^1].rewardVisual!.RectTransform.ScreenRect();
        // One unit inside the right edge at half height, so the press tests the outermost part of
        // the picture and not its middle.
        game.Click(new Vector2(picture.Max.X - 1, picture.Centre.Y));
        game.Advance(1);
        game.Click("Close");
        game.Platform.Size = new(540, 960);
        game.Advance(1);
        game.Click("Claim rewards");
        game.Until(() => game.Profile.ChallengeEvents["season_tasks"].RewardsClaimed[0]);
    }

    [Fact]
    public void ARefusedClaimSaysSoAndLeavesTheScreenUsable()
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player => Daily(player.Profile).Challenges.ForEach(Finish));
        OpenTasks(game);
        // Takes the progress back on the server alone. The screen still offers the claim, and so
        // the press reaches a server that refuses it.
        game.Server.Backend.Players.Change(game.PlayerId, player => Daily(player.Profile).Challenges[0].Current = 0);

        game.ExpectError("The challenge is not complete.");
        game.Click(game.View<ChallengeStatusViewModel>().claimButtons[0]);
        game.UntilShown("Reward not claimed");
        Look(game, "refused");
        game.Click("OK");
        game.Advance(1);
        // The other daily tasks are still complete, so a claim after the refusal must go through.
        game.Click("Claim");
        game.Until(() => Daily(game.Profile).Challenges.Exists(task => task.Claimed));
    }

    [Theory]
    [InlineData("task_shop", Routes.Shop)]
    [InlineData("task_upgrade", Routes.CardCollection)]
    [InlineData("task_win", Routes.Frontend)]
    public void GoLeadsToWhereTheTaskIsDone(string task, string route)
    {
        using var game = TestGame.AtHub();
        // Puts the wanted task in the first place, whatever the day's tasks are. It is new and
        // unfinished, so its button leads to a screen and claims nothing.
        game.ChangePlayer(player => Daily(player.Profile).Challenges[0] = new("task", task));
        OpenTasks(game);
        game.Click(
            Application
                .Current.Scenes.FindAll<ChallengeStatusViewModel>()
                .First(row => row.Model?.ChallengeDataId == task)
                .buttonVisual
        );
        game.UntilRoute(route);
    }

    static ChallengeEventState Daily(Profile profile) => profile.ChallengeEvents["daily_tasks"];

    /// <summary>
    /// Progress equal to the target makes a task claimable. Whether it has been claimed is left as
    /// it was.
    /// </summary>
    static void Finish(ChallengeState task) => task.Current = task.Definition.Target;

    static void OpenTasks(TestGame game)
    {
        game.Click("Tasks");
        game.UntilRoute(Routes.DailyTasks);
    }

    static void Look(TestGame game, string picture)
    {
        game.Advance(1);
        game.Screenshot($"tasks/{picture}");
    }
}
