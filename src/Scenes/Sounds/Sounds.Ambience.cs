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
        static readonly List<SoundEvent> started = [];
        static readonly Sound[] Air = Bed(0.65f, Wind(300, 2.7f));
        static readonly Sound[] Canal = Bed(0.85f, Waves(-9, 6.2f));
        static readonly Sound[] Company = Bed(0.32f, Talk(-14, 5.3f), Talk(-8, 4.1f).Times(0.7f), Talk(-11, 6.7f));
        static readonly Sound[] Hall = Bed(0.16f, Wind(220, 3.1f));
        static readonly Sound[] Creaks = Now(7, 20, 0.5f, Tick(-17), Tick(-15).At(0.11f), Tick(-19).At(0.3f));

        public static readonly StartEndWwiseEvent Harbour = Place(
            PLAY_MENU_AMBIENCE,
            STOP_MENU_AMBIENCE,
            Bed(0.9f, Waves(-5, 6.8f)),
            Bed(0.3f, Wind(420, 2.3f)),
            Now(8, 22, 0.4f, Tick(-16), Tick(-18).At(0.14f)),
            Now(30, 80, 0.35f, Toll(-12, 2.5f))
        );

        public static readonly StartEndWwiseEvent Search = Place(
            PLAY_SEARCHING_AMBIENCE,
            STOP_SEARCHING_AMBIENCE,
            Air,
            Now(3, 7, 0.5f, Tick(-12), Tick(-14).At(0.48f), Tick(-12).At(0.95f), Tick(-14).At(1.44f))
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
                Now(3, 9, 0.4f, Clink(0.06f, 0, 4, 2)),
                Now(25, 60, 0.3f, Toll(0, 1.5f))
            ),
            ["masque_theatre"] = Place(
                PLAY_FOYER_AMB,
                STOP_FOYER_AMB,
                Company,
                Hall,
                Now(5, 14, 0.2f, Swell(2.2f, -12)),
                Now(6, 17, 0.18f, Swell(1.8f, -5, -12))
            ),
            ["smugglers_quay"] = Place(
                PLAY_PUB_AMB,
                STOP_PUB_AMB,
                Canal,
                Company,
                Hall,
                Creaks,
                Now(4, 12, 0.4f, Thud(190, 0.12f))
            ),
            ["old_palace"] = Place(
                PLAY_RESTAURANT_AMB,
                STOP_RESTAURANT_AMB,
                Company,
                Hall,
                Now(2, 7, 0.25f, Clink(0.09f, 7, 9)),
                Clock
            ),
            ["drowned_bells"] = Place(
                PLAY_CELLAR_AMB,
                STOP_CELLAR_AMB,
                Canal,
                Air,
                Now(9, 24, 0.5f, Toll(-17, 2.6f)),
                Now(1, 5, 0.3f, Bend(14, 22, 0.05f))
            ),
            ["lamp_market"] = Place(
                PLAY_LIGHT_BUZZ_AMB,
                STOP_LIGHT_BUZZ_AMB,
                Bed(0.6f, Wind(170, 1.3f)),
                Bed(0.24f, Talk(-12, 5.9f), Talk(-9, 4.7f)),
                Now(3, 11, 0.5f, Slide(240, 520, 0.3f)),
                Now(5, 16, 0.25f, Clink(0.14f, -12, -9))
            ),
            ["gallows_bridge"] = Place(
                PLAY_TRAFFIC_DISTANT_AMB,
                STOP_TRAFFIC_DISTANT_AMB,
                Canal,
                Air,
                Now(
                    6,
                    16,
                    0.4f,
                    Tick(-7),
                    Tick(-10).At(0.17f),
                    Tick(-7).At(0.46f),
                    Tick(-10).At(0.63f),
                    Tick(-7).At(0.93f),
                    Tick(-10).At(1.1f)
                )
            ),
            ["great_forge"] = Place(
                "PLAY_FORGE_AMB",
                "STOP_FORGE_AMB",
                Bed(0.7f, Wind(190, 2.9f)),
                Now(12, 38, 0.34f, Hammer(-6), Hammer(-8).At(0.47f)),
                Now(16, 45, 0.26f, Hammer(-4), Hammer(-4).At(0.36f), Hammer(-7).At(0.81f), Hammer(-4).At(1.19f)),
                Now(9, 30, 0.16f, Hammer(-9))
            ),
            ["wild_gardens"] = Place(
                "PLAY_GARDEN_AMB",
                "STOP_GARDEN_AMB",
                Bed(0.65f, Wind(700, 2.9f)),
                Now(3, 10, 0.3f, Birdsong(-3)),
                Now(5, 17, 0.2f, Birdsong(2), Birdsong(0).At(0.5f))
            ),
        };

        /// <summary>The music of a match, and all that is heard of its place.</summary>
        public static readonly SoundEvent EndOfMatch = Stopper(
            Bank.Ambience,
            "STOP_MATCH",
            [PLAY_GAME_MUSIC, .. started]
        );

        /// <summary>The one thing that keeps its time.</summary>
        static Sound[] Clock =>
            [
                new([.. Tick(-4), .. Tick(-7).At(1)])
                {
                    Bus = Buses.Places,
                    Gain = AmbienceLevel * 0.3f,
                    LoopLength = 2,
                    Fade = 1.5f,
                },
            ];

        static StartEndWwiseEvent Place(SoundEvent start, SoundEvent end, params Sound[][] layers)
        {
            started.Add(start);
            return new(
                Define(
                    Bank.Ambience,
                    start,
                    [.. layers.SelectMany(sounds => sounds, (_, sound) => new SoundAction.Play(sound))]
                ),
                Stopper(Bank.Ambience, end, start)
            );
        }

        /// <summary>Parts that overlap, as each returns almost as soon as it is over.</summary>
        static Sound[] Bed(float level, params Tone[][] parts) =>
            [.. parts.SelectMany(part => Now(0, 0.8f, level, part))];

        static Sound[] Now(float least, float most, float level, params Tone[][] parts) =>
            [
                new(parts.SelectMany(tones => tones))
                {
                    Bus = Buses.Places,
                    Gain = AmbienceLevel * level,
                    Pause = (least, most),
                    Variation = (1, 4),
                    Width = 0.8f,
                    Fade = 1.5f,
                },
            ];
    }
}
