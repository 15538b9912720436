/*
 * Holds the scene names as constants, so that the code that builds a scene and the route table
 * that opens it agree on the same text. Each value comes from nameof and equals its identifier, so
 * renaming a constant also changes the scene's name at run time. Tools gathers the names of the
 * developers' scenes into a list.
 */
namespace QuillmoorGames.Velk.Scenes;

/// <summary>The names of the scenes that routes open, and of the developers' own.</summary>
public static class SceneNames
{
    public const string Init = nameof(Init);
    public const string Frontend = nameof(Frontend);
    /// <summary>
    /// RouteTable has no row that leads to this name, unlike most of its neighbours.
    /// </summary>
    public const string Map = nameof(Map);
    public const string Settings = nameof(Settings);
    public const string Quit = nameof(Quit);
    public const string DeleteAccount = nameof(DeleteAccount);
    public const string SwitchAccount = nameof(SwitchAccount);
    public const string ChangeName = nameof(ChangeName);
    public const string FtueName = nameof(FtueName);
    public const string RateGame = nameof(RateGame);
    public const string DailyTasks = nameof(DailyTasks);
    public const string Matchmaking = nameof(Matchmaking);
    public const string Match = nameof(Match);
    public const string PostMatch = nameof(PostMatch);
    public const string GachaRewards = nameof(GachaRewards);
    public const string BundleRewards = nameof(BundleRewards);
    public const string SeasonPass = nameof(SeasonPass);
    public const string CollectionRewards = nameof(CollectionRewards);
    public const string RankedRewards = nameof(RankedRewards);
    public const string Leaderboard = nameof(Leaderboard);
    public const string Chronicles = nameof(Chronicles);
    public const string ChroniclesInfo = nameof(ChroniclesInfo);
    public const string CardCollection = nameof(CardCollection);
    public const string Shop = nameof(Shop);
    public const string News = nameof(News);
    public const string Customisation = nameof(Customisation);
    public const string NotEnoughCurrency = nameof(NotEnoughCurrency);
    /// <summary>
    /// This test scene has a row in RouteTable and is reached by path, so it is not listed in
    /// Tools.
    /// </summary>
    public const string LineEffectTest = nameof(LineEffectTest);

    /// <summary>
    /// From here on the names have no row in RouteTable. A new one must also be added to Tools by
    /// hand, since nothing collects them.
    /// </summary>
    public const string TraitTest = nameof(TraitTest);
    public const string CardViewer = nameof(CardViewer);
    public const string CardBuilder = nameof(CardBuilder);
    public const string MatchBackgroundBuilder = nameof(MatchBackgroundBuilder);
    public const string ShopBackgroundBuilder = nameof(ShopBackgroundBuilder);

    /// <summary>The developers' scenes, which the host can open in place of the game.</summary>
    public static IReadOnlyList<string> Tools { get; } =
    [TraitTest, CardViewer, CardBuilder, MatchBackgroundBuilder, ShopBackgroundBuilder];
}
