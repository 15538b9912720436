/*
 * Holds the words of the settings menu, from graphics and sound to the account, the retreat from a
 * match and the legal entries. Texts take their property's name as the key, except the four
 * resolution steps, which pass keys of their own. Nothing here changes a setting, so the numbers
 * and steps in the words must be kept in line with the code that applies them.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString SettingsTitle => Text("Settings");
    public static LocalisedString SettingsGeneral => Text("General");
    public static LocalisedString SettingsGraphics => Text("Graphics");
    public static LocalisedString SettingsAudio => Text("Audio");
    public static LocalisedString SettingsMatch => Text("Match");
    public static LocalisedString SettingsLanguage => Text("Language");
    public static LocalisedString SettingsHaptics => Text("Vibration");
    public static LocalisedString SettingsChangeName => Text("Change name");
    public static LocalisedString SettingsSwitchAccount => Text("Switch account");
    public static LocalisedString SettingsDeleteAccount => Text("Delete account");
    public static LocalisedString SettingsTutorial => Text("Replay the tutorial");
    public static LocalisedString SettingsLegal => Text("Legal");
    public static LocalisedString SettingsFrameRate => Text("Frame rate");
    public static LocalisedString SettingsFrameRateAuto => Text("Auto");
    /// <summary>
    /// The rate is part of the words, with no placeholder, so altering the number here alters only
    /// what the player reads.
    /// </summary>
    public static LocalisedString SettingsFrameRate30 => Text("30 fps");
    public static LocalisedString SettingsFrameRate60 => Text("60 fps");
    public static LocalisedString SettingsQuality => Text("Quality");
    public static LocalisedString SettingsQualityLow => Text("Low");
    public static LocalisedString SettingsQualityMedium => Text("Medium");
    public static LocalisedString SettingsQualityHigh => Text("High");
    public static LocalisedString SettingsResolution => Text("Resolution");
    /// <summary>
    /// The second argument replaces the key that Text would take from the property's name: this
    /// text is found under SETTINGS_MAX, not SettingsResolutionMax. The three steps below do
    /// likewise, and translations must use those keys. The compiler does not notice a key doubled
    /// in this way; EnglishTable would throw, because its ToDictionary takes a key only once.
    /// </summary>
    public static LocalisedString SettingsResolutionMax => Text("Max", "SETTINGS_MAX");
    public static LocalisedString SettingsResolutionHigh => Text("High", "SETTINGS_HIGH");
    public static LocalisedString SettingsResolutionMedium => Text("Medium", "SETTINGS_MEDIUM");
    public static LocalisedString SettingsResolutionLow => Text("Low", "SETTINGS_LOW");
    public static LocalisedString SettingsGraphicsHint => Text("Lower these if the game stutters.");
    public static LocalisedString SettingsMasterVolume => Text("Volume");
    public static LocalisedString SettingsMusicVolume => Text("Music");
    public static LocalisedString SettingsEffectsVolume => Text("Effects");
    /// <summary>
    /// The player reads "Retreat" although the key says surrender. The hint below uses the same
    /// word, so change the two together.
    /// </summary>
    public static LocalisedString SettingsSurrender => Text("Retreat");
    public static LocalisedString SettingsSurrenderHint =>
        Text(
            "Retreating ends the match at once, and counts as a defeat. If you quit the game, you can return for as long as the match goes on."
        );
    public static LocalisedString SettingsQuit => Text("Quit game");
    public static LocalisedString SettingsPlayerId => Text("Player {0}");
    public static LocalisedString SettingsVersion => Text("Version {0}");
    public static LocalisedString SettingsServer => Text("Server {0}");
    public static LocalisedString LegalTerms => Text("Terms of service");
    public static LocalisedString LegalPrivacy => Text("Privacy policy");
    public static LocalisedString LegalConsent => Text("Manage consent");
}
