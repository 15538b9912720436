/*
 * Turns the messages of seated players into moves, settings and replies. Receive answers resends
 * and emotes at once and passes other known messages to Take, which stores them while the match
 * runs and then leads to Handle. Resume feeds stored messages through Handle again, so what it
 * does to the match must follow from the earlier events alone, not from the present time or who is
 * connected. Moves go to MatchRules, and the states that come back go to Advance, which ignores an
 * empty list.
 */
using System.Text;
using System.Text.Json;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

sealed partial class MatchRoom
{
    /// <summary>Acts on a player's message. One that cannot be read, or needs no answer, changes nothing.</summary>
    public void Receive(Connection connection, ClientOp op, byte[] data)
    {
        // A device that was replaced by a newer one no longer holds the seat, so its messages end
        // here.
        if (SeatOf(connection) is not { } seat)
            return;

        switch (op)
        {
            case ClientOp.Resend when Read<ResendMessage>(data) is { } resend:
                SendPatches(seat, Math.Max(0, resend.StartIndex));
                break;
            case ClientOp.Emote when Read<EmoteMessage>(data) is { } emote:
                // Against the computer there is only one seat, so the emote reaches nobody.
                seats.Find(other => other != seat && !other.IsMuting)?.Send(ServerOp.Emote, emote);
                break;
            case var _ when Enum.IsDefined(op):
                Take(new Message(Now, seat.UserId, op, data));
                break;
        }
    }

    void Handle(Seat seat, ClientOp op, byte[] data)
    {
        switch (op)
        {
            case ClientOp.Input when Read<InputMessage>(data) is { } input:
                TakeInput(seat, input);
                break;
            case ClientOp.Backup when Read<InputMessage>(data) is { } input && IsCurrent(input):
                // TimeOut plays this turn if the player sends no other. An answer that is not a
                // Turn clears it, as does the next prompt.
                seat.Backup = input.ToAnswer() as Turn;
                break;
            case ClientOp.Surrender:
                Surrender(seat);
                break;
            // This case must stand before the plain one. The wish is kept until Admit has played
            // the opening, and the stake is raised then.
            case ClientOp.Stake when opening.Count > 0:
                seat.RaisesAtStart = true;
                break;
            case ClientOp.Stake:
                Advance(MatchRules.RaiseStake(state, seat.Team));
                break;
            case ClientOp.Mute:
                // Only a single byte of 1 mutes. Anything else unmutes.
                seat.IsMuting = data is [1];
                break;
            case ClientOp.RequestTime when Read<TimeMessage>(data) is { } time:
                ExtendClock(time.AmountSeconds);
                break;

            // Against a person, a developer's command would be cheating.
            case ClientOp.Debug when Terms.IsAgainstComputer && !HasEnded && Read<DebugCommand>(data) is { } command:
                Obey(seat, command);
                break;
        }
    }

    static T? Read<T>(byte[] data)
        where T : class
    {
        try
        {
            return Json.Read<T>(Encoding.UTF8.GetString(data));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    bool IsCurrent(InputMessage input) => state.Prompt is { } prompt && input.Id == StateDocument.IdOf(prompt);

    void TakeInput(Seat seat, InputMessage input)
    {
        // A repeated input gets its earlier reply again and is not played twice.
        if (seat.LastAck is { } earlier && earlier.AckId == input.AckId)
        {
            seat.Send(ServerOp.InputAck, earlier);
            return;
        }

        var isRequired = IsCurrent(input) && state.WaitsFor(seat.Team);
        var states = isRequired && input.ToAnswer() is { } answer ? MatchRules.Answer(state, seat.Team, answer) : [];
        if (input.AckId is not null)
        {
            // The client passes over "not required" in silence, and lets the player try again after any other error.
            var error =
                states.Count > 0 ? null
                : isRequired ? "illegal move"
                : "not required";
            seat.LastAck = new(input.AckId, input.Id, Valid: error is null, error);
            seat.Send(ServerOp.InputAck, seat.LastAck);
        }

        // The acknowledgement has gone out by now, ahead of the patches that the move causes.
        Advance(states);
    }

    void Surrender(Seat seat)
    {
        var states = Terms.ResignAllowed ? MatchRules.Surrender(state, seat.Team) : [];
        seat.Send(ServerOp.SurrenderResponse, states.Count > 0);
        Advance(states);
    }

    void Obey(Seat seat, DebugCommand command)
    {
        switch (command)
        {
            case { SetWinner: true, TeamId: 0 or 1 }:
                Advance(MatchRules.End(state, new(command.TeamId, WinReason.Forced)));
                break;
            case { CpuActive: { } isActive }:
                computerIsOff = !isActive;
                // Advance, unlike Republish, asks the computer for a move, so one that is switched
                // on again answers a waiting prompt at once.
                Advance([state]);
                break;
            case { SwitchSides: true }:
                // OwnTeam stays as it was. The computer plays 1 - Team, so it takes the side that
                // the player left.
                seat.Team = 1 - seat.Team;
                DeclareTeams(seat);
                Advance([state]);
                break;
            case var _ when command.ToIntervention() is { } intervention:
                Advance(MatchRules.Intervene(state, intervention));
                break;
        }
    }
}
