/*
 * Builds the scene for a settled conflict, with one branch for a winner and one for a tie, both
 * built up front and handed to the selector. Each branch goes through Clash, which makes the act
 * and the card controller, lets the branch's callback carry in and animate the cards, and only
 * then adds what both share. The constants are moments on one timeline, so moving one shifts every
 * step measured from it.
 */
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.Selectors;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>How a conflict is settled: the winner rears up and strikes, or both do.</summary>
static class ConflictEffects
{
    /// <summary>
    /// Serves as a length from time zero, so it is also the moment when the rise ends. It has to
    /// stay below Lunges, or no pause is left.
    /// </summary>
    const float Rears = 0.12f;

    /// <summary>Until here both final figures stand still, to be compared.</summary>
    const float Lunges = 0.23f;
    /// <summary>
    /// The blow falls from Lunges to here, in 0.04. Light, sparks, shake, sound and shudder all
    /// start at this moment to read as one hit.
    /// </summary>
    const float Strikes = 0.27f;
    const float Settles = 0.41f;

    public static Template<ConflictResultSelector> Result =>
        new(view =>
            new SceneObject("Conflict").WithChildren(
                view.winnerExistsVfx = Victory.Build(),
                view.winnerDoesNotExistVfx = Tie.Build()
            )
        );

    static Template<VfxConflictResult> Victory =>
        Clash(
            "Victory",
            (act, cards) =>
            {
                var winner = cards.winningCard = act.Carry(CardProperty.StartCard, cards.Transform, raisedBy: 1);
                var loser = act.Carry(CardProperty.EndCard, cards.Transform);
                cards.losingCards = [loser];
                Strike(act, winner, lean: 12);
                Reel(act, loser);
                act.Sign(
                    act.OnTable(TransformProperty.StartTransform),
                    Strikes + 0.08f,
                    Icons.Crown,
                    Palette.Lamp,
                    seconds: 0.55f,
                    drift: -1.6f
                );
            }
        );

    static Template<VfxConflictResult> Tie =>
        Clash(
            "Tie",
            (act, cards) =>
            {
                // A tie has no winner, so both cards count as losing and winningCard is left
                // unassigned.
                cards.losingCards = [act.Carry(parent: cards.Transform), act.Carry(parent: cards.Transform)];
                foreach (var (i, card) in cards.losingCards.Index())
                {
                    // Opposite signs turn the two cards opposite ways, 16 for the first and -16
                    // for the second.
                    Strike(act, card, lean: i == 0 ? 16 : -16);
                    Reel(act, card);
                }

                act.Sign(
                    act.OnTable(TransformProperty.EndTransform),
                    Strikes + 0.08f,
                    Icons.Swords,
                    Palette.Blood,
                    seconds: 0.55f
                );
            }
        );

    static Template<VfxConflictResult> Clash(string name, Action<Act, ConflictResultVfxCardController> write) =>
        new(view =>
        {
            var act = new Act(name);
            var impact = act.OnTable(TransformProperty.EndTransform);
            view.evaluateAtStart = true;
            // The controller is on the view before the callback runs, since arguments are
            // evaluated first.
            write(act, view.conflictResultVfxCardController = act.Node("Cards").As<ConflictResultVfxCardController>());
            // Finds the cards by searching the tree, so this must follow the callback, and a card
            // carried in outside the root would not be put down.
            foreach (var card in act.Root.GetComponentsInChildren<VfxCard>(includeInactive: true))
                act.PutDown(card, Settles - Act.Opening);

            act.Glow(impact, Strikes, Palette.Lamp, 16, 0.35f, Shapes.Rays);
            act.Ripple(impact, Strikes, Palette.Lamp, size: 14);
            act.Sparks(impact, Strikes, Palette.Ember, count: 28, speed: 24);
            act.Shake(Strikes, 0.36f);
            act.Sound(Strikes, Sounds.ConflictHit, impact);
            act.Unblock(Settles);
            return act.Root;
        });

    /// <summary>
    /// Scale goes from 1 to 1.3 at 0.12, holds until 0.23, drops to 0.95 at 0.27 and is back at 1
    /// by 0.37, before Settles.
    /// </summary>
    static void Strike(Act act, VfxCard card, float lean) =>
        act.Play(
            Animate
                .Scale.Of(card.container)
                .From(1)
                .To(1.3f, Rears, Ease.OutCubic)
                .HoldUntil(Lunges)
                .To(0.95f, Strikes - Lunges, Ease.InCubic)
                .To(1, 0.1f),
            Animate
                .Angles.Of(card.container)
                .From(Vector3.Zero)
                .To(new(0, lean, 0), Rears, Ease.OutCubic)
                .HoldUntil(Lunges)
                .To(Vector3.Zero, Strikes - Lunges, Ease.InCubic)
        );

    static void Reel(Act act, VfxCard card)
    {
        act.Play(CardEffects.Shudder(card.container, Strikes));
        // The last value comes to 0.41 - 0.27 - 0.05 = 0.09, so the flash is over before the cards
        // settle.
        act.Flash(act.OnCard(card), Strikes, Palette.Blood, Settles - Strikes - 0.05f);
    }
}
