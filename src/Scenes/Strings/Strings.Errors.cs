/*
 * Supplies the wording of error messages, mostly as a Title and a Text property that share a stem
 * and are meant to be shown together. A few Text properties have no title of their own and need
 * one from another pair. The first four strings are labels that belong to no single error. Only
 * the full-disk and no-browser texts contain a placeholder; the others can be shown without
 * arguments. Many texts also tell the player what to do next or what state things are in, so
 * choosing the wrong pair misinforms them.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString ErrorCode => Text("Error code");
    public static LocalisedString ErrorCopy => Text("Copy ID");
    public static LocalisedString ErrorDismiss => Text("OK");
    public static LocalisedString ErrorUpdate => Text("Update");

    public static LocalisedString ErrorUnknownTitle => Text("Something went wrong");
    /// <summary>
    /// General wording that names no cause. It suggests a retry first and a restart only after a
    /// second failure.
    /// </summary>
    public static LocalisedString ErrorUnknownText =>
        Text("That did not work. Try again; if it fails once more, restart the game.");
    public static LocalisedString ErrorRefusedTitle => Text("Not accepted");
    /// <summary>
    /// Unlike a network failure, the server did answer here and said no. Reopening the screen comes
    /// first because what it shows may no longer match the server.
    /// </summary>
    public static LocalisedString ErrorRefusedText =>
        Text("The server would not do that. Open the screen again; if it still refuses, restart the game.");
    public static LocalisedString ErrorNetworkTitle => Text("Connection failed");
    public static LocalisedString ErrorNetworkText =>
        Text("The server could not be reached. If this happens again, check your connection.");
    public static LocalisedString ErrorNoAnswerTitle => Text("No answer");
    /// <summary>
    /// After a timeout the outcome is unknown: a purchase, for example, may have gone through
    /// although no reply arrived. The text therefore asks the player to look before repeating the
    /// action, where ErrorNetworkText only suggests checking the connection.
    /// </summary>
    public static LocalisedString ErrorNoAnswerText =>
        Text(
            "The server did not answer in time. What you asked for may have happened all the same, so look before you try again."
        );
    public static LocalisedString ErrorMaintenanceTitle => Text("Closed for repairs");
    public static LocalisedString ErrorMaintenanceText =>
        Text("The game is being worked on. Please come back a little later.");
    public static LocalisedString ErrorRestartTitle => Text("Something went wrong");
    /// <summary>
    /// Has the same title wording as the unknown error, but here a restart is required and not just
    /// suggested.
    /// </summary>
    public static LocalisedString ErrorRestartText => Text("The game needs to restart. Your progress is safe.");
    public static LocalisedString ErrorVersionTitle => Text("Update needed");
    public static LocalisedString ErrorVersionText =>
        Text("This version of the game is out of date. Update it to keep playing.");
    public static LocalisedString ErrorSignInTitle => Text("Could not sign in");
    public static LocalisedString ErrorSignInText =>
        Text("Your account could not be reached. Try again, or restart the game.");
    public static LocalisedString ErrorAccountDeletedTitle => Text("Account deleted");
    /// <summary>
    /// Says that the game starts again by itself, so it belongs where the caller triggers that
    /// restart. ErrorNoAccountText covers the same loss but leaves the restart to the player.
    /// </summary>
    public static LocalisedString ErrorAccountDeletedText =>
        Text("This account no longer exists. The game will start again, and you can begin anew.");
    public static LocalisedString ErrorNoAccountTitle => Text("No such account");
    public static LocalisedString ErrorNoAccountText =>
        Text("This account no longer exists. Restart the game to begin with a new one.");
    public static LocalisedString ErrorLastSignInTitle => Text("Cannot unlink");
    /// <summary>
    /// Unlinking the last sign-in would leave the account unreachable, so another has to be linked
    /// first.
    /// </summary>
    public static LocalisedString ErrorLastSignInText =>
        Text("This is the only way to sign in to your account. Link another first.");
    public static LocalisedString ErrorSignInTakenTitle => Text("Already linked");
    public static LocalisedString ErrorSignInTakenText => Text("That sign-in belongs to another Velk account.");
    public static LocalisedString ErrorNameTitle => Text("Choose another name");
    public static LocalisedString ErrorNameText => Text("That name is not allowed.");
    /// <summary>
    /// A more precise reason than ErrorNameText, with no title of its own. The rule has two halves:
    /// at least one letter that can be displayed, and neither angle bracket, the characters that
    /// enclose the size tags in other strings of this class.
    /// </summary>
    public static LocalisedString ErrorNameCharactersText =>
        Text("A name needs a letter that can be shown, and no < or >.");
    public static LocalisedString ErrorFundsTitle => Text("Not enough");
    public static LocalisedString ErrorFundsText => Text("You cannot afford this yet.");
    public static LocalisedString ErrorExperienceTitle => Text("Not yet");
    /// <summary>
    /// Experience goes to one of the cards played in a match, not to all of them, so playing a card
    /// once does not guarantee progress on it.
    /// </summary>
    public static LocalisedString ErrorExperienceText =>
        Text("This card needs more experience first. Every match brings some to one of the cards that you played.");
    public static LocalisedString ErrorLivesTitle => Text("No lives left");
    public static LocalisedString ErrorLivesText => Text("You can play this chronicle again once a life is back.");
    public static LocalisedString ErrorNoAnswerYetTitle => Text("No answer yet");
    /// <summary>
    /// The counterpart of ErrorNoAnswerText for a request that is still pending. It promises that
    /// the request will complete, and only once, so it suits only requests that are sent again
    /// without being carried out twice. Closing the game would break that promise, which is why the
    /// player is asked to keep it open.
    /// </summary>
    public static LocalisedString ErrorNoAnswerYetText =>
        Text(
            "The server is slow to answer. Keep the game open: your request goes through as soon as it does, and only once."
        );
    public static LocalisedString ErrorDiskFullTitle => Text("The disk is full");
    /// <summary>
    /// {0} is the location of the game's files and stands on a line of its own, so a long path does
    /// not break up the sentence.
    /// </summary>
    public static LocalisedString ErrorDiskFullText =>
        Text("No room is left for the game's files in\n{0}\nFree some space to go on.");
    /// <summary>
    /// Concerns storage on the server, not the folder named in ErrorDiskFullText. It states that
    /// nothing has changed, so it must not be used after a partly stored request.
    /// </summary>
    public static LocalisedString ErrorServerDiskFullText =>
        Text("The server has no room to store this, so nothing has changed. Free some space, and try again.");
    public static LocalisedString ErrorClaimTitle => Text("Reward not claimed");
    public static LocalisedString ErrorClaimText =>
        Text("The server did not accept this claim. The reward may have run out, or been paid already.");
    public static LocalisedString ErrorAddressTitle => Text("No browser found");
    /// <summary>
    /// {0} is the address that could not be opened. Showing it lets the player enter it elsewhere
    /// by hand.
    /// </summary>
    public static LocalisedString ErrorAddressText => Text("Nothing here opens this address:\n{0}");
    public static LocalisedString ErrorOfferTitle => Text("Offer ended");
    public static LocalisedString ErrorOfferText => Text("This is no longer on sale.");
    public static LocalisedString ErrorDeckTitle => Text("Check your deck");
    public static LocalisedString ErrorDeckText =>
        Text("This deck cannot be played as it is. Open it in your collection to mend it.");
    public static LocalisedString ErrorDeckCodeTitle => Text("Unreadable deck code");
    public static LocalisedString ErrorDeckCodeText =>
        Text("That is not a deck code. Check that you copied all of it.");
    public static LocalisedString ErrorMatchmakingTitle => Text("No match made");
    public static LocalisedString ErrorMatchmakingText => Text("The match could not begin. Please try again.");
    public static LocalisedString ErrorInMatchTitle => Text("Already playing");
    public static LocalisedString ErrorInMatchText => Text("You are still in another match.");
    public static LocalisedString ErrorMatchOverTitle => Text("The match is over");
    public static LocalisedString ErrorMatchOverText => Text("It ended while you were away.");
    public static LocalisedString ErrorMatchLostTitle => Text("Match interrupted");
    /// <summary>
    /// Only the display of the match has failed, and the match itself may go on, so the text points
    /// to rejoining.
    /// </summary>
    public static LocalisedString ErrorMatchLostText =>
        Text("The match could not be shown any longer. If it still goes on, you can rejoin it from the city.");
    /// <summary>
    /// Used without a title of its own. A lesson starts over, so this text does not offer the
    /// rejoining that ErrorMatchLostText does.
    /// </summary>
    public static LocalisedString ErrorLessonLostText =>
        Text("The match could not be shown any longer. The lesson begins again.");
    public static LocalisedString ErrorScreenTitle => Text("Not shown");
    public static LocalisedString ErrorScreenText =>
        Text("This could not be opened. Try again; if it fails once more, restart the game.");
    public static LocalisedString ErrorConnectionGoneTitle => Text("Connection lost");
    /// <summary>
    /// The final stage of a lost connection: it announces a restart, whereas ConnectionLostHint
    /// still lets the player wait.
    /// </summary>
    public static LocalisedString ErrorConnectionGoneText =>
        Text("The server stopped answering, so the game will restart. Your progress is safe.");
    public static LocalisedString ErrorTurnTitle => Text("Turn not accepted");
    public static LocalisedString ErrorTurnText =>
        Text("That turn could not be played. Check your cards and try again.");
    public static LocalisedString ErrorAccountKeptTitle => Text("Account not deleted");
    public static LocalisedString ErrorAccountKeptText =>
        Text("Your account could not be deleted. Please try again later.");
    public static LocalisedString ErrorDownloadTitle => Text("Download failed");
    public static LocalisedString ErrorDownloadText =>
        Text("Some of the game could not be downloaded. Check your connection and try again.");
    public static LocalisedString ErrorExpiredTitle => Text("No longer available");
    public static LocalisedString ErrorExpiredText =>
        Text("This has changed since you last looked. Open it again to see how things stand.");
}
