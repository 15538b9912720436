/*
 * Answers the client's requests for a match and publishes the matchmaking documents beside them.
 * Register ties each request to a method here. Those methods enter the player through
 * MatchParticipation, build terms from the entrant with Fixtures, and give the terms to the host,
 * which opens the match. The client gets back the match's id, and for training and lessons also a
 * description of the opponent. Lessons can start from two requests, and both get their terms from
 * TutorialTerms.
 */
namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>The procedures that lead a player to a match.</summary>
sealed class MatchProcedures(Backend backend, MatchHost host, Matchmaker matchmaker)
{
    /// <summary>How long a search looks for a person before the client asks for the computer.</summary>
    const int SearchMilliseconds = 5000;

    /// <summary>With nobody else to find, the search lasts just long enough to be called off.</summary>
    const int LoneSearchMilliseconds = 1500;

    public void Register()
    {
        var procedures = backend.Procedures;
        // The wait is worked out anew for each request: 5000 ms while somebody else is connected,
        // 1500 ms for a player who is alone.
        procedures.Add(
            "get_next_match_data",
            userId => new
            {
                MatchmakerData = new
                {
                    WaitTimeMs = backend.Connections.HasOthersThan(userId)
                        ? SearchMilliseconds
                        : LoneSearchMilliseconds,
                },
            }
        );
        procedures.Add("create_lobby_code", userId => new { Code = matchmaker.LobbyCodeOf(userId) });
        procedures.Add<TrainingRequest>("play_training_game", PlayTraining);
        procedures.Add<ChronicleRequest>("play_chronicles_game", PlayChronicle);
        procedures.Add<TutorialRequest>("play_ftue_match", PlayTutorial);
        procedures.Add<MockRequest>("start_mock_match", PlayMock);

        backend.Storage.Publish(
            "static_data",
            "matchmaking_config",
            () =>
                new
                {
                    RankMultiplier = 1,
                    RankExponent = 1,
                    MmrMultiplier = 1,
                    MmrExponent = 1,
                }
        );
        // The rating is the same for every player, and matches the OpponentMmr that the procedures
        // below report.
        backend.Storage.PublishPerPlayer(Features.PlayerData, "matchmaking_stats", _ => new { Matchmaker.Mmr });
        foreach (var (name, script) in Rulebook.MockMatches)
            backend.Storage.Publish("mock_match_configs", name, () => script);
    }

    object PlayTraining(string userId, TrainingRequest request)
    {
        var entrant = backend.MatchParticipation.Enter(userId, request.DeckId);
        // The match id alone decides between training and a lesson, so a request with only a step
        // id still gets plain training. A forced seed of 0 counts as none, and the seed from the
        // options is used.
        var terms = string.IsNullOrEmpty(request.FtueMatchId)
            ? Fixtures.Training(
                entrant,
                backend.Clock.GetUtcNow(),
                request.ForcedSeed == 0 ? backend.Options.TrainingSeed : request.ForcedSeed,
                request.ForcedLocation
            )
            : TutorialTerms(entrant, request.FtueStepId, request.FtueMatchId);
        // The reply is built from the terms that OpenOnce returns, not from those passed in, so
        // that the id and the opponent belong to the same match.
        terms = host.OpenOnce(terms with { Request = Json.Write(request) });
        var opponent = terms.Contestants[1];
        return new
        {
            Users = terms.Contestants.Select(contestant => contestant.UserId),
            MatchId = terms.Id,
            OpponentName = opponent.Name,
            OpponentRank = opponent.Rank,
            OpponentMmr = Matchmaker.Mmr,
            OpponentCosmetics = opponent.Cosmetics,
        };
    }

    object PlayChronicle(string userId, ChronicleRequest request)
    {
        // The level is looked up first. If that throws, the player is never entered.
        var level = backend.MatchParticipation.NextChronicleLevel(userId, request.ChronicleId);
        return new
        {
            MatchId = host.Open(Fixtures.Chronicle(backend.MatchParticipation.Enter(userId, request.DeckId), level)),
        };
    }

    object PlayTutorial(string userId, TutorialRequest request)
    {
        // A lesson brings its own deck, so an unfinished one of the player's is no reason to refuse it.
        var terms = TutorialTerms(
            backend.MatchParticipation.Enter(userId, request.DeckId, deckIsLent: true),
            request.FtueStepId,
            request.FtueMatchId
        );
        var opponent = terms.Contestants[1];
        // A lesson already found for this player and step is continued, and a new one is opened
        // only if there is none. The opponent's details come from the terms just built in either
        // case.
        return new
        {
            MatchId = host.FindLesson(userId, terms.TutorialStepId) ?? host.Open(terms),
            OpponentInfo = new
            {
                OpponentName = opponent.Name,
                OpponentRank = opponent.Rank,
                OpponentMmr = Matchmaker.Mmr,
                OpponentCosmetics = opponent.Cosmetics,
            },
        };
    }

    /// <summary>
    /// Config is itself JSON text, read here into the script that the match follows. No deck is
    /// named on entering.
    /// </summary>
    object PlayMock(string userId, MockRequest request) =>
        new
        {
            MatchId = host.Open(
                Fixtures.Scripted(
                    backend.MatchParticipation.Enter(userId, deckId: null),
                    Json.ReadRequest<MatchScript>(request.Config),
                    backend.Clock.GetUtcNow()
                )
            ),
        };

    /// <summary>A step's own match, or for a replay of the tutorial, the match with that id.</summary>
    MatchTerms TutorialTerms(Entrant entrant, string? stepId, string? matchId)
    {
        // A step id wins over a match id: with both given, the match id is ignored. An id that is
        // missing or unknown ends in the refusal below.
        matchId = string.IsNullOrEmpty(stepId) ? matchId : Catalogue.Tutorial.MatchOf(stepId);
        var script =
            Rulebook.TutorialMatches.GetValueOrDefault(matchId ?? "") ?? throw Refusal.NotFound("Match not found");
        // Without a step id the lesson is a replay: it is unranked, and its null TutorialStepId
        // means that MatchRewards credits a win to no step.
        return Fixtures.Scripted(entrant, script, backend.Clock.GetUtcNow()) with
        {
            // The lesson about the stake pays out, but not when it is replayed.
            IsRanked =
                script.Stakes
                && !string.IsNullOrEmpty(stepId)
                && !backend.Players.Read(entrant.UserId).TutorialSteps.Contains(stepId),
            TutorialMatchId = matchId,
            TutorialStepId = string.IsNullOrEmpty(stepId) ? null : stepId,
        };
    }

    sealed record TrainingRequest(
        string? DeckId = null,
        int ForcedSeed = 0,
        string? ForcedLocation = null,
        string? FtueStepId = null,
        string? FtueMatchId = null
    );

    sealed record ChronicleRequest(string ChronicleId, string? DeckId = null);

    sealed record TutorialRequest(string? FtueStepId = null, string? FtueMatchId = null, string? DeckId = null);

    sealed record MockRequest(string Config);
}
