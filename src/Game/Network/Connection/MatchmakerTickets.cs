using System.Collections.Immutable;
using Nakama;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The player's tickets with the matchmaker, and the opponents that it finds for them.</summary>
sealed class MatchmakerTickets(RealtimeSocket socket, CurrentMatch match) : IDisposable
{
    const int PlayersPerMatch = 2;

    readonly Subject<IMatchmakerMatched> matched = new();
    IDisposable? results;

    /// <summary>Where the player stood before the search: there may be a match to which they could return.</summary>
    UserMatchStates standing;

    // Changed by the socket's thread as well as by the main one.
    ImmutableList<string> tickets = [];

    public IObservable<IMatchmakerMatched> Matched => matched;

    ISocket Matchmaker => socket.Require("failed_matchmaking", "failed to reach the matchmaker no socket");

    /// <summary>Replaces every older ticket with one for these options.</summary>
    public async Task Add(MatchMakingOptions options, CancellationToken search)
    {
        await Cancel();
        GameLogger.Info("finding match");
        var query = options.GetQuery();
        options.GetProperties(out var texts, out var numbers);
        var added = await Matchmaker
            .AddMatchmakerAsync(query, PlayersPerMatch, PlayersPerMatch, texts, numbers)
            .Answered();
        GameLogger.Info(
            $"Matchmaking started!\nTicket: {added.Ticket}\nQuery: {query}\nString Properties: {texts.PrintKeyValues()}\nNumeric Properties: {numbers.PrintKeyValues()}"
        );

        // An opponent who was already waiting can be matched before the ticket gets here. The server then knows it no more.
        ImmutableInterlocked.Update(ref tickets, held => held.Add(added.Ticket));

        // A cancel that came while the ticket was on its way found nothing to remove.
        if (search.IsCancellationRequested)
        {
            await Remove(added.Ticket);
            return;
        }

        if (match.UserState.Value != UserMatchStates.FindingMatch)
            standing = match.UserState.Value;
        match.UserState.OnNext(UserMatchStates.FindingMatch);
    }

    /// <summary>
    /// Ends the search, and takes every ticket back. One whose socket is lost ends with that, as soon as the server notices.
    /// </summary>
    public async Task Cancel()
    {
        foreach (var ticket in tickets)
            await Remove(ticket);
        if (match.UserState.Value == UserMatchStates.FindingMatch)
            match.UserState.OnNext(standing);
    }

    public void Dispose() => results?.Dispose();

    [Inject]
    void Initialise() => results = socket.MatchmakerMatches.Subscribe(OnMatched);

    async Task Remove(string ticket)
    {
        try
        {
            // A search is also cancelled as the game quits, when no answer will come.
            if (socket.Current is { IsConnected: true } open)
                await await Task.WhenAny(
                    RemoveFrom(open, ticket),
                    socket.Connected.Where(connected => !connected).FirstValue(socket.Lifetime)
                );
            GameLogger.Info("Matchmaking cancelled... " + ticket);
        }
        catch (MatchmakerTicketNotFound)
        {
            // There may be a match by now.
            GameLogger.Info("Removing invalid matchmaking ticket... " + ticket);
        }
        Forget(ticket);
    }

    async Task RemoveFrom(ISocket open, string ticket)
    {
        try
        {
            await open.RemoveMatchmakerAsync(ticket).Answered().ConvertExceptions();
        }
        catch (Exception failure) when (failure.IsOffline())
        {
            socket.Abandon(open);
        }
    }

    void OnMatched(IMatchmakerMatched result)
    {
        GameLogger.Info("Matchmaking matched! " + result.Ticket);
        Forget(result.Ticket);

        // Somebody waits there for a player who may have called the search off meanwhile, and then finds the way in the city.
        if (!string.IsNullOrEmpty(result.MatchId))
            MainThread.Post(() => match.NoteStanding(UserMatchStates.DisconnectedFromMatch));
        matched.OnNext(result);
    }

    void Forget(string ticket) => ImmutableInterlocked.Update(ref tickets, held => held.Remove(ticket));
}
