/*
 * Supplies the wording shown during a match: the turn button, round and phase labels, stake
 * notices, outcomes and emotes. Several strings decide their own wording through choose, which
 * compares an argument with the listed options and falls back to the last text when none fits. The
 * turn button strings read the same argument positions, with {4} for the second line and {5} for
 * the kind of step, so one argument list can serve them all. Moving an argument therefore affects
 * several strings at once.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    /// <summary>
    /// The outer test wins: if {3} is True the result is "Extra round", whatever {2} says.
    /// Otherwise {2} decides on "Final round", and only when both are false do the numbers show, as
    /// in "Round 2 of 6".
    /// </summary>
    public static LocalisedString HudRound =>
        Text("{3:choose(True):Extra round|{2:choose(True):Final round|Round {0} of {1}}}");
    /// <summary>
    /// Both lines branch on {5}, and {6} counts the cards marked for swapping. With mulligan and 0
    /// it reads "Keep all" over "Click cards to redraw"; with mulligan and 2, "Swap 2" over "for
    /// new cards". With pick it reads "Confirm" over "Make your choice", and any other value gives
    /// "End turn" over {4}.
    /// </summary>
    public static LocalisedString HudEndTurn =>
        Text(
            "{5:choose(mulligan|pick):{6:choose(0):Keep all|Swap {6}}|Confirm|End turn}\n<size=30>{5:choose(mulligan|pick):{6:choose(0):Click cards to redraw|for new cards}|Make your choice|{4}}</size>"
        );
    /// <summary>
    /// Uses only {4}, yet the four arguments before it must still be passed, because the position
    /// is fixed by the strings beside it.
    /// </summary>
    public static LocalisedString HudTimeUp => Text("Time is up\n<size=30>{4}</size>");
    public static LocalisedString HudWaiting =>
        Text("Rival's move\n<size=30>{5:choose(mulligan):Choosing cards|{4}}</size>");
    /// <summary>
    /// "Dealing" appears in two cases: when {0} is 0, and in a later round when {5} is mulligan.
    /// Otherwise the first line is "Resolving", and the second shows "Choosing a target" for pick
    /// or {4} for anything else.
    /// </summary>
    public static LocalisedString HudResolving =>
        Text(
            "{0:choose(0):Dealing|{5:choose(mulligan):Dealing|Resolving\n<size=30>{5:choose(pick):Choosing a target|{4}}</size>}}"
        );
    public static LocalisedString HudScoring => Text("Scoring\n<size=30>{4}</size>");
    public static LocalisedString HudContinue => Text("Continue");
    /// <summary>
    /// Reads a member called Seconds from the argument, so a plain number will not do. On a
    /// TimeSpan that member is only the part from 0 to 59: 75 seconds would show as 15.
    /// </summary>
    public static LocalisedString HudSeconds => Text("{Seconds}");

    public static LocalisedString HudPhasePlan => Text("Plan");
    public static LocalisedString HudPhaseReveal => Text("Reveal");
    public static LocalisedString HudPhaseEnd => Text("End");
    public static LocalisedString HudPhaseScore => Text("Score");
    public static LocalisedString HudYou => Text("You");
    public static LocalisedString HudRival => Text("Rival");
    public static LocalisedString HudTarget => Text("Goal\n<size=44>{0}</size>");
    public static LocalisedString HudStake => Text("Stake");
    public static LocalisedString HudRaiseStake => Text("Double");
    public static LocalisedString HudRivalOptions => Text("Where your rival can play");
    public static LocalisedString HudFirst => Text("Reveals first");
    public static LocalisedString HudDisconnected => Text("Offline");

    /// <summary>
    /// This and HudRoundOf are bare words without placeholders, so the numbers have to be displayed
    /// separately. HudRound is the version that holds a complete sentence.
    /// </summary>
    public static LocalisedString HudNextRound => Text("Round");
    public static LocalisedString HudRoundOf => Text("of");
    public static LocalisedString HudFinalRound => Text("Final round");
    public static LocalisedString HudExtraRound => Text("Extra round");
    /// <summary>
    /// The argument is compared with the literal word You, and any other value speaks of the rival.
    /// Pass that fixed word and not a translated label, or the player's own empty deck is reported
    /// as the rival's.
    /// </summary>
    public static LocalisedString HudOutOfCards =>
        Text("{0:choose(You):You have|Your rival has} no cards left to draw");
    public static LocalisedString HudFullHand => Text("Your hand is full: the next card waits in your deck");
    public static LocalisedString HudOutOfTime => Text("Out of time");
    public static LocalisedString HudNotEnoughBlood => Text("Not enough blood");
    public static LocalisedString HudAlreadyStaked => Text("You have already doubled the stake");
    public static LocalisedString HudInvalidInput =>
        Text("That has not been confirmed\n<size=34>If the match goes on, you can try again</size>");
    public static LocalisedString HudTooLate =>
        Text("Your turn came too late\n<size=34>The round ended while you were offline</size>");
    public static LocalisedString HudStakingUnavailable => Text("The stake cannot be doubled now");
    public static LocalisedString HudStakeLost => Text("The stake has not been doubled");
    /// <summary>
    /// {0} is the stake after doubling, not the amount added. The second line explains why
    /// retreating is blocked for the moment.
    /// </summary>
    public static LocalisedString HudPlayerStaked =>
        Text(
            "You double the stake to {0}\n<size=34>You cannot retreat until your rival has had a turn to answer.</size>"
        );
    /// <summary>
    /// {1} decides whether the advice appears. The text after the last bar is empty, so any value
    /// but True leaves just the first line, without a trailing line break.
    /// </summary>
    public static LocalisedString HudOpponentStaked =>
        Text(
            "Your rival doubles the stake to {0}{1:choose(True):\n<size=34>Retreat now, or play on for twice as much.</size>|}"
        );
    public static LocalisedString HudNeutralStake => Text("The stake rises to {0}");
    public static LocalisedString HudStakeFigure => Text("{0}");

    public static LocalisedString HudVictory => Text("Victory");
    public static LocalisedString HudDefeat => Text("Defeat");
    public static LocalisedString HudDraw => Text("Draw");
    public static LocalisedString HudRetreat => Text("Retreat");
    public static LocalisedString HudTerminated => Text("A player left the match");
    public static LocalisedString HudOpponentConceded => Text("Your rival retreated");
    public static LocalisedString HudOpponentFailedToJoin => Text("Your rival never arrived");
    public static LocalisedString HudAwaitedRival => Text("Your rival is late");
    /// <summary>
    /// The minute is written into the sentence, so it has to be changed by hand if the waiting time
    /// changes.
    /// </summary>
    public static LocalisedString HudAwaitedRivalOutcome =>
        Text("If they do not come within a minute, you win. Wait for them: if you retreat now, you lose.");
    /// <summary>
    /// Seconds are padded to two digits: a TimeSpan of 65 seconds reads "1:05". Hours are not
    /// shown, so the wait has to stay below one hour.
    /// </summary>
    public static LocalisedString HudRivalAway => Text("Your rival is away: you win in {Minutes}:{Seconds:00}");
    public static LocalisedString HudFavour => Text("Favour towards the next rank");
    public static LocalisedString HudRankSafe => Text("You cannot fall below this rank");

    public static LocalisedString HudMute => Text("Mute emotes");
    public static LocalisedString HudUnmute => Text("Unmute emotes");
    public static LocalisedString HudPileDeck => Text("Deck");
    public static LocalisedString HudPileHand => Text("Hand");
    public static LocalisedString HudPileDefeated => Text("Defeated");
    public static LocalisedString HudPileDestroyed => Text("Destroyed");
    public static LocalisedString EmoteGoodGame => Text("Good game");
    public static LocalisedString EmoteToast => Text("For Velk!");
    public static LocalisedString EmoteWow => Text("Wow!");
    public static LocalisedString EmoteComeOn => Text("Come on!");
    public static LocalisedString EmoteHello => Text("Hello!");
    public static LocalisedString EmoteNicePlay => Text("Nice play");
    public static LocalisedString EmoteNotGood => Text("Not good…");
}
