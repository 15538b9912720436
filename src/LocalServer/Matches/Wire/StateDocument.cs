/*
 * Turns a match state into the JSON that a client reads. Of is the way in: it wraps the terms, the
 * state, the host's additions and the viewer in a short-lived instance, lets Root gather the
 * sections, and serializes the result before it returns. The sections are largely lazy queries
 * over those shared fields, so they run during that serialization. IsRival and IsHidden compare a
 * team or card with the viewer, and the sections ask them what must stay concealed.
 */
using System.Globalization;
using System.Text.Json;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

/// <summary>What the host adds to a state of the rules.</summary>
public readonly record struct HostState(
    TurnClock? Clock = null,
    bool ComputerIsOff = false,
    int FirstLesson = 0,
    Absence? Absence = null
);

/// <summary>The time that the players have for a prompt.</summary>
public sealed record TurnClock(DateTimeOffset Deadline, int TotalSeconds, int VisibleSeconds);

/// <summary>A team whose player is away, and loses unless they are back in time.</summary>
/// <param name="ReturnBy">None while the countdown stands still, with so much left.</param>
public sealed record Absence(int Team, DateTimeOffset? ReturnBy, TimeSpan Left = default)
{
    /// <summary>
    /// Trades the deadline for the time left: stopped 20 seconds before ReturnBy, it holds no
    /// deadline and a Left of 20 seconds. One that already stands still is returned as it is, so
    /// that a second stop does not lose what was left.
    /// </summary>
    public Absence StoppedAt(DateTimeOffset time) => ReturnBy is { } end ? new(Team, null, end - time) : this;
}

/// <summary>One state of a match, written as the client's game state: for one team's eyes, or with every card open.</summary>
public sealed partial class StateDocument
{
    /// <summary>
    /// Names the only entry of DiscountsOf. ChoiceOf sends the keys of that same dictionary, which
    /// keeps a turn's reduction keys in step with the team's reductions.
    /// </summary>
    const string DiscountKey = "next_card";

    readonly MatchTerms terms;
    readonly MatchState state;
    readonly HostState host;
    /// <summary>
    /// The index of the team that looks on. With null, no team counts as a rival and nothing is
    /// hidden.
    /// </summary>
    readonly int? viewer;

    StateDocument(MatchTerms terms, MatchState state, HostState host, int? viewer) =>
        (this.terms, this.state, this.host, this.viewer) = (terms, state, host, viewer);

    /// <summary>
    /// The element is complete on return, so later changes to the match do not reach it.
    /// </summary>
    public static JsonElement Of(MatchTerms terms, MatchState state, HostState host = default, int? viewer = null) =>
        JsonSerializer.SerializeToElement(new StateDocument(terms, state, host, viewer).Root(), Json.Options);

    /// <summary>The id under which the client knows a prompt.</summary>
    public static string IdOf(Prompt prompt) => $"input_{prompt.Id}";

    object Root()
    {
        // Rounds count from zero. With six regular rounds, round 3 is sent as 3 with no extra
        // rounds, and round 7 as 5 with two extra rounds.
        var regularRound = Math.Min(state.Round, state.Setup.Rounds - 1);
        // A draw is sent as winner -1. The activation and the conflict go out as lists of one
        // element or none, and the script's entries are null in a match without a script.
        return new
        {
            PlayerIndex = Team.Both.ToDictionary(team => terms.Contestants[team].UserId),
            Teams = state.Teams.Select(TeamOf),
            TeamPriority = new[] { state.Initiative, 1 - state.Initiative },
            RoundNumber = regularRound,
            ExtraRoundCount = state.Round - regularRound,
            InputRequired = InputOf(state.Prompt),
            CanSurrender = terms.ResignAllowed && state.Ending is null,
            EndState = state.Ending is { } ending
                ? new
                {
                    WinningTeam = ending.Winner ?? -1,
                    Conceded = ending.Reason == WinReason.Surrender,
                    WinReason = ending.Reason,
                }
                : null,
            state.SetupFinished,
            ActiveAbilityStack = state.Activation is { } activation ? [AbilityOf(activation)] : Array.Empty<object>(),
            AbilityComboCounter = state.StepsShown,
            ChannellingAbilities = Channels(),
            state.Phase,
            DisableCpu = host.ComputerIsOff,
            CardsInteractionsEnabled = state is { SetupFinished: true, Ending: null },
            FtueStage = terms.Script?.Lessons.Where(HasStarted).SelectMany(lesson => lesson.Stages),
            LanesHidden = terms
                .Script?.Lessons.Where(lesson => lesson.Round == state.Round)
                .SelectMany(lesson => lesson.HiddenLanes),
            BoardState = Board(),
            ConflictStates = state.Conflict is { } conflict ? [ConflictOf(conflict)] : Array.Empty<object>(),
            RevealOrder = RefsOf(state.RevealOrder),
            TraitStates = LocationTraits(),
            CurrentStake = state.Stake,
            state.NextStake,
            MatchGoal = state.SetupFinished && !IsGoalMet() ? terms.Script?.Goal : null,
        };
    }

