using System.Collections.Immutable;

namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>A turn in the making. It opens slots exactly as the client does while a player drags cards, so both agree on what is legal.</summary>
public sealed record TurnPlan
{
    readonly MatchState state;
    readonly int team;

    public TurnPlan(MatchState state, int team)
    {
        this.state = state;
        this.team = team;
        var side = state.Teams[team];
        Blood = side.Blood;
        Discount = side.Discount;
        Open = state.Supported(team);
        Held = SlotSet.Of(side.OnBoard().Select(card => card.Slot!));
        Hand = [.. side.In(Zone.Hand).Where(card => !state.IsBanned(card))];
    }

    public ImmutableList<Placement> Placements { get; private init; } = [];
    public int Blood { get; private init; }

    /// <summary>The slots on which the next card may go.</summary>
    public SlotSet Open { get; private init; }

    /// <summary>The slots that hold one of the team's cards, planned ones included.</summary>
    public SlotSet Held { get; private init; }

    /// <summary>The cards that can still be paid for.</summary>
    public IEnumerable<Card> Playable => Hand.Where(card => CostOf(card) <= Blood);

    public IEnumerable<Placement> Options =>
        Playable.SelectMany(card => Open.Slots.Select(slot => new Placement(card.Ref.Index, slot)));

    ImmutableList<Card> Hand { get; init; }
    int Discount { get; init; }

    /// <summary>The plan with one more placement, or null when that is not allowed.</summary>
    public TurnPlan? Then(Placement placement)
    {
        if (
            !Open.Contains(placement.Slot)
            || Playable.FirstOrDefault(card => card.Ref.Index == placement.Card) is not { } card
        )
            return null;

        return this with
        {
            Placements = Placements.Add(placement),
            Hand = Hand.Remove(card),
            Blood = Blood - CostOf(card),
            Discount = 0,
            Held = Held.With(placement.Slot),
            Open = Open.Without(placement.Slot).With(SupportFrom(placement.Slot)),
        };
    }

    /// <summary>The plan with several more placements, or null when any of them is not allowed.</summary>
    public TurnPlan? Then(IEnumerable<Placement> placements) =>
        placements.Aggregate((TurnPlan?)this, (plan, placement) => plan?.Then(placement));

    int CostOf(Card card) => Math.Max(0, card.Cost - Discount);

    // A stand-off binds only the card that stood there before, so a fresh one breaks it.
    SlotSet SupportFrom(Slot slot) =>
        state.IsBlocked(team, slot)
            ? default
            : slot.LeadsTo(team)
                .Aggregate(
                    new SlotSet(),
                    (reached, next) =>
                        reached
                            .With(next)
                            .With(
                                Held.Contains(next) && state.Teams[team][next] is not { AtStandOff: true }
                                    ? SupportFrom(next)
                                    : default
                            )
                );
}
