using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>Hands a finished match to progression, and tells the player what it earned.</summary>
static class MatchRewards
{
    /// <summary>Gives the changes that put the earnings into the player's copy of the end state.</summary>
    /// <param name="playedTeam">Where the client looks for them: the team that the player moved for last.</param>
    public static List<Delta> Pay(Backend backend, MatchTerms terms, MatchState end, int team, int playedTeam)
    {
        // A lesson that its player gave up pays nothing, and no task counts it. Whoever just stayed away sees no result either.
        var gaveUpLesson =
            terms.TutorialMatchId is not null
            && end.Ending is { Reason: WinReason.Surrender or WinReason.Terminated } ending
            && ending.Winner != team;
        if (gaveUpLesson && end.Ending is { Reason: WinReason.Terminated })
            return [];

        var player = terms.Contestants[team];
        var outcome = OutcomeOf(terms, end, team);
        var settled = gaveUpLesson ? outcome with { Counts = false } : outcome;
        if (backend.MatchParticipation.Settle(player.UserId, settled) is not { } settlement)
            return [];

        // An empty list still opens the results screen. Only a lesson leads on without one.
        var gains = settlement.CardXpGains ?? (terms.TutorialMatchId is null || terms.Setup.Stakes ? [] : null);

        // The client deletes this on leaving its results screen, so it must come only when that screen will open.
        if (gains is not null)
        {
            var results = new
            {
                MatchId = terms.Id,
                CardXpGain = gains,
                EndMatchStake = end.Stake,
                StakeEnabled = terms.Setup.Stakes,
                RankEnabled = terms.IsRanked,
                FavourChange = terms.IsRanked ? settlement.FavourChange : (int?)null,
                RankChange = terms.IsRanked ? settlement.RankChange : null,
                Won = end.Ending!.Winner is { } winner ? winner == team : (bool?)null,
                WinReason = end.Ending.Reason,
                outcome.Counts,
                Scores = new[] { end.Teams[team].Score, end.Teams[1 - team].Score },
                settlement.Earned.Currencies,
                SeasonPassExperience = settlement.Earned.SeasonPassExperience is { Count: > 0 } gained
                    ? gained.Values.Sum()
                    : (int?)null,
                SeasonEndTime = settlement.SeasonEnd,
            };
            backend.Notifications.Send(player.UserId, NotificationCode.PostMatch, "post_match", results);
        }

        List<Delta> deltas = [Delta.Add($"/teams/{playedTeam}/server_response", settlement.Envelope)];
        if (gains is not null)
            deltas.Add(Delta.Add($"/teams/{playedTeam}/card_xp_gain_result", gains));
        return deltas;
    }

    static MatchOutcome OutcomeOf(MatchTerms terms, MatchState end, int team)
    {
        var side = end.Teams[team];
        var result = end.Ending!.Winner switch
        {
            null => MatchResult.Drawn,
            var winner => winner == team ? MatchResult.Won : MatchResult.Lost,
        };
        return new(result, terms.Setup.LocationId)
        {
            // Or two friends could win for ever by turns.
            Counts = terms.IsRanked || terms.IsAgainstComputer || end.Teams.All(one => one.Placements > 0),
            Stake = terms.IsRanked ? end.Stake : 0,
            CardsPlayed =
            [
                .. terms
                    .Contestants[team]
                    .Owned.Zip(side.Cards)
                    .Where(card => card.Second.WasPlayed)
                    .Select(card => card.First.InstanceId),
            ],
            Placements = side.Placements,
            ConflictsWon = side.ConflictsWon,
            PointsScored = side.Score,
            IsChronicle = terms.IsChronicle,
            CountsForForm =
                terms is { IsRanked: true, IsAgainstComputer: true, TutorialMatchId: null } && side.Placements > 0,
            TutorialStepId = result == MatchResult.Won ? terms.TutorialStepId : null,
        };
    }
}
