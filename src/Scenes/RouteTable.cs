/*
 * Builds the mapping from navigation paths to scene names as one ordered list of patterns, with
 * Frontend given as the scene to fall back on. The two rows that begin with a wildcard stand
 * first, so they are tried before the rows for particular screens. Several routes may share a
 * scene: PrivateGame opens Frontend, and the card, card instance and deck routes open the card
 * collection.
 */
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Which scene each path opens. The first row that matches wins.</summary>
public static class RouteTable
{
    /// <summary>
    /// Matches any run of characters, even none, so a row that starts with it can match at the end
    /// of a longer path.
    /// </summary>
    const string AnyPath = ".*";

    /// <summary>
    /// Row order is part of the behaviour, so a new broad pattern placed high would take paths from
    /// the rows below it. The last three rows join a named parameter such as :CardId straight onto
    /// the route constant, with no separator added between them.
    /// </summary>
    public static SceneRouteMapping Create() =>
        new(
            fallBackScene: SceneNames.Frontend,
            [
                new(AnyPath + Routes.NotEnoughCurrency, SceneNames.NotEnoughCurrency),
                new($"{AnyPath}/{Routes.LineEffectTest}", SceneNames.LineEffectTest),
                new(Routes.Init, SceneNames.Init),
                new(Routes.Frontend, SceneNames.Frontend),
                new(Routes.PrivateGame, SceneNames.Frontend),
                new(Routes.Settings, SceneNames.Settings),
                new(Routes.Quit, SceneNames.Quit),
                new(Routes.DeleteAccount, SceneNames.DeleteAccount),
                new(Routes.SwitchAccount, SceneNames.SwitchAccount),
                new(Routes.ChangeName, SceneNames.ChangeName),
                new(Routes.FtueName, SceneNames.FtueName),
                new(Routes.RateGame, SceneNames.RateGame),
                new(Routes.DailyTasks, SceneNames.DailyTasks),
                new(Routes.Matchmaking, SceneNames.Matchmaking),
                new(Routes.Match, SceneNames.Match),
                new(Routes.PostMatch, SceneNames.PostMatch),
                new(Routes.GachaRewards, SceneNames.GachaRewards),
                new(Routes.BundleRewards, SceneNames.BundleRewards),
                new(Routes.SeasonPass, SceneNames.SeasonPass),
                new(Routes.CollectionRewards, SceneNames.CollectionRewards),
                new(Routes.RankedRewards, SceneNames.RankedRewards),
                new(Routes.Leaderboard, SceneNames.Leaderboard),
                new(Routes.Chronicles, SceneNames.Chronicles),
                new(Routes.ChroniclesInfo, SceneNames.ChroniclesInfo),
                new(Routes.Shop, SceneNames.Shop),
                new(Routes.News, SceneNames.News),
                new(Routes.Customisation, SceneNames.Customisation),
                new(Routes.CardCollection, SceneNames.CardCollection),
                new(Routes.Card + ":CardId", SceneNames.CardCollection),
                new(Routes.CardInstance + ":CardInstanceId", SceneNames.CardCollection),
                new(Routes.DeckEdit + ":DeckId", SceneNames.CardCollection),
            ]
        );
}
