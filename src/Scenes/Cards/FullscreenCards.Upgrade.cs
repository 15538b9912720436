/*
 * Choreographs what is seen when a card gains a level or an edition. UpgradeEffects builds one set
 * of white lights, then a timeline for each level and each edition, all of which animate the same
 * card, flash, badges and lights. Upgrade makes the common part; Split extends it with a notice
 * that takes the place of the details for a while. The view's cardDetails must be set before the
 * call, since Split animates them.
 */
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

public static partial class FullscreenCards
{
    /// <summary>When the card, whirling and white with light, becomes the new one.</summary>
    const float ChangeTime = 1.1f;

    /// <summary>How long a new edition is celebrated.</summary>
    const float NewsSeconds = 2.4f;

    /// <summary>Gives the control its upgrade timelines, and returns their lights.</summary>
    /// <param name="badges">Lie where the card needs room to grow.</param>
    /// <param name="news">Tells of a new edition, in place of the card's details.</param>
    static SceneObject UpgradeEffects(
        FullscreenControlViewModel view,
        SceneObject card,
        Image flash,
        SceneObject badges,
        SceneObject news
    )
    {
        // Kept apart from shine, because Upgrade colours the rays themselves while shine carries
        // their opacity.
        var rays = Sunburst(Colour.White, 1700);
        var ring = CardTemplates.Around(CardPictures.Outline, Colour.White).Opacity(0);
        var sparks = Flourishes.Sparks(Colour.White, count: 64).Hidden();
        var shine = Glory(rays).Opacity(0);

        view.upgradeTimelineMapping = new()
        {
            FallbackData = Upgrade(Palette.Brass, turns: 1),
            Rows = LevelLook.All.Select(look => (look.Level, Upgrade(look.Metal, turns: 1))),
        };
        view.splitTimelineMapping = new()
        {
            FallbackData = Upgrade(Palette.Brass, turns: 3),
            Rows = EditionLook.All.Select(look => (look.Id, Split(look))),
        };
        // Keeps the card at its normal size for a moment. ControlOn reads this once the stage is
        // built, so it must be set by then.
        view.initialRevealTimeline = [Animate.Scale.Of(card).From(1).Hold(Pace.Quick)];
        return Box(shine, ring, sparks);

        Timeline Split(EditionLook look)
        {
            var herald = Column(
                    Title().FontSized(120).Tint(look.Metal.Lighter(0.4f)).Reading(look.Id),
                    Figure(Strings.CardEditionWon).Tint(Palette.Text)
                )
                .Spaced(0)
                .Align(Anchor.Centre)
                .At(Anchor.Centre)
                .Hidden();
            // Each edition adds its own hidden notice to the same box, and its own timeline shows
            // it.
            news.WithChildren(herald);
            var timeline = Upgrade(look.Metal, turns: 3);
            // Seen from 1.1 to 1.1 + 2.4 = 3.5 seconds.
            timeline.Add(Cue.Show(herald, ChangeTime, ChangeTime + NewsSeconds));
            timeline.Add(Animate.Scale.Of(herald).From(0.4f).HoldUntil(ChangeTime).To(1, 0.4f, Ease.OutBack));
            // Starts before the change, so that the details are gone at 1.1, when the notice
            // appears, and come back from 3.5 on.
            timeline.Add(
                Animate
                    .Alpha.Of(view.cardDetails!)
                    .From(1)
                    .HoldUntil(ChangeTime - Pace.Normal)
                    .To(0, Pace.Normal)
                    .HoldUntil(ChangeTime + NewsSeconds)
                    .To(1, Pace.Normal)
            );
            return timeline;
        }

        // To takes a duration, HoldUntil a moment. The card shrinks until 1.1, overshoots to 1.14
        // at 1.3 and rests at 1.9, just when the badges start to return. The flash is opaque at
        // 1.1, so the marker at that moment changes the model unseen. Three turns start at 1080
        // degrees, wind up to 1100 and unwind to 0; as whole turns look like rest, nothing jumps.
        // The lights are coloured at the start, because another timeline may have left them in its
        // own colour.
        Timeline Upgrade(Colour light, int turns) =>
            [
                Animate.Alpha.Of(badges).From(1).To(0, Pace.Quick).HoldUntil(ChangeTime + 0.8f).To(1, Pace.Normal),
                Cue.Sound(0.02, Sounds.CardUpgradeBuildUp),
                Cue.Call(0.02, () => rays.Colour = ring.Colour = sparks.StartColour = light.Lighter(0.25f)),
                Animate
                    .Scale.Of(card)
                    .From(1)
                    .To(0.8f, ChangeTime, Ease.InOutSine)
                    .To(1.14f, 0.2f, Ease.OutCubic)
                    .To(1, 0.6f, Ease.InOutSine),
                Animate
                    .Angles.Of(card)
                    .From(new(0, 360 * turns, 0))
                    .To(new(0, 360 * turns + 20, 0), 0.4f, Ease.OutSine)
                    .To(Vector3.Zero, ChangeTime - 0.4f, Ease.InCubic),
                Animate.Alpha.Of(flash).From(0).To(1, ChangeTime, Ease.InCubic).To(0, 0.5f, Ease.OutQuad),
                Animate.Alpha.Of(shine).From(0).To(0.3f, ChangeTime).To(0.9f, 0.1f).Hold(0.5f).To(0, 0.7f),
                Animate.Alpha.Of(ring).From(0).HoldUntil(ChangeTime).To(1, 0.03f).To(0, 0.3f),
                Animate.Scale.Of(ring).From(0.85f).HoldUntil(ChangeTime).To(1.4f, 0.4f, Ease.OutCubic),
                Cue.Show(sparks, ChangeTime, ChangeTime + 1.3),
                Cue.Sound(ChangeTime, Sounds.CardUpgrade),
                new UpdateModelMarker { Time = ChangeTime },
            ];
    }
}
