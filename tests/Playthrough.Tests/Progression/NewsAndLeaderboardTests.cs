/*
 * Plays through the news screen and the leaderboard, each test in a game of its own that starts at
 * the hub. The news tests check the badge, the single payment of the gift, and which pictures and
 * links an article may use. For the latter, articles held by the news service are altered before
 * the screen is opened.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class NewsAndLeaderboardTests
{
    [Fact]
    public void TheNewsIsMarkedAsSeenAndItsGiftPaysOnce()
    {
        using var game = TestGame.AtHub();
        Assert.NotEqual(0, Badge());
        game.Click("News");
        game.UntilRoute(Routes.News);
        game.Until(() => game.View<NewsItemViewModel>().image!.IsActiveAndEnabled);
        game.Advance(0.5);
        game.Screenshot("map/news");
        // Opening the screen is enough to clear the badge; the gift is still unclaimed at this
        // point.
        Assert.Equal(0, Badge());

        var coins = game.Profile.Wallet["COINS"];
        // The second click must not pay again: the wallet may grow by 100, not 200.
        game.DoubleClick("Claim your gift");
        game.Until(() => !game.Shows("Claim your gift"));
        Assert.True(game.Shows("The Season of Masks"));
        Assert.All(
            game.View<NewsItemContainerViewModel>().ActiveViewModels,
            article => Assert.True(article.image!.IsActiveAndEnabled)
        );
        game.Advance(1);
        game.Screenshot("map/news-claimed");
        Assert.Equal(coins + 100, game.Profile.Wallet["COINS"]);

        int Badge() => game.Get<ICallToActionService>().SubscribeToCta("news").Current();
    }

    [Fact]
    public void AnArticleFetchesAndOpensNothingButTheWeb()
    {
        using var game = TestGame.AtHub();
        using var folder = new TempFolder();
        var file = Path.Combine(folder.Path, "picture.png");
        Texture.White.SavePng(file);
        // The list is new but its articles are the service's own objects, so the changes show on
        // the screen. The second article points to a file that really exists, so a missing file
        // cannot explain a refusal. The third has a web address without a picture.
        var news = game.Get<INewsService>().NewsConfig.Current()!.News.Values.ToList();
        (news[1].ImageUrl, news[1].Link) = (new Uri(file).AbsoluteUri, new Uri(file).AbsoluteUri);
        (news[2].ImageUrl, news[2].Link) = (news[0].ImageUrl + ".missing", "https://velk.example/PlayedID");

        game.Open(Routes.News);
        var articles = game.View<NewsItemContainerViewModel>().ActiveViewModels;
        game.Click(articles[1]);
        game.Click(articles[2]);

        Assert.Equal([true, false, false], articles.Take(3).Select(article => article.image!.IsActiveAndEnabled));
        // One address for two clicked articles: the file link opens nothing, and PlayedID in the
        // web link is replaced by the player's id.
        Assert.Equal([$"https://velk.example/{game.PlayerId}"], game.Platform.OpenedUrls);
        // Nine pixels wide against a longest side of eight, so no texture is made.
        Assert.Null(Texture.FromBytes(Texture.Paint(9, 1, _ => { }).EncodePng(), longestSide: 8));
        // This address has just supplied a picture, so it is the limit of 100 that makes the
        // request fail.
        Assert.Throws<HttpRequestException>(() =>
            game.Run(WebRequests.GetBytes(new(news[0].ImageUrl!), limit: 100, default))
        );

        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void TheLeaderboardOpensFromALocationAndPinsThePlayer()
    {
        using var game = TestGame.AtHub();
        game.OpenLocationDrawer("The Exchange");
        game.Click("Leaderboard");
        game.UntilRoute(Routes.Leaderboard);
        game.UntilShown("1st");
        game.Advance(1);
        game.Screenshot("map/leaderboard");

        var screen = game.View<LeaderboardScreenViewModel>();
        // Single also demands that the player stands in the list exactly once.
        Assert.Equal(screen.Model!.Entries.Single(entry => entry.IsPlayer), screen.playerEntry!.Model);

        game.Click(screen.closeButton!);
        game.UntilRoute(Routes.Frontend);
    }
}
