/*
 * Changes a running match from outside its normal play. The open prompt is closed and its answers
 * dropped, the change is made, and both teams get a new turn prompt. Kinds that concern a whole
 * team are handled at once; the rest go to the overload for a single card, which can also set off
 * its abilities.
 */
namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

sealed partial class Referee
{
    const int MaxGrantedBlood = 99;

    public void Intervene(Intervention intervention)
    {
        // A turn that was planned before the change may be illegal after it, so both teams are asked afresh.
        ClosePrompt();
        var team = state.Teams[intervention.Team];
        switch (intervention.Kind)
        {
            case InterventionKind.AddBlood:
                // The sum is taken as a long so that a huge Value cannot wrap round before the
                // clamp. Blood 5 with Value -8 ends at 0.
                team.Blood = (int)Math.Clamp((long)team.Blood + intervention.Value, 0, MaxGrantedBlood);
                break;
            case InterventionKind.RefreshDeck:
                team.In(Zone.Discard).ForEach(card => Move(card, Zone.Deck));
                ShuffleDeck(team);
                break;
            case InterventionKind.ReviveDead:
                team.In(Zone.Dead).ForEach(MoveToHand);
                break;
            default:
                // For these kinds Value is an index into the team's cards, no longer an amount.
                Intervene(
                    team.Cards[intervention.Value],
                    intervention.Kind,
                    withAbilities: !intervention.IgnoreSideEffects
                );
                break;
        }

        Ask(new TurnPrompt(state.NextId()));
    }

    void Intervene(Card card, InterventionKind kind, bool withAbilities)
    {
        switch (kind)
        {
            case InterventionKind.Place:
                MoveTo(
                    card,
                    state.Supported(card.Team).Slots.Where(state.IsEmpty).MaxBy(slot => slot.Depth(card.Team))!
                );
                // Shown before the card turns up, so that placing and revealing are two steps.
                Show();
                card.Revealed = true;
                break;
            case InterventionKind.Discard:
                Move(card, Zone.Discard);
                break;
            case InterventionKind.Kill:
                Move(card, Zone.Dead);
                break;
            case InterventionKind.Defeat:
                Defeat(card);
                break;
            default:
                MoveToHand(card);
                break;
        }

        Show();
        // Fire acts at once and bypasses the agenda, so a pick goes to the strongest candidate and
        // no prompt opens. A card now in hand does nothing, since IsReady wants it on the board.
        if (withAbilities && card.HasFallen)
            Mourn(card);
        else if (withAbilities)
            Fire(card, Trigger.OnReveal);
    }
}
