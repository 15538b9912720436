using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

sealed partial class MatchRoom
{
    const int TurnSeconds = 50;
    const int VisibleSeconds = 20;
    const int MaxExtraSeconds = 30;

    /// <summary>The client is still animating when a prompt goes out, so the clock allows for every state before it.</summary>
    const int SecondsPerState = 2;

    static readonly TimeSpan PatienceForArrival = TimeSpan.FromSeconds(45);
    static readonly TimeSpan PatienceForReturn = TimeSpan.FromMinutes(30);

    /// <summary>Most of those who lose their line are back by then, and nobody needs to hear of it.</summary>
    static readonly TimeSpan BriefAbsence = TimeSpan.FromSeconds(3);

    /// <summary>Longer than most failures of a line, and still worth waiting for.</summary>
    static readonly TimeSpan PatienceForRival = TimeSpan.FromMinutes(3);

    /// <summary>When the latest event happened.</summary>
    DateTimeOffset time;
    TurnClock? clock;
    int extraSeconds;

    /// <summary>
    /// When somebody last left. Whoever is away as the match opens, or goes on after a standstill, counts as leaving then.
    /// </summary>
    DateTimeOffset lastDeparture;

    /// <summary>Set from when one player waits for the other, until the other is back.</summary>
    Absence? absence;

    /// <summary>The match has stood still since the last tick, so the turn is to have the whole of its time again.</summary>
    bool lostTime;

    /// <summary>When it was last looked whether anything is due, and what came of it was stored.</summary>
    DateTimeOffset lastTick;

    /// <summary>Acts on whatever has fallen due.</summary>
    public void Tick()
    {
        if (HasEnded)
            return;

        // What is due after a clock was put back would come as much later.
        if (lostTime || Now < lastTick)
        {
            (lostTime, lastDeparture) = (false, Now);
            Take(new Restart(Now, lastTick));
        }
        backend.Database.AfterCommit(() => lastTick = Now);

        if (!Terms.IsAgainstComputer && opening.Count > 0 && Now - lastDeparture >= PatienceForArrival)
            Advance(MatchRules.End(state, new(seats.Find(seat => seat.HasJoined)?.OwnTeam, WinReason.Idle)));
        else if (Terms.IsAgainstComputer && IsDeserted && Now - lastDeparture >= PatienceForReturn)
            Forfeit(seats[0].UserId);
        else if (FindAbsence() is var found && found != absence)
            Take(new Attendance(Now, found));
        else if (Now >= absence?.ReturnBy)
            Advance(MatchRules.End(state, new(1 - absence.Team, WinReason.Terminated)));
        else if (Now >= clock?.Deadline)
            Take(new TimeUp(Now));
    }

    /// <summary>Whom the player who is there waits for, while the turns go on. With nobody there, the wait stands still.</summary>
    Absence? FindAbsence()
    {
        if (Terms.IsAgainstComputer || opening.Count > 0 || seats.Find(seat => seat.Connection is null) is not { } gone)
            return null;
        if (IsDeserted)
            return absence?.StoppedAt(lastDeparture);
        if (absence?.Team == gone.OwnTeam)
            return new(absence.Team, absence.ReturnBy ?? Now + absence.Left);

        return Now - lastDeparture >= BriefAbsence ? new(gone.OwnTeam, Now + PatienceForRival) : null;
    }

    void OpenPrompt(int statesToWatch)
    {
        foreach (var seat in seats)
            seat.Backup = null;

        // The computer does not mind waiting.
        var seconds = TurnSeconds + SecondsPerState * statesToWatch;
        clock =
            state.Prompt is null || Terms.IsAgainstComputer
                ? null
                : new(time.AddSeconds(seconds), seconds, VisibleSeconds);
        extraSeconds = 0;
    }

    void ExtendClock(float wanted)
    {
        var seconds = (int)Math.Min(Math.Ceiling(wanted), MaxExtraSeconds - extraSeconds);
        if (clock is null || seconds <= 0)
            return;

        extraSeconds += seconds;
        clock = clock with
        {
            Deadline = clock.Deadline.AddSeconds(seconds),
            TotalSeconds = clock.TotalSeconds + seconds,
        };
        Republish();
    }

    /// <summary>Gives the whole of the turn's time again, since nobody could play meanwhile.</summary>
    void RestartClock(DateTimeOffset stoodSince)
    {
        absence = absence?.StoppedAt(stoodSince);
        if (clock is null)
            return;

        clock = clock with { Deadline = time.AddSeconds(clock.TotalSeconds) };
        Republish();
    }

    void TimeOut()
    {
        foreach (var late in seats.FindAll(seat => state.WaitsFor(seat.Team)))
            Advance(MatchRules.TimeOut(state, late.Team, late.Backup));
    }
}
