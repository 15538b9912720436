using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Computer;

/// <summary>Plays the turns that a script lists, and leaves everything else to another player.</summary>
public sealed class ScriptedPlayer(IReadOnlyList<IReadOnlyList<ScriptedMove>> turns, IComputerPlayer otherwise)
    : IComputerPlayer
{
    public Answer Answer(MatchState state, int team)
    {
        if (state.Prompt is not TurnPrompt || state.Round >= turns.Count)
            return otherwise.Answer(state, team);

        // The other player may have made a scripted move impossible, and then it is left out.
        var plan = new TurnPlan(state, team);
        foreach (var move in turns[state.Round])
        {
            if (
                plan.Playable.FirstOrDefault(card => card.Rules.Id == move.Card) is { } card
                && Slot.Find(move.Slot) is { } slot
            )
                plan = plan.Then(new Placement(card.Ref.Index, slot)) ?? plan;
        }

        return new Turn(plan.Placements);
    }

    public bool WantsToRaise(MatchState state, int team) =>
        state.Round >= turns.Count && otherwise.WantsToRaise(state, team);
}
