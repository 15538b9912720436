using QuillmoorGames.Velk.Game.Decks;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>One search for an opponent, and the matchmaker ticket that expresses it.</summary>
public sealed class MatchMakingOptions
{
    /// <summary>The only match type there is.</summary>
    public const string HostileTakeover = "hostile_takeover";

    /// <summary>A public search.</summary>
    public MatchMakingOptions(string gameMode, string deckId, GameModeRules rules, string matchType)
    {
        (GameMode, DeckId, MatchType) = (gameMode, deckId, matchType);
        AiAllowed = rules.AiAllowed;
    }

    /// <summary>A private lobby.</summary>
    public MatchMakingOptions(string gameMode, string deckId, string matchType, bool isHost, string? lobbyCode)
    {
        (GameMode, DeckId, MatchType) = (gameMode, deckId, matchType);
        IsPrivateLobby = true;
        IsHost = isHost;
        LobbyCode = lobbyCode?.ToUpperInvariant();
    }

    /// <summary>The search may fall back on a computer opponent.</summary>
    public bool AiAllowed { get; set; }
    public string GameMode { get; }
    public string DeckId { get; }
    public string MatchType { get; }
    public bool IsPrivateLobby { get; }
    public bool IsHost { get; }

    /// <summary>A host has none until the server gives one.</summary>
    public string? LobbyCode { get; set; }

    public static string BoolToQueryString(bool value) => value ? "T" : "F";

    public string GetQuery()
    {
        var query = $"+properties.mode:{GameMode} +properties.private_game:{BoolToQueryString(IsPrivateLobby)}";
        return IsPrivateLobby ? $"{query} +properties.lobby_code:{LobbyCode}" : query;
    }

    public void GetProperties(
        out Dictionary<string, string> stringProperties,
        out Dictionary<string, double> numericProperties
    )
    {
        numericProperties = [];
        stringProperties = new()
        {
            ["mode"] = GameMode,
            ["deck"] = DeckId,
            ["match_type"] = HostileTakeover,
            ["private_game"] = BoolToQueryString(IsPrivateLobby),
        };

        if (string.IsNullOrEmpty(LobbyCode))
            return;

        stringProperties["lobby_code"] = LobbyCode.ToUpperInvariant();
        stringProperties["is_host"] = BoolToQueryString(IsHost);
    }
}
