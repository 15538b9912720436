using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>Quiet loops that stay for as long as something holds.</summary>
static class LastingEffects
{
    const float Breath = 1.6f;

    /// <summary>Now and then a spark runs from a card to each of those that its ability holds.</summary>
    public static Template<VfxChannellingContainer> Channel =>
        new(view =>
        {
            view.multiVfx = Loop(
                "Link",
                seconds: 3,
                act =>
                    act.Bolt(
                        act.OnTable(TransformProperty.StartSlotTransform),
                        act.OnTable(TransformProperty.EndSlotTransform),
                        Act.Opening,
                        1.1f,
                        Palette.Lamp.WithAlpha(0.55f),
                        width: 0.55f
                    )
            );
            return new SceneObject("Channel").WithChildren(view.multiVfxContainer = new SceneObject("Links").Transform);
        });

    /// <summary>Specks fall from the held card.</summary>
    public static Template<VfxCardDragging> Drag =>
        new(view =>
            new SceneObject("Drag").WithChildren(
                view.vfxOnDraggedCard = Loop(
                        "Held card",
                        Breath,
                        act => act.Trail(act.OnCard(), Palette.Lamp, radius: 3, rate: 16).Shape.Thickness = 0.1f
                    )
                    .Build()
            )
        );

    public static Template<VfxChannelling> Pending => Loop("Pending", Breath, act => Outline(act, Palette.Player));

    public static Template<VfxChannelling> Beguiled => Loop("Beguiled", Breath, act => Outline(act, Palette.Veil));

    /// <summary>Marks a slot that refuses the held card. The seal stands clear of that card and of the finger.</summary>
    public static Template<VfxChannelling> Blocked =>
        Loop(
            "Blocked",
            Breath,
            act =>
            {
                act.SlotFloor(Palette.Muted.WithAlpha(0.8f));
                var seal = act.Seal(
                    act.OnTable(TransformProperty.EndSlotTransform),
                    Icons.Lock,
                    Palette.Bad,
                    size: 2.6f
                );
                seal.LocalPosition = new(0, 3.2f, 0);
                act.Play(
                    Animate
                        .Scale.Of(seal)
                        .From(1)
                        .To(1.1f, Breath / 2, Ease.InOutSine)
                        .To(1, Breath / 2, Ease.InOutSine)
                );
            }
        );

    static Template<VfxChannelling> Loop(string name, float seconds, Action<Act> write) =>
        new(view =>
        {
            var act = new Act(name);
            view.waitForPlayableDirector = false;
            write(act);
            act.Loop(Act.Opening, seconds);
            act.Timeline.Add(Cue.End(seconds + Act.Opening));
            return act.Root;
        });

    // It lies under the cards, or it would hide the power of another in the same slot.
    static void Outline(Act act, Colour colour) =>
        Breathe(
            act,
            act.CardShape(act.OnCard(), CardPictures.Outline, colour).Scaled(1.1f).InStratum(Strata.Shadows),
            0.45f,
            1
        );

    static void Breathe(Act act, SpriteRenderer picture, float dim, float bright) =>
        act.Play(
            Animate
                .Alpha.Of(picture)
                .From(dim)
                .To(bright, Breath / 2, Ease.InOutSine)
                .To(dim, Breath / 2, Ease.InOutSine)
        );
}
