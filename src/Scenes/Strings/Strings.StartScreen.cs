/*
 * Texts from launch to the city: the update check, sign-in, loading and the return to a running
 * match, with the first greeting and the messages for a failed sign-in.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString StartLoggingIn => Text("Signing in…");
    public static LocalisedString StartLoading => Text("Opening your ledger…");
    public static LocalisedString StartLoaded => Text("Entering the city…");
    public static LocalisedString StartCheckingForUpdates => Text("Checking for updates…");
    public static LocalisedString StartRejoining => Text("Returning to your match…");
    /// <summary>
    /// The line break is part of the text, so a translation has to set its own.
    /// </summary>
    public static LocalisedString StartWelcome =>
        Text("The Prince's seat stands empty.\nGather your people and take it.");
    public static LocalisedString StartNewPlayer => Text("New player");
    public static LocalisedString StartHaveAccount => Text("Played before?");
    /// <summary>
    /// A heading, so it lacks the dots of StartLoggingIn; the two have separate keys and are
    /// translated apart.
    /// </summary>
    public static LocalisedString LoginInProgressTitle => Text("Signing in");
    public static LocalisedString LoginFailedTitle => Text("Sign-in failed");
    public static LocalisedString LoginFailedHint =>
        Text("Check your connection and try again. If it keeps happening, write to us.");
    public static LocalisedString LoginSupport => Text("Support");
    public static LocalisedString LoginFailedClose => Text("Close");
}
