/*
 * Gathers the paths that callers hand to the navigation service. Those starting with a slash and
 * not ending in one are mostly complete, while those ending in a slash need an id after them. As
 * constants they are compiled into the code that uses them, so other assemblies need a rebuild
 * after a change.
 */
namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>The paths of the game's screens and dialogs.</summary>
public static class Routes
{
    public const string Init = "/init";
    public const string Frontend = "/frontend";
    /// <summary>
    /// Nested paths spell out their parent, so a change to Frontend has to be repeated in each of
    /// them.
    /// </summary>
    public const string PrivateGame = "/frontend/private-game";
    /// <summary>
    /// The back key pushes this as a popup when the history is at its start.
    /// </summary>
    public const string Settings = "/frontend/settings";
    public const string Quit = "/frontend/settings/quit";
    public const string DeleteAccount = "/frontend/settings/delete-account";
    public const string SwitchAccount = "/frontend/settings/switch-account";
    public const string ChangeName = "/frontend/settings/name";
    public const string FtueName = "/frontend/ftue-name";
    public const string RateGame = "/frontend/rate-game";
    public const string DailyTasks = "/frontend/daily-tasks";
    public const string Matchmaking = "/matchmaking";
    /// <summary>
    /// Matchmaking begins with the same characters, so a plain prefix test on this value matches
    /// both.
    /// </summary>
    public const string Match = "/match";
    public const string PostMatch = "/post-match";
    public const string GachaRewards = "/gacha-rewards";
    public const string BundleRewards = "/bundle-rewards";
    public const string SeasonPass = "/season-pass";
    public const string CollectionRewards = "/collection-rewards";
    public const string RankedRewards = "/ranked-rewards";
    public const string Leaderboard = "/leaderboard";
    public const string Chronicles = "/chronicles";
    public const string ChroniclesInfo = "/chronicles-info";
    /// <summary>
    /// Also the beginning of Card and CardInstance, so a prefix test finds the card dialogs too.
    /// </summary>
    public const string CardCollection = "/card-collection";
    public const string Shop = "/shop";
    public const string News = "/news";
    public const string Customisation = "/customisation";

    /// <summary>Followed by a card id.</summary>
    public const string Card = "/card-collection/card/";

    /// <summary>Followed by a card instance id.</summary>
    public const string CardInstance = "/card-collection/card-instance/";

    /// <summary>Followed by a deck id.</summary>
    public const string DeckEdit = "/deck-edit/";

    /// <summary>Appended to the path of the screen that spends.</summary>
    public const string NotEnoughCurrency = "/not-enough-currency";

    /// <summary>Relative to the current location.</summary>
    public const string LineEffectTest = "test/lineEffect";
}
