/*
 * Writes the timelines in which a card itself moves: reveals, summons, transformations,
 * destruction, defeat and journeys. Action makes an Act, borrows the play's card with Carry and
 * passes both to the effect's own steps. Route moves the card between its From and To places while
 * channels scale or turn the container inside it, so the two motions combine without overwriting
 * each other. Settle then fixes when the model is updated and when the next effect may start.
 * Reveal nests selectors, first by side and conflict and then by rarity, around the same Turning
 * effect.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.Selectors;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>Effects that carry a card: turning it over, bringing it in, moving it and taking it away.</summary>
static class CardEffects
{
    /// <summary>When a revealed card shows its face.</summary>
    const float Shown = 0.14f;

    // How long it is held up. The player's own is no news.
    const float Glance = 0.02f;
    /// <summary>
    /// Held twenty times as long as the player's own card, so there is time to read it.
    /// </summary>
    const float Reading = 0.42f;

    // How much longer the rarest are held up, and for how long their landing shines.
    const float EpicPause = 0.16f;
    /// <summary>
    /// Added to the holding time, not put in its place: an opponent's legendary is held for 0.42 +
    /// 0.32 = 0.74 s.
    /// </summary>
    const float LegendaryPause = 0.32f;
    const float Afterglow = 0.2f;

    /// <summary>
    /// Each assignment both fills a slot of the selector and yields the built object as a child.
    /// All four entrances, with three rarities each, are therefore built up front.
    /// </summary>
    public static Template<CardRevealVfxSelector> Reveal =>
        new(view =>
            new SceneObject("Reveal").WithChildren(
                view.playerReveal = Entrance(Palette.Player, Glance, intoConflict: false).Build(),
                view.opponentReveal = Entrance(Palette.Opponent, Reading, intoConflict: false).Build(),
                view.playerConflictReveal = Entrance(Palette.Player, Glance, intoConflict: true).Build(),
                view.opponentConflictReveal = Entrance(Palette.Opponent, Reading, intoConflict: true).Build()
            )
        );

    public static Template<VfxGameAction> Summon =>
        Action(
            "Summon",
            (act, card) =>
            {
                // The container's growth takes 0.04 + 0.14 + 0.08 = 0.26 s, so the model is
                // updated exactly when the card reaches its full size. Change the steps and this
                // number together.
                const float Arrives = 0.26f;
                var place = act.Flat(card.targetTransform!);
                // Start and end are the same place, so the card does not travel: the clip pins it
                // to its target while the container grows out of nothing.
                act.Route(card.Transform, card.targetTransform!, 0, (card.targetTransform!, Arrives, Ease.Linear));
                act.Play(
                    Animate.Scale.Of(card.container).From(0).Hold(0.04f).To(1.25f, 0.14f).To(1, 0.08f, Ease.InQuad)
                );
                act.Glow(place, Act.Opening, Palette.Lamp, 13, 0.55f, Shapes.Rays);
                act.Sparks(place, 0.06f, Palette.Lamp);
                act.Sound(Act.Opening, Sounds.Ability, place);
                Settle(act, Arrives, 0.4f);
            }
        );

    /// <summary>The tokens of one ability, one shortly after another.</summary>
    public static Template<VfxActiveAbilityContainer> SummonSeveral =>
        AbilityEffects.ForEachTarget("Summon several", Summon, forgetMe: false);

    public static Template<VfxGameAction> Transformation =>
        Action(
            "Transformation",
            (act, card) =>
            {
                // The moment the card has no width. The model is updated then, so the change of
                // face happens while there is nothing to see of it.
                const float EdgeOn = 0.2f;
                // Uses separate axes because only the width closes: x goes to 0 while the other
                // two swell to 1.4. The three steps after EdgeOn take 0.1 s each and end at 0.5,
                // when the effect unblocks.
                act.Play(
                    Animate
                        .LocalScale.Of(card.container)
                        .From(Vector3.One)
                        .To(new(1.3f), 0.1f)
                        .To(new(0, 1.4f, 1.4f), EdgeOn - 0.1f, Ease.InQuad)
                        .To(new(1.4f), 0.1f)
                        .Hold(0.1f)
                        .To(Vector3.One, 0.1f, Ease.InQuad)
                );
                act.Glow(act.Flat(card.initialTransform!), Act.Opening, Palette.Veil, 14, 0.7f, Shapes.Rays);
                act.Sparks(act.Flat(card.initialTransform!), EdgeOn, Palette.Veil, count: 24);
                act.Sound(Act.Opening, Sounds.CardTransform, card.Transform);
                Settle(act, EdgeOn, 0.5f);
            }
        );

    public static Template<VfxGameAction> Destruction =>
        Action(
            "Destruction",
            (act, card) =>
            {
                const float Breaks = 0.2f;
                // The debris hangs on the place where the card stood and not on the card, so it
                // stays at full size when the container shrinks to nothing.
                var place = act.Flat(card.initialTransform!);
                // Both channels drive the container, one its x and one its scale, so they can
                // overlap. The shake lasts 0.29 s and the card is gone at 0.3, when the model is
                // updated. The queue waits until 0.5 for the debris to be seen.
                act.Play(
                    Shudder(card.container, 0),
                    Animate.Scale.Of(card.container).From(1).To(1.12f, Breaks).To(0, 0.1f, Ease.InQuad)
                );
                act.Flash(act.OnCard(card), Act.Opening, Palette.Blood, Breaks + 0.1f);
                act.Shards(place, Breaks, Palette.Ash);
                act.Sparks(place, Breaks, Palette.Blood);
                act.Sign(place, Breaks, Icons.Skull, Palette.Blood, seconds: 0.5f);
                act.Shake(Breaks, 0.15f);
                act.Sound(Breaks, Sounds.CardDestroy, place);
                Settle(act, Breaks + 0.1f, Breaks + 0.3f);
            }
        );

    public static Template<VfxGameAction> Defeat =>
        Action(
            "Defeat",
            (act, card) =>
            {
                const float Gone = 0.2f;
                // Does not glow, since adding a dark colour would not darken the card. Its alpha
                // starts at 0, so it needs no cue to hide it on the first frame.
                var shade = act.CardShape(act.OnCard(card), CardPictures.Silhouette, Palette.Deep, glows: false);
                act.Route(card.Transform, card.initialTransform!, 0.06f, (card.targetTransform!, Gone, Ease.InCubic));
                // Turning and shrinking both finish at Gone, together with the route. The card
                // keeps its size until 0.16 and vanishes in the last 0.04 s, when it is turned
                // nearly edge-on.
                act.Play(
                    Animate.Alpha.Of(shade).From(0).To(0.65f, 0.13f),
                    Animate
                        .Angles.Of(card.container)
                        .From(Vector3.Zero)
                        .To(new(0, 12, 0), 0.1f)
                        .To(new(0, 70, 0), Gone - 0.1f, Ease.InQuad),
                    Animate.Scale.Of(card.container).From(1).HoldUntil(0.16f).To(0, Gone - 0.16f, Ease.InCubic)
                );
                act.Sound(0.06f, Sounds.CardDiscard, card.Transform);

                // The two cards of a tie fall together.
                Settle(act, Gone, unblockAt: 0.03f);
            }
        );

    /// <summary>A card that is lifted to another slot or to a hand.</summary>
    public static Template<VfxGameAction> Journey(Colour colour) =>
        Action(
            "Journey",
            (act, card) =>
            {
                // The route starts at 0.08, while the card is still being lifted. It is at full
                // height from 0.12 to 0.3, and comes down in the last 0.1 s so that size and place
                // are reached together.
                const float Arrives = 0.4f;
                act.Route(
                    card.Transform,
                    card.initialTransform!,
                    0.08f,
                    (card.targetTransform!, Arrives, Ease.InOutCubic)
                );
                act.Play(
                    Animate
                        .Scale.Of(card.container)
                        .From(1)
                        .To(1.25f, 0.12f)
                        .HoldUntil(Arrives - 0.1f)
                        .To(1, 0.1f, Ease.InQuad)
                );
                act.Flash(act.OnCard(card), Act.Opening, colour, Arrives);
                act.Ripple(act.Flat(card.initialTransform!), Act.Opening, colour);
                // The trail would go on for ever by itself. This shows it only while the card is
                // moving, from 0.08 to 0.4.
                act.Show(act.Trail(act.OnCard(card), colour), 0.08f, Arrives - 0.08f);
                act.Sound(0.06f, Sounds.CardMove, card.Transform);
                Settle(act, Arrives, Arrives);
            }
        );

    /// <summary>A quick side-to-side shake.</summary>
    public static Channel Shudder(Transform node, float at) =>
        Animate
            .X.Of(node)
            .From(0)
            .HoldUntil(at)
            .To(0.35f, 0.04f)
            .To(-0.3f, 0.07f)
            .To(0.2f, 0.07f)
            .To(-0.1f, 0.06f)
            .To(0, 0.05f);

    /// <summary>
    /// The three differ in rarity and in how long the card is held. Common settings serve as the
    /// default for whatever is neither epic nor legendary.
    /// </summary>
    static Template<CardRarityVfxSelector> Entrance(Colour team, float heldFor, bool intoConflict) =>
        new(view =>
            new SceneObject("Entrance").WithChildren(
                view.defaultVfx = Turning(team, heldFor, intoConflict).Build(),
                view.epicVfx = Turning(team, heldFor + EpicPause, intoConflict, CardRarity.Epic).Build(),
                view.legendaryVfx = Turning(team, heldFor + LegendaryPause, intoConflict, CardRarity.Legendary).Build()
            )
        );

    /// <summary>
    /// The card turns over on its way to the held pose, waits there, and drops onto its place
    /// within 0.09 s. The times build on each other: an opponent's common card shows at 0.14,
    /// leaves at 0.56 and lands at 0.65, and a legendary one leaves at 0.88 and lands at 0.97.
    /// </summary>
    static Template<VfxGameAction> Turning(
        Colour team,
        float heldFor,
        bool intoConflict,
        CardRarity rarity = CardRarity.Common
    ) =>
        Action(
            "Turning",
            (act, card) =>
            {
                // Guards both the lookup of a rarity's own reveal sound and the extra light, so
                // other rarities never reach either.
                var isGrand = rarity is CardRarity.Epic or CardRarity.Legendary;
                var leaves = Shown + heldFor;
                var lands = leaves + 0.09f;
                var place = act.Flat(card.targetTransform!);

                // Face up as it will lie, but out where the player can read it.
                var held = act.Node("Held", card.targetTransform).Scaled(1.6f);
                var reveal = act.Node("Reveal point")
                    .With(new VfxCopyTransform { property = TransformProperty.RevealTransform, useScale = false });
                // Worked out when the timeline starts, because the places are only empty nodes
                // while the effect is being built. The held pose is 60 percent of the way from the
                // target to the reveal point, and as a child of the target it keeps that place's
                // rotation.
                act.Timeline.Add(
                    Cue.Call(
                        0,
                        () => held.Position = Vector3.Lerp(card.targetTransform!.Position, reveal.Position, 0.6f)
                    )
                );
                // The times are moments on the timeline, not durations, and must ascend. The
                // middle leg goes from the held pose to itself, which is what keeps the card still
                // while it is read.
                act.Route(
                    card.Transform,
                    card.initialTransform!,
                    0,
                    (held, Shown, Ease.OutCubic),
                    (held, leaves, Ease.Linear),
                    (card.targetTransform!, lands, Ease.InCubic)
                );
                act.Flare(act.OnCard(card), Shown - 0.1f, team, seconds: 0.2f);
                act.ShowName(card, Act.Opening, leaves);
                // Starts as the card leaves the held pose and lasts 0.1 s, so the ring closes the
                // gap until just after the landing. In a conflict it is blood red whichever side
                // played the card.
                act.Ripple(place, lands - 0.09f, intoConflict ? Palette.Blood : team, seconds: 0.1f);
                act.Sound(Act.Opening, Sounds.CardFlip, place);
                act.Sound(Shown, isGrand ? Sounds.PackReveals.GetDataForId(rarity)! : Sounds.CardReveal, place);
                act.Sound(
                    lands,
                    intoConflict ? Sounds.ConflictStart
                        : rarity == CardRarity.Legendary ? Sounds.CardPlaceLegendary
                        : Sounds.CardPlace,
                    place
                );
                if (isGrand)
                    Honour(act, card, place, rarity, leaves, lands);
                // Model and queue both wait for the landing, so the real card takes over where the
                // carried one has just arrived.
                Settle(act, lands, lands);
            }
        );

    /// <summary>Light in its rarity's colour stands behind the card while it is held up, and breaks out where it lands.</summary>
    static void Honour(Act act, VfxCard card, Transform place, CardRarity rarity, float leaves, float lands)
    {
        const float Turns = 0.06f;
        var (colour, grandeur) = (Palette.Of(rarity), rarity == CardRarity.Legendary ? 1.25f : 1);
        // The landing light starts 0.04 s early because a picture needs a moment to brighten, so
        // it is already coming up when the card touches down.
        var (halo, strikes) = (act.Behind(card), lands - 0.04f);
        // Stays at full strength for 80 percent of the time and is out by the landing. For an
        // opponent's legendary that is a glow of 12.5 from 0.06 to 0.97, fading from about 0.79.
        act.Glow(halo, Turns, colour, 10 * grandeur, lands - Turns, rise: 0.8f);
        act.Glow(halo, Turns, colour, 10 * grandeur, lands - Turns, Shapes.Rays, rise: 0.8f);
        act.Play(Animate.Scale.Of(halo).From(0.5f).HoldUntil(Turns).To(1, 0.2f, Ease.OutCubic));
        act.Sparks(halo, Turns, colour.Lighter(0.3f), count: 28, speed: 36 * grandeur);

        // It draws back, and comes down with all its weight.
        act.Play(
            Animate
                .Scale.Of(card.container)
                .From(1)
                .HoldUntil(leaves - 0.1f)
                .To(1.2f, 0.1f, Ease.OutQuad)
                .To(1, lands - leaves, Ease.InCubic)
        );
        // These lie on the landing place and not on the halo, which follows the card and has faded
        // by now. They run on past the unblocking at the landing, so the shine does not hold up
        // the queue.
        act.Glow(place, strikes, colour, 13 * grandeur, Afterglow, Shapes.Rays);
        act.Ripple(place, strikes, colour, 13 * grandeur, Afterglow);
        act.Flash(act.OnCard(card), strikes, colour.Lighter(0.4f), Afterglow);
    }

    /// <summary>
    /// Makes a new Act and a new borrowed card for each build, so no state is shared between plays.
    /// The card is linked before the steps are written, because they read its container and its two
    /// places.
    /// </summary>
    static Template<VfxGameAction> Action(string name, Action<Act, VfxCard> write) =>
        new(view =>
        {
            var act = new Act(name);
            view.evaluateAtStart = true;
            write(act, act.Carry());
            return act.Root;
        });

    /// <summary>
    /// The two times are independent. Summon updates the model first and unblocks later, while
    /// Defeat unblocks at 0.03, long before its model changes at 0.2, so that another fall can
    /// start beside it. No forget-me marker is set, so the match is not released early as it is by
    /// Act.LetGo.
    /// </summary>
    static void Settle(Act act, float modelAt, float unblockAt)
    {
        act.UpdateModel(modelAt);
        act.Unblock(unblockAt);
    }
}
