/*
 * Lists what the heads-up display of a match may leave empty: emotes, plates, counters, the turn
 * coin and banners. Many entries tell the two players' sides apart by the name of an object above
 * the component, which Excuse.Covers looks for from the component's own node up to the root.
 * Renaming such an object in the scene therefore ends the excuse, and the old name turns up in
 * Excuse.Idle.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Emotes;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// The two PlayerInteractionViewModel entries complement each other: mute fields may be empty
    /// under "OwnPanel", emote containers under "OpponentPanel", and neither list serves the other
    /// side. Names are compared whole, so "Opponent" does not match an object called
    /// "OpponentPanel". In the last two entries the sounds are excused all over "Match", but
    /// pulseTransform only beneath "Opponent"; a player's counter without it is not covered.
    /// </summary>
    public static readonly Excuse[] Hud =
    [
        Excuse
            .For<EmotesViewModel>("An emote that is being played cannot be pressed.", "button")
            .In("MatchHud.Emotes", "Match"),
        Excuse
            .For<PlayerInteractionViewModel>(
                "The player's own emotes are sent, not muted.",
                "muteButton",
                "muteText",
                "muteLocString",
                "unmuteLocString"
            )
            .In("OwnPanel"),
        Excuse
            .For<PlayerInteractionViewModel>(
                "The opponent's emotes can only be muted.",
                "emotesContainer",
                "visualEmotesContainer"
            )
            .In("OpponentPanel"),
        Excuse
            .For<ScoringWidgetSliderViewModel>("The gauge gives off no sparks.", "numberGainParticleSystem")
            .In("SpareHud.ScoreGauge"),
        Excuse
            .For<TurnCoinViewModel>(
                "No clip of the coin asks for dust or flare.",
                "dustParticles",
                "lensFlareParticles"
            )
            .In("SpareHud.TurnCoin", "SpareHud.PhaseButton"),
        Excuse.For<MatchEndScreenViewModel>("The hall outlasts the result.", "backgroundTween").In("Match"),
        Excuse.For<AnimatedBanner>("A notice is a plain band.", "bannerParticleSystem").In("Match"),
        Excuse
            .For<BloodIndicatorViewModel>(
                "It is only a figure on the opponent's plate.",
                "manaHighlight",
                "gainedAudio"
            )
            .In("Opponent"),
        Excuse
            .For<EndTurnButtonViewModel>("The audio section for low time does the ticking.", "timerLengthRtpc")
            .In("Match"),
        Excuse
            .For<NameplateViewModel>(
                "The search has introduced both players, and a plate in a match has room only for the name.",
                "playerTitleLocText",
                "rankedIconController"
            )
            .In("Match"),
        Excuse
            .For<DoTweenNumberChangeViewModel>("Blood has one sound for a whole gain.", "numberAudio", "pulseAudio")
            .In("Match"),
        Excuse.For<DoTweenNumberChangeViewModel>("Only the player's drop pulses.", "pulseTransform").In("Opponent"),
    ];
}
