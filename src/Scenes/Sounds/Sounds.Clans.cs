using QuillmoorGames.Velk.Game.Audio.Mappings;
using static QuillmoorGames.Velk.Scenes.Instruments;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Sounds
{
    /// <summary>What each clan is known by, in C.</summary>
    static readonly (string Clan, Sound Sound)[] Tunes =
    [
        // Hammers in the forge, and horns that answer their beat.
        (
            "ember",
            Together(
                [.. new[] { 0, 0.4f, 0.6f, 0.8f, 1.6f }.SelectMany(beat => Hammer(-9).At(beat).Times(1.7f))],
                Drum(-21).At(0.8f),
                Drum(-21).At(1.6f),
                Call(0.35f, -9, -2).At(0.4f).Times(1.5f),
                Call(1, -14, -7, -2).At(0.8f).Times(1.5f),
                Call(2.4f, -9, -2, 3).At(1.6f).Times(1.8f)
            )
        ),
        // A dance at court, and the coins that pay for it.
        (
            "gilt",
            Together(
                Strum(0.2f, 3, 7, 10, 7).Times(1.6f),
                Strum(0.1f, 12, 14).At(0.8f).Times(1.6f),
                Strum(0.04f, -9, 3, 7, 15).At(1.2f).Times(1.4f),
                Clink(0.2f, 0, 4, 2, 5, 4, 7, 9).Times(1.2f)
            )
        ),
        // A hunt in the gardens.
        (
            "thorn",
            Together(
                Call(0.3f, -9, -2).Times(1.6f),
                Call(0.2f, -5, 3).At(0.3f).Times(1.6f),
                Call(0.3f, -2, 7).At(0.45f).Times(1.6f),
                Call(0.2f, -5, 3).At(0.75f).Times(1.6f),
                Call(1.8f, -2, 10).At(0.9f).Times(1.6f),
                Birdsong(3).At(0.5f).Times(1.2f),
                Birdsong(-1).At(1.3f).Times(1.2f)
            )
        ),
        // A bell for each that the river took.
        (
            "ash",
            Together(
                Toll(0, 2).Times(1.7f),
                Toll(-2, 2).At(0.6f).Times(1.7f),
                Toll(-5, 3).At(1.2f).Times(2),
                Sing(3, -12, -9, -5).At(1.2f).Times(0.6f),
                Blades(-7, 0.7f).At(1.2f).Times(0.25f)
            )
        ),
        // A phrase, and its image in the glass.
        (
            "veil",
            Together(
                Chime(0.14f, 15, 19, 22, 26, 27).Times(1.4f),
                Chime(0.14f, 27, 26, 22, 19, 15).At(0.8f),
                Sing(1, 3, 10).Times(0.6f),
                Sing(1.8f, -2, 7).At(0.8f).Times(0.8f)
            )
        ),
        // The sea takes a breath, and a shanty rolls over it.
        (
            "tide",
            Together(
                Waves(-5, 3.2f)[0].Times(1.6f),
                Pluck(0.2f, -2, 3, 3).At(0.1f).Times(2),
                Pluck(0.2f, 7, 5, 3).At(0.9f).Times(2),
                Pluck(0, -9, -2).At(1.5f).Times(1.8f),
                Toll(-9, 2).At(1.5f)
            )
        ),
    ];

    /// <summary>Heard over the chord that greets a legendary card of the clan.</summary>
    public static readonly IdToWwiseEventMapping ClanTunes = Played("TUNE");

    /// <summary>The same in A, over the last chord of a victory.</summary>
    public static readonly IdToWwiseEventMapping ClanVictories = Played("VICTORY", 0.85f, semitones: -3);

    /// <summary>The same from afar, for a place in the clan's part of the city.</summary>
    public static readonly IdToWwiseEventMapping ClanPlaces = Played("PLACE", 0.6f);

    static readonly SoundEvent NoPlace = Stopper(
        Bank.Effects,
        "STOP_PLACE",
        [.. ClanPlaces.Data.Select(place => place.Data)]
    );

    /// <summary>Has the tune of a place's clan heard whenever the place is told of.</summary>
    public static T TellingOfPlace<T>(this T node, Func<string?> clan)
        where T : ISceneNode => node.With(new TuneOfPlace(clan));

    static IdToWwiseEventMapping Played(string moment, float gain = 1, float semitones = 0) =>
        new()
        {
            Rows = Tunes.Select(tune =>
                (
                    tune.Clan,
                    Effect(
                        $"PLAY_{moment}_{tune.Clan.ToUpperInvariant()}",
                        tune.Sound,
                        semitones: 0,
                        StepBack,
                        steps: [semitones],
                        gain: gain
                    )
                )
            ),
        };

    sealed class TuneOfPlace(Func<string?> clan) : Component
    {
        protected override void OnEnabled()
        {
            NoPlace.Post(this);
            ClanPlaces.GetDataForId(clan())?.Post(this);
        }
    }
}
