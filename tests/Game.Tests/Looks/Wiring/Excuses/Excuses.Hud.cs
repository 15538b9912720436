using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Emotes;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] Hud =
    [
        Excuse.For<EmotesViewModel>("An emote that is being played cannot be pressed.", "button"),
        Excuse.For<PlayerInteractionViewModel>(
            "The player's panel sends emotes, and the opponent's mutes them.",
            "emotesContainer",
            "visualEmotesContainer",
            "muteButton",
            "muteText",
            "muteLocString",
            "unmuteLocString"
        ),
        Excuse.For<ScoringWidgetSliderViewModel>("The gauge gives off no sparks.", "numberGainParticleSystem"),
        Excuse.For<TurnCoinViewModel>("The coin flips without dust or flare.", "dustParticles", "lensFlareParticles"),
        Excuse.For<AnimatedBanner>("A notice is a plain band.", "bannerParticleSystem"),
        Excuse.For<BloodIndicatorViewModel>("The opponent's blood is only a figure.", "manaHighlight", "gainedAudio"),
        Excuse.For<EndTurnButtonViewModel>(
            "The audio section for low time does the ticking.",
            "timerLowAudioToggle",
            "timerLengthRtpc"
        ),
        Excuse.For<NameplateViewModel>(
            "A plate in a match has room only for the name.",
            "playerTitleLocText",
            "rankedIconController"
        ),
        Excuse.For<DoTweenNumberChangeViewModel>(
            "Blood has one sound for a whole gain, and only the drop pulses.",
            "numberAudio",
            "pulseAudio",
            "pulseTransform"
        ),
    ];
}
