namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>Decides when the player is asked to rate the game.</summary>
public interface IRateGameService
{
    RateGameConfig RateGameConfig { get; }
    PlayerRateGameStats PlayerRateGameStats { get; }

    /// <summary>True while a prompt is due.</summary>
    IReadOnlyReactiveProperty<bool> DisplayPopup { get; }

    void ResetWinStreak();

    void ResetPlayerRateGameStats();

    /// <summary>The popup has been shown.</summary>
    void UpdateConfigSeen();

    /// <summary>The popup has been answered.</summary>
    void UpdateConfigResponded(RateGameResponse response);

    /// <summary>Opens the popup, unless there is no store, or the player has rated or was asked too recently.</summary>
    void DisplayRateGamePopup();

    void RegisterRateGameTriggers(IReadOnlyList<BaseRateGameData> triggers);
}