    /// <summary>
    /// The deck is sorted by index, so the document shows which cards are in it but not the order
    /// in which the pile holds them. A card in transit leaves -1 in its slot and is listed under
    /// TransitioningCards instead. Empty draws take precedence over a full hand, and their count
    /// serves as the id, so each further empty draw yields a new one.
    /// </summary>
    object TeamOf(Team team) =>
        new
        {
            TotalScore = team.Score,
            ScoreIncrements = team.Scorings.Select(IncrementOf),
            team.Blood,
            Cards = team.Cards.Select(CardOf),
            Deck = Pile(team, Zone.Deck).Order(),
            Hand = Pile(team, Zone.Hand),
            Discard = Pile(team, Zone.Discard),
            Dead = Pile(team, Zone.Dead),
            ActiveCards = Slot.All.ToDictionary(
                slot => slot.Id,
                slot => team[slot] is { Transit: null } card ? card.Ref.Index : -1
            ),
            TransitioningCards = team
                .Cards.Where(card => card.Transit is not null)
                .ToDictionary(card => card.Ref.Index, TransitionOf),
            OutOfCards = team.EmptyDraws > 0 ? new { Id = team.EmptyDraws.ToString(CultureInfo.InvariantCulture) }
            : team.HasDrawnToFullHand && team.Count(Zone.Hand) == MatchSetup.MaxHandSize ? new { Id = "full_hand" }
            : null,
            Timer = host.Clock is { } clock && state.WaitsFor(team.Index) ? TimerOf(clock) : null,
            team.TimedOut,
            ReturnBy = host.Absence is { } absence && absence.Team == team.Index
                ? absence.ReturnBy?.ToUnixTimeSeconds()
                : null,
            IsComputer = terms.Contestants[team.Index].Computer is not null,
            PlacementOrder = state.RevealOrder.Where(card => card.Team == team.Index).Select(card => card.Index),
            HasStaked = team.Raise != Raise.None,
            CardCostReductions = DiscountsOf(team),
            JustStaked = team.RaiseIsOpen,
        };

    /// <summary>
    /// For viewer 0 only team 1 is a rival.
    /// </summary>
    bool IsRival(int team) => viewer is { } own && own != team;

    /// <summary>The viewer may know that the card is there, and what can be seen to happen to it, but not which it is.</summary>
    bool IsHidden(Card card) => IsRival(card.Team) && !card.IsOpen;

    static IEnumerable<int> Pile(Team team, Zone zone) => team.In(zone).Select(card => card.Ref.Index);

    static object TimerOf(TurnClock clock) =>
        new
        {
            VisibleDuration = clock.VisibleSeconds,
            TotalDuration = clock.TotalSeconds,
            Deadline = clock.Deadline.ToUnixTimeSeconds(),
        };

    /// <summary>
    /// No entry at all without a discount. Otherwise the whole hand is listed under a single
    /// charge: a discount of 2 with three cards in hand gives one entry with three cards, a
    /// reduction of 2 and one charge.
    /// </summary>
    static Dictionary<string, object> DiscountsOf(Team team) =>
        team.Discount == 0
            ? []
            : new()
            {
                [DiscountKey] = new
                {
                    AffectedCharacters = RefsOf(team.In(Zone.Hand)),
                    ReductionAmount = team.Discount,
                    Charges = 1,
                },
            };

    // The client picks its effect by the first source: two slots make points gather before they fly, and a type marks them as the board's own.
    static object IncrementOf(Scoring scoring)
    {
        // False only if the scoring slot is its own single source. Slot A scoring from A sends
        // [A]; B scoring from A sends [A, B]; A scoring from A and B sends [A, A] and [B, A].
        var gathers = scoring.Sources is not [var only] || only != scoring.Slot;
        return new
        {
            Amount = scoring.Points,
            Sources = scoring.Sources.Select(source => new
            {
                SourceSlots = gathers ? [source.Id, scoring.Slot.Id] : new[] { source.Id },
                Amount = scoring.PointsEach,
                SourceType = scoring.IsFromAbility ? (SlotKind?)null : scoring.Slot.Kind,
            }),
            Character = CharacterRef.Of(scoring.Scorer),
        };
    }

    /// <summary>
    /// Lessons add up: one that has started stays started as the match goes on, until a surrender
    /// or termination leaves only those meant for GivenUp. In any other match those never start.
    /// </summary>
    bool HasStarted(ScriptedLesson lesson)
    {
        var isGivenUp = state.Ending is { Reason: WinReason.Surrender or WinReason.Terminated };
        if (isGivenUp || lesson.From == LessonTime.GivenUp)
            return isGivenUp && lesson.From == LessonTime.GivenUp;

        // A resolution with a conflict under way already counts as Conflict, and the end of the
        // turn still does. Phases not named here depend on the prompt.
        var now = state.Phase switch
        {
            Phase.Resolution when state.Conflict is null => LessonTime.Resolution,
            Phase.Resolution or Phase.EndOfTurn => LessonTime.Conflict,
            Phase.Scoring => LessonTime.Scoring,
            _ => state.Prompt is TurnPrompt ? LessonTime.Turns : LessonTime.Deal,
        };
        // Lessons for the end wait for an ending, whatever their round or FirstLesson. The others
        // compare round first and time second, so the values of LessonTime must ascend in the
        // order of play. A scoring lesson of round 2 has started by the deal of round 3. A
        // negative round counts as 0, which lets the lessons of round 0 begin before it.
        return lesson.From == LessonTime.End
            ? state.Ending is not null
            : lesson.Round >= host.FirstLesson
                && (lesson.Round, lesson.From).CompareTo((Math.Max(0, state.Round), now)) <= 0;
    }

    /// <summary>Whether the stage that ticks the goal off is one of those that a match which goes on leaves out.</summary>
    bool IsGoalMet() =>
        terms.Script?.Lessons.Any(lesson =>
            lesson.Round < host.FirstLesson
            && lesson.Stages.Any(stage => stage.TryGetProperty("complete_match_goal", out _))
        ) == true;

    static IEnumerable<CharacterRef> RefsOf(IEnumerable<CardRef> cards) => cards.Select(CharacterRef.Of);

    static IEnumerable<CharacterRef> RefsOf(IEnumerable<Card> cards) => cards.Select(card => CharacterRef.Of(card.Ref));
}
