/*
 * Composes the background sound of the menu, of the search and of each place, and ties every one
 * to a pair of start and stop events. Gestures from Instruments give arrays of tones; Bed and Now
 * turn each array into a Sound of its own through Returning, with short or long pauses. Place then
 * gathers such layers into one start event that plays them all, and a stop event that refers to
 * it. Static fields are initialised from top to bottom, so layers that places share must stand
 * above Harbour, Search and Places, or they would still be null there.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Audio.Mappings;
using static QuillmoorGames.Velk.Game.Audio.EVENTS;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    /// <summary>What is heard behind everything else. All of it returns when it likes, so that no place repeats itself.</summary>
    static class Ambiences
    {
        /// <summary>
        /// Wind returns six gusts, and each becomes a Sound that returns by itself. They last from
        /// 2.7 to 4.05 seconds; the first climbs from 300 to 390 Hz, while the second falls from
        /// 420 to 330.
        /// </summary>
        static readonly Sound[] Air = Bed(0.65f, Wind(300, 2.7f));
        /// <summary>
        /// Three waves of 6.2, 7.44 and 6.82 seconds. As their lengths differ, they drift against
        /// each other and do not break together.
        /// </summary>
        static readonly Sound[] Canal = Bed(0.85f, Waves(-9, 6.2f));
        /// <summary>
        /// Talk seeds its chance with note times seconds, cut to a whole number, so the first voice
        /// has seed -74 and murmurs the same in every run. Another note or length may therefore
        /// change the rhythm of the syllables as well.
        /// </summary>
        static readonly Sound[] Company = Bed(0.32f, Talk(-14, 5.3f), Talk(-8, 4.1f).Times(0.7f), Talk(-11, 6.7f));
        static readonly Sound[] Hall = Bed(0.16f, Wind(220, 3.1f));
        /// <summary>
        /// Each creak gives 30 jerks for a second of its length, so the first has 15. They are
        /// placed by a square root, which crowds them towards the end.
        /// </summary>
        static readonly Sound[] Creaks = Now(0.3f, Creak(-17, 0.5f), Creak(-13, 0.3f), Creak(-20, 0.7f));

        /// <summary>
        /// Thirteen sounds in all: three waves, six gusts, three creaks and a single bell.
        /// </summary>
        public static readonly StartEndWwiseEvent Harbour = Place(
            PLAY_MENU_AMBIENCE,
            STOP_MENU_AMBIENCE,
            Bed(0.9f, Waves(-5, 6.8f)),
            Bed(0.3f, Wind(420, 2.3f)),
            Creaks,
            Now(0.35f, Toll(-12, 2.5f))
        );

        /// <summary>
        /// In Walk every second step is two semitones lower and comes 0.12 of a pace early. The
        /// first walk, at a pace of 0.48, thus steps at 0, 0.42, 0.96 and 1.38 seconds.
        /// </summary>
        public static readonly StartEndWwiseEvent Search = Place(
            PLAY_SEARCHING_AMBIENCE,
            STOP_SEARCHING_AMBIENCE,
            Air,
            Now(0.35f, Walk(-12, 0.48f, 4), Walk(-14, 0.56f, 3), Walk(-10, 0.38f, 6), Walk(-13, 0.5f, 5))
        );

        /// <summary>By the id of the place.</summary>
        public static readonly IdToWwiseStartEndMapping Places = new()
        {
            FallbackData = Place("PLAY_STREET_AMB", "STOP_STREET_AMB", Air, Creaks),
            ["exchange"] = Place(
                PLAY_CHATTER_AMB,
                STOP_CHATTER_AMB,
                Company,
                Hall,
                Now(0.16f, Clink(0.06f, 0, 4, 2), Clink(0.13f, -3, -5), Clink(0.045f, -2, 1, -4, 0, 2), Clink(0, -8)),
                Now(0.3f, Thud(190, 0.12f), [.. Pat(-4), .. Pat(-7).At(0.4f)], Toll(0, 1.5f))
            ),
            ["masque_theatre"] = Place(
                PLAY_FOYER_AMB,
                STOP_FOYER_AMB,
                Company,
                Hall,
                Now(0.2f, Swell(2.2f, -12), Swell(1.8f, -5, -12), Swell(2.6f, -19, -12)),
                Now(0.2f, Pluck(0.4f, -12, -5), Strum(0.3f, -12, -9, -5))
            ),
            ["smugglers_quay"] = Place(
                PLAY_PUB_AMB,
                STOP_PUB_AMB,
                Canal,
                Company,
                Hall,
                Creaks,
                Now(0.4f, Thud(190, 0.12f), Toll(-12, 2.5f))
            ),
            ["old_palace"] = Place(
                PLAY_RESTAURANT_AMB,
                STOP_RESTAURANT_AMB,
                Company,
                Hall,
                Now(0.2f, Clink(0.09f, 7, 9), Clink(0.16f, 9, 4), Clink(0, 5), Clink(0.12f, 2, 7, 4)),
                Clock
            ),
            ["drowned_bells"] = Place(
                PLAY_CELLAR_AMB,
                STOP_CELLAR_AMB,
                Canal,
                Air,
                Now(0.5f, Toll(-17, 2.6f), Toll(-12, 2.2f), Toll(-24, 3)),
                Now(
                    0.3f,
                    Bend(14, 22, 0.05f),
                    Bend(10, 19, 0.06f),
                    [.. Bend(16, 23, 0.05f), .. Bend(12, 20, 0.05f).At(0.7f)]
                )
            ),
            ["lamp_market"] = Place(
                PLAY_LIGHT_BUZZ_AMB,
                STOP_LIGHT_BUZZ_AMB,
                Bed(0.6f, Wind(170, 1.3f)),
                Bed(0.24f, Talk(-12, 5.9f), Talk(-9, 4.7f)),
                Now(0.4f, Slide(240, 520, 0.3f), Slide(300, 620, 0.5f), Slide(460, 250, 0.4f)),
                Now(0.2f, Clink(0.14f, -12, -9), Clink(0.22f, -8, -13), Clink(0, -10))
            ),
            ["gallows_bridge"] = Place(
                PLAY_TRAFFIC_DISTANT_AMB,
                STOP_TRAFFIC_DISTANT_AMB,
                Canal,
                Air,
                Now(0.4f, Walk(-7, 0.23f, 6), Walk(-9, 0.31f, 5), Walk(-5, 0.2f, 8), Walk(-12, 0.48f, 4)),
                Now(0.3f, Toll(-5, 1.5f))
            ),
            ["great_forge"] = Place(
                "PLAY_FORGE_AMB",
                "STOP_FORGE_AMB",
                Bed(0.7f, Wind(190, 2.9f)),
                Bed(0.5f, Crackle(4.3f), Crackle(6.1f)),
                Now(
                    0.26f,
                    Hammer(-9),
                    [.. Hammer(-6), .. Hammer(-8).At(0.47f)],
                    [.. Hammer(-5), .. Hammer(-5).At(0.52f), .. Hammer(-10).At(0.9f)],
                    [.. Hammer(-4), .. Hammer(-4).At(0.36f), .. Hammer(-7).At(0.81f), .. Hammer(-4).At(1.19f)]
                )
            ),
            ["wild_gardens"] = Place(
                "PLAY_GARDEN_AMB",
                "STOP_GARDEN_AMB",
                Bed(0.65f, Wind(700, 2.9f)),
                Now(
                    0.25f,
                    Birdsong(-3),
                    Birdsong(3),
                    [.. Birdsong(2), .. Birdsong(0).At(0.5f)],
                    [.. Birdsong(-6), .. Birdsong(-4).At(0.8f)],
                    [.. Birdsong(5), .. Birdsong(5).At(0.3f), .. Birdsong(1).At(0.7f)]
                )
            ),
        };

        /// <summary>The one thing that keeps its time.</summary>
        static Sound[] Clock =>
            [
                new([.. Tick(-4), .. Tick(-7).At(1)])
                {
                    // With ticks at 0 and 1 and a loop of 2, one is heard each second, high and
                    // low in turn. No Pause or Variation is set here, unlike in Returning, as
                    // either would upset the beat. Clock is a property, so it may stand below
                    // Places, which reads it.
                    Bus = Buses.Places,
                    Gain = AmbienceLevel * 0.3f,
                    LoopLength = 2,
                    Fade = 1.5f,
                },
            ];

        /// <summary>
        /// Flattens the layers into one Play action per sound, in the order given, so a layer has
        /// no existence of its own once the event is defined. Stopper is given the start event too,
        /// so both must belong to the same place.
        /// </summary>
        static StartEndWwiseEvent Place(SoundEvent start, SoundEvent end, params Sound[][] layers) =>
            new(
                Define(
                    Bank.Ambience,
                    start,
                    [.. layers.SelectMany(sounds => sounds, (_, sound) => new SoundAction.Play(sound))]
                ),
                Stopper(Bank.Ambience, end, start)
            );

        /// <summary>Parts that overlap, as each returns almost as soon as it is over.</summary>
        static Sound[] Bed(float level, params Tone[][] parts) => Returning(0, 0.8f, level, parts);

        /// <summary>
        /// What stands out of it now and then. Each returns on its own, and not within half a minute, so that nobody comes to expect it.
        /// </summary>
        static Sound[] Now(float level, params Tone[][] sounds) => Returning(30, 90, level, sounds);

        /// <summary>
        /// Makes one Sound per part, so the parts of a layer pause independently of each other; no
        /// parts give no sounds. The level multiplies whatever gain the tones already have: the
        /// second voice of Company, at 0.7 within 0.32, ends at 0.224 of AmbienceLevel. Bed passes
        /// pauses of 0 to 0.8, Now of 30 to 90.
        /// </summary>
        static Sound[] Returning(float least, float most, float level, Tone[][] parts) =>
            [
                .. parts.Select(part => new Sound(part)
                {
                    Bus = Buses.Places,
                    Gain = AmbienceLevel * level,
                    Pause = (least, most),
                    Variation = (1, 4),
                    Width = 0.8f,
                    Fade = 1.5f,
                }),
            ];
    }
}
