namespace QuillmoorGames.Velk.LocalServer.Matches.Rules;

/// <summary>The ways in which a developer can change a running match.</summary>
public enum InterventionKind
{
    AddBlood,
    Place,
    Discard,
    Draw,
    Kill,
    Defeat,
    Recall,
    RefreshDeck,
    ReviveDead,
}

/// <summary>A developer's change to one team. The value is an amount of blood or a card's index.</summary>
public sealed record Intervention(InterventionKind Kind, int Team, int Value = 0, bool IgnoreSideEffects = false)
{
    internal bool Fits(MatchState state) =>
        Team is 0 or 1
        && (Kind, state.Teams[Team].Cards.ElementAtOrDefault(Value)?.Zone) switch
        {
            (InterventionKind.AddBlood or InterventionKind.RefreshDeck or InterventionKind.ReviveDead, _) => true,
            (InterventionKind.Place, Zone.Hand) => state.Supported(Team).Slots.Any(state.IsEmpty),
            (InterventionKind.Discard, Zone.Hand or Zone.Deck) => true,
            (InterventionKind.Draw, Zone.Deck) => true,
            (InterventionKind.Kill or InterventionKind.Defeat or InterventionKind.Recall, Zone.Active) => true,
            _ => false,
        };
}
