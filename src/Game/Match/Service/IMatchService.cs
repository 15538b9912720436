using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>The match session: what the server says about the match, and what the player sends to it.</summary>
/// <remarks>The streams publish on the socket's thread as well as on the main one.</remarks>
public interface IMatchService
{
    bool IsReplay { get; }

    /// <summary>The id of the location where the match is played.</summary>
    IObservable<string?> Location { get; }

    IObservable<MatchStartOptions> MatchStartOptions { get; }
    IObservable<string?> MatchId { get; }
    IObservable<GameState?> GameState { get; }
    IObservable<PlayerTeams?> PlayerTeams { get; }

    /// <summary>The indexes of the teams whose players are present.</summary>
    IObservable<IReadOnlyList<int>> ConnectedPlayers { get; }

    IObservable<Unit> Surrendered { get; }
    IObservable<bool> Staked { get; }
    IObservable<int> LatestGameDeltaIndex { get; }
    IObservable<Emote?> LastOpponentEmote { get; }
    IObservable<bool> OpponentMuted { get; }

    /// <summary>The match's label: a <see cref="Match.MatchLabel"/> as JSON text.</summary>
    IObservable<string?> MatchLabel { get; }

    /// <summary>Tells which state the match screen has handled last.</summary>
    void SetLatestGameDeltaIndex(int index);

    /// <summary>Starts or stops applying state patches. Starting gives the last index applied once it has caught up.</summary>
    Task<int> SetDeltaStoreActive(bool active);

    /// <summary>Leaves the match and forgets its states.</summary>
    Task Disconnect();

    Task ConcedeGame(Action? onError = null);
    Task PickCards(string? inputId, IEnumerable<CardReference> cards, Action? onError = null);
    Task PickSlots(string? inputId, IEnumerable<string> slotIds, Action? onError = null);

    /// <summary>
    /// Sends the turn, from subscription until the server answers. Publishes once when the turn was taken, and
    /// fails with an <see cref="InputException"/> when it was refused.
    /// </summary>
    IObservable<Unit> FullTurn(string? inputId, IEnumerable<SingleAction> actions);

    /// <summary>
    /// Lodges the planned turn, for the server to play should time run out. A lost line is no refusal: the plan is
    /// lodged again after it.
    /// </summary>
    Task FullTurnBackup(string? inputId, IEnumerable<SingleAction> actions, Action? onRefused = null);

    /// <summary>The plan that this device has lodged for a request of this match. It may be newer than the server's.</summary>
    SingleAction[]? LodgedTurn(string? inputId);

    Task SendEmote(Emote emote, int roundNumber);
    Task SendTimeRemainingRequest();
    void ToggleMuteOpponent();

    /// <summary>Doubles the stake. The error may come late, as a raise can turn out to be lost with the connection.</summary>
    Task PerformStake(Action? onError = null);
    Task AcknowledgeStake();

    /// <summary>
    /// To be called at each press of end turn. The first only counts; from the second without progress, it asks the server
    /// for the missing patches.
    /// </summary>
    void RequestDiffSend();

    Task RequestTime(float amountSeconds);
    GameState? GetCurrentGameState();
    bool HasEndState();
    void LoadStatePatchMessage(StatePatchMessage? message);
    void SetReplay(bool isReplay);

    /// <summary>The player's team index, or -1 before the server has declared the teams.</summary>
    int GetUserTeam();
}
