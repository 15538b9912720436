/*
 * Builds the seals that carry points from where they are earned to the score. Points is the common
 * builder: Single uses it alone, while Gathering uses it twice, for the shares that come together
 * and for the sum that flies on. Each seal grows, waits until it leaves, then shrinks along its
 * route and vanishes on landing. A share stops there; the others also get a trail, a flight sound
 * and the call that raises the score.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>Points as numbered seals that rise from the board and fly to the score.</summary>
static class ScoreEffects
{
    const float Appears = 0.16f;

    /// <summary>
    /// Points show where a seat carries its own coin, and not on the face of the card that earned them, but no farther out than
    /// the screen's edge lets them.
    /// </summary>
    static readonly Vector3 OnCoin = new Vector3(BoardSlots.Coin.X - 0.5f, BoardSlots.Coin.Y, 0) / CardScale;

    /// <summary>What the score sounds like as points reach it.</summary>
    public static readonly VfxAudioScorePoints PrincePoints = Reaching(Sounds.PrinceScoreUp, Sounds.RivalPrinceScoreUp);
    public static readonly VfxAudioScorePoints OtherPoints = Reaching(Sounds.ScoreUp, Sounds.RivalScoreUp);

    /// <param name="midRound">Lets the round go on while the points are in the air.</param>
    public static Template<VfxScorePointsAction> Single(bool midRound) =>
        Points(
            "Points",
            size: 3.4f,
            unblockAt: 0.08f,
            leavesAt: 0.28f,
            flight: 0.22f,
            Sounds.SeatSeal,
            OtherPoints,
            midRound
        );

    /// <summary>Each source sends its points to one seal, which flies on with their sum.</summary>
    public static Template<VfxScorePointsContainer> Gathering(VfxAudioScorePoints reaching) =>
        new(view =>
        {
            // The share stays an unbuilt template, so that it can be made once per source, while
            // the sum below is built on the spot.
            view.singleScoreVfx = Points(
                "Share",
                size: 2.3f,
                unblockAt: Act.Opening,
                leavesAt: 0.22f,
                flight: 0.16f,
                Sounds.PrinceSeal,
                reaching,
                isShare: true
            );
            (view.goToCounterCascadingTime, view.onBeforeStartAudio) = (0.015f, Sounds.SealsGather);
            return new SceneObject("Gathered points").WithChildren(
                view.container = new SceneObject("Shares").Transform,
                view.counterVfx = Points(
                        "Sum",
                        size: 4,
                        unblockAt: 0.05f,
                        leavesAt: 0.26f,
                        flight: 0.22f,
                        appears: null,
                        reaching
                    )
                    .Build()
            );
        });

    /// <summary>
    /// The seal's growth has to be over before it leaves, so leavesAt must not be less than Appears
    /// (0.16). The callers pass 0.22, 0.26 and 0.28.
    /// </summary>
    static Template<VfxScorePointsAction> Points(
        string name,
        float size,
        float unblockAt,
        float leavesAt,
        float flight,
        SoundEvent? appears,
        VfxAudioScorePoints reaching,
        bool midRound = false,
        bool isShare = false
    ) =>
        new(view =>
        {
            var act = new Act(name);
            // A single seal lands at 0.28 + 0.22 = 0.5, a share at 0.38 and a sum at 0.48.
            var lands = leavesAt + flight;
            var mover = act.Node("Number");
            var face = act.Flat(mover);
            var coin = act.Node("Coin", face);
            coin.LocalPosition = OnCoin;
            var seal = act.Seal(coin, icon: null, Palette.Lamp, size);
            // Circles keep their own colour. The list is taken once, here, so a picture added to
            // the seal later would not be tinted.
            seal.With(
                new ScorerTint([
                    .. seal.GetComponentsInChildren<SpriteRenderer>(includeInactive: true)
                        .Where(part => part.Sprite != Shapes.Circle),
                ])
            );
            // The figure hangs under the seal, so it grows and shrinks with it.
            view.pointsVfxObject = mover.As(
                new PointsVfxObject
                {
                    hideWhenZero = false,
                    scoreAmountText = Figure(act, seal, size),
                    onIncreaseAudio = Sounds.SealsCount,
                }
            );
            (view.startTransform, view.targetTransform) = (act.Node("From"), act.Node("To"));
            (view.vfxAudio, view.evaluateAtStart) = (reaching, true);

            // The coin sits off to the side of its mover. Closing that gap in flight brings the
            // seal onto the target itself. A share keeps the gap, and so ends beside its target,
            // at the offset where the sum's own coin starts.
            if (!isShare)
                act.Play(Animate.LocalPosition.Of(coin).From(OnCoin).HoldUntil(leavesAt).To(Vector3.Zero, flight));
            // The last step takes no time: the seal reaches 0.6 of its size on landing and is gone
            // at once.
            act.Play(
                Animate
                    .Scale.Of(seal)
                    .From(0)
                    .To(1, Appears, Ease.OutBack)
                    .HoldUntil(leavesAt)
                    .To(0.6f, flight, Ease.InQuad)
                    .To(0, 0)
            );
            act.Route(mover, view.startTransform, leavesAt, (view.targetTransform, lands, Ease.InCubic));
            act.Unblock(unblockAt);
            // Runs from 0.16 to 0.21, when the seal is full grown and has not yet left. The
            // earliest departure, 0.22, is just after it, so the flight is never part of the loop.
            act.Loop(Appears, Appears + 0.05f);
            // The sum passes null and appears without a sound of its own.
            if (appears is not null)
                act.Sound(Act.Opening, appears, mover);
            // What follows belongs to the seal that reaches the score. If shares went on, each
            // would raise the score as well.
            if (isShare)
                return act.Root;

            act.Timeline.Add(new BlockHereMarker { Time = leavesAt });
            act.Show(act.Trail(coin, Palette.Lamp, radius: 0.8f, rate: 70), leavesAt, flight);
            act.RaiseOverInterface(mover, leavesAt + Act.Opening);
            act.Sound(leavesAt, Sounds.ScoreFly, mover);
            // Timed to the landing, so the score changes just as the seal disappears.
            act.Timeline.Add(Cue.Call(lands, view.IncrementScoringWidget));
            if (midRound)
                act.Timeline.Add(new ForgetMeMarker { Time = leavesAt + Act.Opening });
            return act.Root;
        });

    /// <summary>
    /// Both parameters have the same type, so swapping them compiles and gives each side the
    /// other's sound.
    /// </summary>
    static VfxAudioScorePoints Reaching(SoundEvent player, SoundEvent opponent) =>
        new()
        {
            audioOnIncreasePlayer = player,
            audioOnIncreaseOpponent = opponent,
            audioTickPlayer = Sounds.ScoreTick,
            audioTickOpponent = Sounds.RivalScoreTick,
        };

    /// <summary>
    /// Lettering scales with the seal: a size of 4 gives 2.72.
    /// </summary>
    static TextRenderer Figure(Act act, Transform seal, float size) =>
        act.Node("Figure", seal)
            .As(new TextRenderer { Colour = Palette.Text, Layout = { Font = Font.Condensed, Size = size * 0.68f } });

    /// <summary>Gives pictures the colour of the side that scores.</summary>
    sealed class ScorerTint(SpriteRenderer[] pictures) : BasePropertyTableHandler
    {
        protected override void SetParameters(Parameters parameters, int index)
        {
            // A missing increment fails the pattern too, and then gets the opponent's colour.
            var isPlayer =
                parameters.GetParam<ScoreIncrement>(Consts.VFXParameters.ScoreIncrement) is { IsPlayer: true };
            // Keeps each picture's own alpha, so translucent parts stay translucent.
            foreach (var picture in pictures)
                picture.Colour = (isPlayer ? Palette.Player : Palette.Opponent).WithAlpha(picture.Colour.A);
        }
    }
}
