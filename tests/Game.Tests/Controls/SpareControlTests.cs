/*
 * Checks a season popup, a rank badge and a drawer of daily tasks against an engine with the
 * game's services. Each test opens its own engine, builds the control, feeds it through a model or
 * a stubbed stream, lets time pass, and then looks at what can be clicked, shown or read.
 */
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

/// <summary>Controls that need the game's services, and that none of its screens shows.</summary>
public sealed class SpareControlTests
{
    [Fact]
    public void ASeasonsPopupSellsThePassOnlyWhileItRunsAndLeadsOnOnlyOnceItHasEnded()
    {
        using var game = Studio.OpenWithServices();
        var popup = game.Add(SpareWidgets.SeasonInfo.Build());
        (string Name, int FirstDay, bool EndOfSeason, Button? Offered)[] cases =
        [
            ("coming", 2, false, null),
            ("running", -2, false, popup.purchaseButton),
            ("ending", -2, true, null),
            ("ended", -40, true, popup.interactButton),
        ];

        // A season lasts 30 days from its start, so one begun 40 days ago ended 10 days ago. Two
        // days in, the endOfSeason flag alone takes the purchase button away, and the interact
        // button isn't offered yet.
        foreach (var (name, firstDay, endOfSeason, offered) in cases)
        {
            var start = Time.UtcNow.AddDays(firstDay);
            List<Button?> pressed = [];
            popup.Model = new("SEASON_1", start, start.AddDays(30), new() { Id = "GEMS", Amount = 900 }, endOfSeason)
            {
                OnPurchasePressed = () => pressed.Add(popup.purchaseButton),
                OnInteractPressed = () => pressed.Add(popup.interactButton),
            };
            game.Advance(0.6);
            game.Screenshot($"season-info/{name}");
            // Clicks whatever can be clicked, so an unwanted button is caught too: SingleOrDefault
            // gives null for no press and throws for two.
            foreach (
                var button in new[] { popup.purchaseButton, popup.interactButton }.Where(button =>
                    game.CanClick(button)
                )
            )
                game.Click(button);

            Assert.Equal(offered, pressed.SingleOrDefault());
        }

        popup.Model = null;
        Assert.False(game.CanClick(popup.closeButton));
    }

    [Fact]
    public void ABadgeFollowsThePlayersRankOnlyWhileItIsEnabled()
    {
        using var game = Studio.OpenWithServices();
        var rank = new BehaviorSubject<RankInfo?>(null);
        var ranked = Stub.Of<IRankedService>();
        Stub.For(ranked).Answer(nameof(ranked.RankInfo), _ => rank);
        var badge = Widgets.RankBadge.Build();
        game.Add(Layer(Layers.Screen, badge.At(Anchor.Centre)));
        // It starts disabled so that it doesn't need the service before Inject has supplied it.
        var follower = badge.As(new ShowPlayersRank { rankedIconViewModel = badge, Enabled = false });
        using var services = Container.Build(bindings => bindings.Instance(ranked), game.Services);
        services.Inject(follower);

        follower.Enabled = true;
        rank.OnNext(new() { Rank = 17 });
        game.UntilShown("17", seconds: 1);

        follower.Enabled = false;
        // No observers left means the subscription was dropped, not that its values are merely
        // ignored.
        Assert.False(rank.HasObservers);
    }

    [Fact]
    public void TheTasksDrawerHandsItsTasksOnAndACopyOfItsModelKeepsOnlyThose()
    {
        using var game = Studio.OpenWithServices();
        var tasks = new DailyTasksScreenViewModel();
        var drawer = game.Add(Part(new DailyTasksDrawerViewModel { dailyTasks = tasks }, Part(tasks)));
        var model = new DailyTasksDrawerModel { Show = true, DailyTasksScreenModel = new() };

        game.Run(drawer.TransitionToModel(model));
        var copy = drawer.CopyModel(model);

        Assert.Same(model.DailyTasksScreenModel, tasks.Model);
        // Show is null in the copy, which leaves a drawer as it stands, so applying the copy
        // doesn't ask it to open.
        Assert.Equal((tasks.Model, null), (copy.DailyTasksScreenModel, copy.Show));
    }
}
