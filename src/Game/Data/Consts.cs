namespace QuillmoorGames.Velk.Game.Data;

/// <summary>The names and numbers that several features, and the server, must agree on.</summary>
public static partial class Consts
{
    /// <summary>Names of route parameters. It is the value that travels, and several differ from their name.</summary>
    public static class NavigationParams
    {
        public const string IsPopup = "Dialog";
        public const string ShowLoadingScreen = "ShowLoadingScreen";
        public const string LoadingScreenOptions = "LoadingScreenOptions";
        public const string ForceReload = "forceReload";
        public const string BundleRewards = "BundleRewards";
        public const string OpenedPack = "OpenedPack";
        public const string UICommandId = "UICommandId";
        public const string ReturnURL = "ReturnURL";
        public const string Command = "command";
        public const string Content = "content";
        public const string MatchMakingOptions = "matchMakingOptions";
        public const string IsReplay = "isReplay";
        public const string IsFtue = "isFtue";
        public const string Reconnecting = "reconnecting";
        public const string TestMode = "testMode";
        public const string Model = "model";
        public const string NoScreenshot = "NoScreenshot";
        public const string TeamID = "teamID";
        public const string StoryID = "StoryId";
        public const string FilePath = "FilePath";
        public const string ChronicleId = "ChronicleId";
        public const string ChallengeId = "ChallengeId";
        public const string CollectionLevelIncrease = "CollectionLevelIncrease";
        public const string Metric = "Metric";
        public const string LeaderboardId = "LeaderboardId";
        public const string CardInstanceId = "CardInstanceId";
        public const string XpChanges = "XpChanges";
        public const string WasUnclaimed = "WasUnclaimed";
        public const string EndMatchStake = "EndMatchStake";
        public const string MatchId = "MatchId";
        public const string StakeEnabled = "StakeEnabled";
        public const string RankEnabled = "RankEnabled";
        public const string SeenResult = "SeenResult";
        public const string Place = "Place";
        public const string ForcedMatchRules = "ForcedMatchRules";
        public const string ReturnParams = "ReturnParams";
        public const string FlyingObjectIds = "FlyingObjectIds";
        public const string FlyingObjectAmounts = "FlyingObjectAmounts";
        public const string FlyingObjectViewportPosition = "FlyingObjectViewportPosition";
        public const string DisconnectedReconnection = "DisconnectedReconnection";
    }

    /// <summary>Limits of screen loading.</summary>
    public static class Loader
    {
        public const int LoaderTimeoutSeconds = 30;
    }

    /// <summary>How long a reconnection may take, and how long in the background restarts the game.</summary>
    public static class Reconnect
    {
        public const int TimeoutSeconds = 300;
        public const int BackgroundTimeoutSeconds = 300;
    }

    /// <summary>Collections of the game server's storage.</summary>
    public static class StorageCollections
    {
        public const string StaticData = "static_data";
        public const string PlayerData = "player_data";
        public const string ShopData = "shop_data";
    }

    /// <summary>Kinds of challenge event.</summary>
    public static class ChallengeEvents
    {
        public const string DailyTasks = "daily_tasks";
        public const string SeasonTasks = "season_tasks";
    }

    /// <summary>Ids of call-to-action badges.</summary>
    public static class CallToActions
    {
        public const string RoutineTasks = "tasks";
        public const string CollectionLevelRewards = "collection_level_rewards";
        public const string CardCollection = "card_collection";
        public const string SeasonRewards = "season_rewards";
        public const string FreePacks = "free_pack";
        public const string News = "news";
        public const string ChronicleRewards = "chronicle_rewards";
    }

    /// <summary>What a card has when nothing is chosen.</summary>
    public static class DefaultCustomisations
    {
        public const string DefaultVariant = "Variant_None";
    }

    /// <summary>Codes of game-server notifications.</summary>
    public static class NotificationCodes
    {
        public const int UICommand = 1;
    }

    /// <summary>User ids with a special meaning. A server-run opponent is listed under the id of the server.</summary>
    public static class Users
    {
        public const string ServerUserId = "00000000-0000-0000-0000-000000000000";
    }
}
