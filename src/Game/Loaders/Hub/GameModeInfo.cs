using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Matchmaking;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The game mode that a screen plays, and checks decks for.</summary>
public sealed record GameModeInfo(string GameMode = Decks.GameMode.Ranked)
{
    /// <summary>None without a deck, or when the server does not offer this mode.</summary>
    public MatchMakingOptions? CreateMatchMakingOptions(DeckInfo? deck, List<GameMode> gameModes) =>
        deck is not null && gameModes.Find(mode => mode.Id == GameMode) is { } offered
            ? new(GameMode, deck.Id, offered.Rules, MatchMakingOptions.HostileTakeover)
            : null;
}
