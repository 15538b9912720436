/*
 * Builds the timelines for abilities that act on cards and for short notices on a single card.
 * Strike and Theft write one line between a source and a target through Lines, which hands that
 * line to ForEachTarget as the part repeated for the ability's pairs of cards. Notices skip the
 * container and mark the one card the play is about. In both cases a fresh Act collects the
 * objects and cues, and its Root is returned as the built scene. A line ends by unblocking the
 * queue, while a notice ends with LetGo, which also lets the match move on.
 */
using QuillmoorGames.Velk.Game.Match.VFX.Containers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>Effects of abilities: the source lights up, a bolt flies to each target, and a sign says what it did there.</summary>
static class AbilityEffects
{
    /// <summary>
    /// Seconds a bolt takes to fly, and so the moment a Strike lands. Impact cues and the
    /// container's blockingOnLast are timed from it, so changing it shifts them together.
    /// </summary>
    const float Hits = 0.24f;
    /// <summary>
    /// Speed grows by a fifth per repeat and is capped at double: 0 gives 1, 3 gives 1.6, and 5 or
    /// more gives 2.
    /// </summary>
    const string QuickerWhenRepeated = "Min(1 + 0.2 * {0}, 2)";

    public static Template<VfxActiveAbilityContainer> Theft =>
        Lines(
            "Theft",
            (act, source, target) =>
            {
                act.Flash(target, Act.Opening, Palette.Veil);
                act.Sign(target, Act.Opening, Icons.Mask, Palette.Veil, drift: -0.8f);
                // The bolt runs from the target back to the source. Its fourth argument is a
                // duration, so Hits is flying time here: it leaves at 0.15, flies for 0.24 and
                // lands at 0.39, which is when the source flashes, sounds and unblocks.
                act.Bolt(target, source, 0.15f, Hits, Palette.Veil);
                act.Flash(source, Hits + 0.15f, Palette.Good);
                act.Sound(Act.Opening, Sounds.Nerf, Sounds.RivalNerf, target);
                act.Sound(Hits + 0.15f, Sounds.RivalBuff, Sounds.Buff, source);
                act.Unblock(Hits + 0.15f);
            }
        );

    public static Template<VfxGameAction> Triggered =>
        Notice(
            "Triggered",
            (act, card) =>
            {
                act.Flash(card, Act.Opening, Palette.Lamp, 0.25f);
                act.Sound(Act.Opening, Sounds.Ability, card);
                // Lets go at 0.1 although the flash lasts until 0.26, so the mark fades while the
                // next effect is already running.
                act.LetGo(0.1f);
            }
        );

    public static Template<VfxGameAction> Fizzled =>
        Notice(
            "Fizzled",
            (act, card) =>
            {
                act.Sign(card, Act.Opening, Icons.Close, Palette.Muted, seconds: 0.5f, drift: -0.5f);
                act.Sound(Act.Opening, Sounds.Fizzle, card);
                act.LetGo(0.2f);
            }
        );

    public static Template<VfxGameAction> Protected =>
        Notice(
            "Protected",
            (act, card) =>
            {
                // Waits until Hits instead of Opening, so the shield answers at the moment a
                // Strike's bolt would land.
                act.Flash(card, Hits, Palette.BrassLight);
                act.Sign(card, Hits, Icons.Shield, Palette.BrassLight, drift: 0);
                act.Sound(Hits, Sounds.Shielded, card);
                act.LetGo(Hits);
            }
        );

    /// <summary>Its sign sinks, clear of the figure that is about to decide the conflict.</summary>
    public static Template<VfxActiveAbilityContainer> Backing =>
        Strike("Backing", Icons.Swords, Palette.Lamp, helps: true, drift: -1.6f);

    public static Template<VfxActiveAbilityContainer> Boon(Sprite icon, Colour colour) =>
        Strike("Boon", icon, colour, helps: true, drift: 0.9f);

    /// <summary>
    /// The negative drift makes the sign sink where a Boon's rises, so direction as well as colour
    /// tells harm from help.
    /// </summary>
    public static Template<VfxActiveAbilityContainer> Bane(Sprite icon, Colour colour) =>
        Strike("Bane", icon, colour, helps: false, drift: -0.9f);

    /// <summary>Plays a part for each pair of cards, the next starting just after the last.</summary>
    /// <param name="forgetMe">Lets the next state, which brings the changed figures, begin as the last part hits.</param>
    public static Template<VfxActiveAbilityContainer> ForEachTarget(
        string name,
        ITemplate<IndexedBaseMatchVfx> part,
        bool forgetMe = true
    ) =>
        new(view =>
        {
            var parts = new SceneObject("Parts", new TimelinePlayer());
            // Parts overlap: the next is let in 0.07 s after the one before, though a bolt needs
            // 0.24 s. Only the last one blocks for 0.26 s, just past its hit.
            view.containerPlayableDirector = parts.Add(
                new ContainerPlayableDirector
                {
                    forgetMe = forgetMe,
                    customBlocking = true,
                    blockingTimeBetweenEach = 0.07f,
                    blockingOnLast = Hits + 0.02f,
                }
            );
            (view.multiVfxContainer, view.multiVfxList) = (parts.Transform, [part]);
            (view.includeOutOfPlayCards, view.speedBasedOnRepeatsExpression) = (true, QuickerWhenRepeated);
            return new SceneObject(name).WithChildren(parts);
        });

    /// <summary>
    /// The glow on the source and the bolt start at Opening, and everything on the target waits for
    /// Hits. The bolt itself ends at 0.25, a hundredth after the impact begins, so no gap shows
    /// between them.
    /// </summary>
    static Template<VfxActiveAbilityContainer> Strike(
        string name,
        Sprite icon,
        Colour colour,
        bool helps,
        float drift
    ) =>
        Lines(
            name,
            (act, source, target) =>
            {
                act.Glow(source, Act.Opening, colour.WithAlpha(0.6f), 9, Hits);
                act.Bolt(source, target, Act.Opening, Hits, colour);
                act.Flash(target, Hits, colour);
                act.Sparks(target, Hits, colour, count: 10);
                act.Sign(target, Hits, icon, colour, seconds: 0.5f, drift);
                if (helps)
                    act.Sound(Hits, Sounds.Buff, Sounds.RivalBuff, target);
                else
                    act.Sound(Hits, Sounds.Nerf, Sounds.RivalNerf, target);
                act.Unblock(Hits);
            }
        );

    static Template<VfxActiveAbilityContainer> Lines(string name, Action<Act, Transform, Transform> write) =>
        ForEachTarget(
            name,
            new Template<VfxActiveAbilityLineInstance>(line =>
            {
                var act = new Act("Line");
                var source = act.OnTable(TransformProperty.StartTransform);
                // OnTable returns the flat inner frame, and the VfxCopyTransform sits on the node
                // above it, so it has to be looked up through the parents.
                line.startCopyTransform = source.GetComponentInParent<VfxCopyTransform>();
                write(act, source, act.OnTable(TransformProperty.EndTransform));
                return act.Root;
            })
        );

    /// <summary>A brief mark on a card that leaves the card and its model alone.</summary>
    static Template<VfxGameAction> Notice(string name, Action<Act, Transform> write) =>
        new(_ =>
        {
            var act = new Act(name);
            write(act, act.OnCard());
            return act.Root;
        });
}
