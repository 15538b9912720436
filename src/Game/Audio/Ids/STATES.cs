/*
 * Names the sound engine's state and switch groups, with one nested class per group. A group's
 * GROUP field is a numeric id computed from the class name, and its values are built from two
 * names, the group's and their own. Renaming a nested class therefore changes its GROUP and all of
 * its values together, while renaming one field affects that value alone. States apply to the
 * whole game, and switches to a single object, which is why they have separate types.
 */
namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>The global sound states, by group.</summary>
public static class STATES
{
    public static class CHARACTER
    {
        /// <summary>
        /// Computed on its own from the same class name that the states below are given, so the two
        /// agree as long as both use nameof of this class.
        /// </summary>
        public static readonly uint GROUP = SoundId.Of(nameof(CHARACTER));
        public static readonly SoundState ANIMAL = new(nameof(CHARACTER), nameof(ANIMAL));
        public static readonly SoundState FEMALE = new(nameof(CHARACTER), nameof(FEMALE));
        public static readonly SoundState MALE = new(nameof(CHARACTER), nameof(MALE));
        /// <summary>
        /// NONE occurs in all five state groups. The group name passed with it keeps them apart, so
        /// setting this one leaves the other groups alone.
        /// </summary>
        public static readonly SoundState NONE = new(nameof(CHARACTER), nameof(NONE));
    }

    public static class EMOTE
    {
        /// <summary>
        /// Inside the class, nameof(EMOTE) refers to the enclosing class and gives just "EMOTE",
        /// without the outer STATES.
        /// </summary>
        public static readonly uint GROUP = SoundId.Of(nameof(EMOTE));
        public static readonly SoundState CACKLE = new(nameof(EMOTE), nameof(CACKLE));
        public static readonly SoundState CHUCKLE = new(nameof(EMOTE), nameof(CHUCKLE));
        /// <summary>
        /// Compound names such as this are written without underscores, and that exact text
        /// identifies the state.
        /// </summary>
        public static readonly SoundState EXASPERATEDGROAN = new(nameof(EMOTE), nameof(EXASPERATEDGROAN));
        public static readonly SoundState GASP = new(nameof(EMOTE), nameof(GASP));
        public static readonly SoundState GROWL = new(nameof(EMOTE), nameof(GROWL));
        public static readonly SoundState GRUMBLE = new(nameof(EMOTE), nameof(GRUMBLE));
        public static readonly SoundState HISS = new(nameof(EMOTE), nameof(HISS));
        public static readonly SoundState HUMMINGSIGH = new(nameof(EMOTE), nameof(HUMMINGSIGH));
        public static readonly SoundState LAUGHNERVOUS = new(nameof(EMOTE), nameof(LAUGHNERVOUS));
        public static readonly SoundState LONGSIGH = new(nameof(EMOTE), nameof(LONGSIGH));
        public static readonly SoundState LOWGRUNT = new(nameof(EMOTE), nameof(LOWGRUNT));
        public static readonly SoundState MOANTIRED = new(nameof(EMOTE), nameof(MOANTIRED));
        public static readonly SoundState NONE = new(nameof(EMOTE), nameof(NONE));
        public static readonly SoundState SCOFF = new(nameof(EMOTE), nameof(SCOFF));
        public static readonly SoundState SHARPEXHALE = new(nameof(EMOTE), nameof(SHARPEXHALE));
        public static readonly SoundState SHARPINHALE = new(nameof(EMOTE), nameof(SHARPINHALE));
        public static readonly SoundState SHIVER = new(nameof(EMOTE), nameof(SHIVER));
        public static readonly SoundState YAWN = new(nameof(EMOTE), nameof(YAWN));
    }

    public static class EMOTION
    {
        /// <summary>
        /// EMOTION and EMOTE are separate groups with separate ids, so an object of one cannot
        /// stand in for the other, and a value can be set in both at once.
        /// </summary>
        public static readonly uint GROUP = SoundId.Of(nameof(EMOTION));
        public static readonly SoundState ANGER = new(nameof(EMOTION), nameof(ANGER));
        public static readonly SoundState FRUSTRATED = new(nameof(EMOTION), nameof(FRUSTRATED));
        public static readonly SoundState HAPPY = new(nameof(EMOTION), nameof(HAPPY));
        public static readonly SoundState NERVOUS = new(nameof(EMOTION), nameof(NERVOUS));
        public static readonly SoundState NONE = new(nameof(EMOTION), nameof(NONE));
        public static readonly SoundState RELIEF = new(nameof(EMOTION), nameof(RELIEF));
        public static readonly SoundState SAD = new(nameof(EMOTION), nameof(SAD));
        public static readonly SoundState SHOCK = new(nameof(EMOTION), nameof(SHOCK));
    }

    public static class MUSIC_FE
    {
        public static readonly uint GROUP = SoundId.Of(nameof(MUSIC_FE));
        public static readonly SoundState MAIN = new(nameof(MUSIC_FE), nameof(MAIN));
        public static readonly SoundState NONE = new(nameof(MUSIC_FE), nameof(NONE));
        public static readonly SoundState SEARCH = new(nameof(MUSIC_FE), nameof(SEARCH));
        /// <summary>
        /// MAIN, SEARCH and SPLASH also appear as the endings of the SET_STATE events in EVENTS;
        /// those are events to post, and these are values to set.
        /// </summary>
        public static readonly SoundState SPLASH = new(nameof(MUSIC_FE), nameof(SPLASH));
    }

    public static class MUSIC_GAME
    {
        /// <summary>
        /// Separate from MUSIC_FE, so choosing a state here does not clear the one chosen there.
        /// </summary>
        public static readonly uint GROUP = SoundId.Of(nameof(MUSIC_GAME));
        public static readonly SoundState GAME_STANDARD = new(nameof(MUSIC_GAME), nameof(GAME_STANDARD));
        public static readonly SoundState NONE = new(nameof(MUSIC_GAME), nameof(NONE));
    }
}

/// <summary>The choices that an object makes for its sounds, by group.</summary>
public static class SWITCHES
{
    public static class CARDREVEAL
    {
        public static readonly uint GROUP = SoundId.Of(nameof(CARDREVEAL));
        /// <summary>
        /// The value repeats the group's words with underscores, while the group is written as one
        /// word; both texts are used as they stand.
        /// </summary>
        public static readonly SoundSwitch CARD_REVEAL_GENERIC = new(nameof(CARDREVEAL), nameof(CARD_REVEAL_GENERIC));
    }

    public static class CLANS
    {
        public static readonly uint GROUP = SoundId.Of(nameof(CLANS));
        public static readonly SoundSwitch DEFAULT = new(nameof(CLANS), nameof(DEFAULT));
    }

    public static class OPPONENT_CHARACTER
    {
        public static readonly uint GROUP = SoundId.Of(nameof(OPPONENT_CHARACTER));
        /// <summary>
        /// FEMALE and MALE share their names with states of STATES.CHARACTER, but these are
        /// switches of another group, so the compiler rejects one in place of the other.
        /// </summary>
        public static readonly SoundSwitch FEMALE = new(nameof(OPPONENT_CHARACTER), nameof(FEMALE));
        public static readonly SoundSwitch MALE = new(nameof(OPPONENT_CHARACTER), nameof(MALE));
        public static readonly SoundSwitch OTHER = new(nameof(OPPONENT_CHARACTER), nameof(OTHER));
    }
}
