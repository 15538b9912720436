/*
 * Searches for an opponent through the server's matchmaker and tracks the tickets of searches
 * still open. FindMatch cancels earlier searches, sends the new one and stores its ticket; when a
 * match is found, the ticket is removed and the result published on MatchmakerMatched. Joining the
 * match is left to the subscribers. The ticket list is immutable and swapped atomically, because
 * two threads change it.
 */
using System.Collections.Immutable;
using Nakama;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    /// <summary>
    /// Passed as both the minimum and the maximum count, so a match has exactly this many players.
    /// </summary>
    const int PlayersPerMatch = 2;

    readonly Subject<IMatchmakerMatched> matchmakerMatched = new();

    // Changed by the socket's thread as well as by the main one.
    ImmutableList<string> matchmakingTickets = [];

    public IObservable<IMatchmakerMatched> MatchmakerMatched => matchmakerMatched;

    /// <summary>
    /// Asked for at each use, so a call made after a reconnect gets the new socket.
    /// </summary>
    ISocket MatchmakingSocket => RequireSocket("failed_matchmaking", "failed to reach the matchmaker no socket");

    public async Task FindMatch(MatchMakingOptions matchMakingOptions)
    {
        // Comes first so that an earlier ticket cannot be matched alongside the new one.
        await CancelMatchmaking();
        GameLogger.Info("finding match");
        var query = matchMakingOptions.GetQuery();
        matchMakingOptions.GetProperties(out var texts, out var numbers);
        var added = await MatchmakingSocket
            .AddMatchmakerAsync(query, PlayersPerMatch, PlayersPerMatch, texts, numbers)
            .Answered();

        GameLogger.Info(
            $"Matchmaking started!\nTicket: {added.Ticket}\nQuery: {query}\nString Properties: {texts.PrintKeyValues()}\nNumeric Properties: {numbers.PrintKeyValues()}"
        );
        ImmutableInterlocked.Update(ref matchmakingTickets, tickets => tickets.Add(added.Ticket));

        // An opponent who was already waiting can be matched, and joined, before the ticket gets here.
        if (userMatchState.Value != UserMatchStates.InMatch)
            userMatchState.OnNext(UserMatchStates.FindingMatch);
    }

    public async Task CancelMatchmaking()
    {
        // A snapshot, as the list can change during the awaits. If it holds "a" and "b" is added
        // meanwhile, only "a" is taken out below and "b" stays. An exception from RemoveTicket
        // skips that removal, so the tickets are tried again next time.
        var held = matchmakingTickets;
        foreach (var ticket in held)
            await RemoveTicket(ticket);
        ImmutableInterlocked.Update(ref matchmakingTickets, tickets => tickets.RemoveRange(held));
    }

    async Task RemoveTicket(string ticket)
    {
        try
        {
            // A search is also cancelled as the game quits, when no answer will come.
            await MatchmakingSocket
                .RemoveMatchmakerAsync(ticket)
                .WaitAsync(lifetime.Token)
                .Answered()
                .ConvertExceptions();
            userMatchState.OnNext(UserMatchStates.NotInMatch);
            GameLogger.Info("Matchmaking cancelled... " + ticket);
        }
        catch (MatchmakerTicketNotFound)
        {
            // A ticket the server no longer knows counts as removed, so the cancellation goes on.
            // One can be left over when its match arrived before FindMatch had stored it.
            GameLogger.Info("Removing invalid matchmaking ticket... " + ticket);
        }
    }

    void OnReceivedMatchmakerMatched(IMatchmakerMatched matched)
    {
        GameLogger.Info("Matchmaking matched! " + matched.Ticket);
        // Done before subscribers hear of the match, so a cancellation they trigger does not ask
        // for a ticket already used. Removing a ticket that is not in the list changes nothing.
        ImmutableInterlocked.Update(ref matchmakingTickets, tickets => tickets.Remove(matched.Ticket));
        matchmakerMatched.OnNext(matched);
    }
}
