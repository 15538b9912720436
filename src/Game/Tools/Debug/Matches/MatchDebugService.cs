/*
 * Keeps the match screen's display switches and sends developer commands as JSON over the Nakama
 * connection. Initialise subscribes to the current match and its state, and the panel reads the
 * two fields it keeps up to date. The command methods build a JSON object and end in Send, whose
 * task covers the sending alone and carries no result of the command. Dispose ends both
 * subscriptions.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>A developer's display switches for the match screen.</summary>
public interface IMatchDebugService
{
    IObservable<bool> ShowUI { get; }
    IObservable<bool> ShowHands { get; }
    IObservable<bool> ShowNumbers { get; }

    Task SetWinner(int teamId);
}

/// <summary>Sends a developer's commands to the current match. Their effect shows only in the states that follow.</summary>
public sealed partial class MatchDebugService : IMatchDebugService, IDisposable
{
    /// <summary>
    /// The commands share this one code; the member names in the JSON tell them apart.
    /// </summary>
    const long DeveloperCommandOpCode = 3;

    readonly CompositeDisposable disposables = [];
    readonly ReactiveProperty<bool> showUI = new(true);
    readonly ReactiveProperty<bool> showHands = new(true);
    readonly ReactiveProperty<bool> showNumbers = new(true);

    [Inject]
    INakamaConnection nakamaConnection = null!;

    /// <summary>
    /// Volatile, so that a draw sees the latest value even if a stream delivers on another thread.
    /// </summary>
    volatile bool inMatch;
    volatile GameState? gameState;
    bool ignoreSideEffects;

    public IObservable<bool> ShowUI => showUI;
    public IObservable<bool> ShowHands => showHands;
    public IObservable<bool> ShowNumbers => showNumbers;

    /// <summary>
    /// This command, SetCPU and SwitchSides bypass TeamCommand, so they carry no
    /// "ignore_side_effects" member.
    /// </summary>
    public Task SetWinner(int teamId) => Send(new() { ["set_winner"] = true, ["team_id"] = teamId });

    public Task SetCPU(bool active) => Send(new() { ["cpu_active"] = active });

    public Task SwitchSides() => Send(new() { ["switch_sides"] = true });

    public Task IncreaseBlood(int teamId, int amount) => Send(TeamCommand("increase_blood", amount, teamId));

    public Task PlaceCard(int teamId, int cardId) => SendForCard("place_card", teamId, cardId);

    public Task DiscardCard(int teamId, int cardId) => SendForCard("discard_card", teamId, cardId);

    public Task DrawCard(int teamId, int cardId) => SendForCard("draw_card", teamId, cardId);

    public Task KillCard(int teamId, int cardId) => SendForCard("kill_card", teamId, cardId);

    public Task DefeatCard(int teamId, int cardId) => SendForCard("defeat_card", teamId, cardId);

    public Task ReturnToHand(int teamId, int cardId) => SendForCard("return_to_hand", teamId, cardId);

    public Task RefreshDeck(int teamId) => Send(TeamCommand("refresh_deck", true, teamId));

    public Task ReviveDead(int teamId) => Send(TeamCommand("revive", true, teamId));

    public void Dispose() => disposables.Dispose();

    /// <summary>
    /// Uses the injected connection field, which must be filled before this runs.
    /// </summary>
    [Inject]
    void Initialise(IMatchService matchService)
    {
        nakamaConnection.Match.Subscribe(match => inMatch = match is not null).AddTo(disposables);
        matchService.GameState.Subscribe(state => gameState = state).AddTo(disposables);
    }

    /// <summary>
    /// IncreaseBlood(1, -1) with the switch off gives
    /// {"ignore_side_effects":false,"increase_blood":-1,"team_id":1}.
    /// </summary>
    JObject TeamCommand(string name, JToken value, int teamId) =>
        new()
        {
            ["ignore_side_effects"] = ignoreSideEffects,
            [name] = value,
            ["team_id"] = teamId,
        };

    /// <summary>
    /// For a card the command's own member is just true; the card travels in "card_id".
    /// </summary>
    Task SendForCard(string name, int teamId, int cardId)
    {
        var command = TeamCommand(name, true, teamId);
        command["card_id"] = cardId;
        return Send(command);
    }

    Task Send(JObject command) =>
        nakamaConnection.SendMatchState(DeveloperCommandOpCode, command.ToString(Formatting.None));
}
