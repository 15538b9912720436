/*
 * Writes what the pending prompt asks of the players into the state document. InputOf builds the
 * shared head and one payload for each team asked; within a payload, ChoiceOf, CardPickOf or
 * SlotPickOf fills the entry that suits the prompt and the others stay null. The fields of the
 * document are only read here, and the viewer among them decides how much of a rival's choice is
 * written.
 */
using System.Text.Json.Serialization;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

public sealed partial class StateDocument
{
    /// <summary>
    /// Null without a prompt. A team that was asked keeps its payload once the match no longer
    /// waits for it, and only Complete changes to true. A mulligan has no case of its own and goes
    /// out as pickCards.
    /// </summary>
    object? InputOf(Prompt? prompt) =>
        prompt is null
            ? null
            : new
            {
                Id = IdOf(prompt),
                Type = prompt switch
                {
                    TurnPrompt => "chooseAction",
                    PickPrompt { BySlot: true } => "pickSlots",
                    _ => "pickCards",
                },
                AbilitySource = prompt is PickPrompt asked ? SourceOf(state[asked.Source], asked.Ability) : null,
                Payloads = Team
                    .Both.Where(state.Asks)
                    .ToDictionary(
                        team => team,
                        team => new
                        {
                            Complete = !state.WaitsFor(team),
                            ChooseAction = prompt is TurnPrompt ? ChoiceOf(team) : null,
                            PickCards = CardPickOf(prompt, team),
                            PickSlots = SlotPickOf(prompt),
                        }
                    ),
            };

    // The payloads are dictionaries, because most of their names are not in snake case.
    Dictionary<string, object> ChoiceOf(int team)
    {
        var plan = new TurnPlan(state, team);

        // Which cards the rival can pay for would tell what they are.
        var playable = IsRival(team) ? state.Teams[team].In(Zone.Hand) : plan.Playable;
        // Each playable card gets the same options, one for each open slot: three cards and two
        // open slots make three entries of two options.
        var choice = new Dictionary<string, object>
        {
            ["PossibleDeployment"] = playable.ToDictionary(
                card => card.Ref.Index,
                _ => plan.Open.Slots.Select(slot => OptionOf(team, slot))
            ),
            ["CostReductionKeys"] = DiscountsOf(state.Teams[team]).Keys,
            ["CanYield"] = true,
        };
        // The entries below are worked out from plan.Playable, so for a rival they would undo the
        // substitution made above.
        if (IsRival(team) || terms.Contestants[team].Computer is not null)
            return choice;

        choice["pre_vis_data"] = plan.Playable.ToDictionary(card => card.Ref.Index, PreviewsOf);
        choice["ongoing_effects"] = OngoingEffects(team, plan.Playable);
        // Lessons write last and through the indexer, so one for the current round can replace an
        // entry made above, and a later lesson wins over an earlier one with the same name.
        foreach (
            var (name, value) in terms
                .Script?.Lessons.Where(lesson => lesson.Round == state.Round)
                .SelectMany(lesson => lesson.Choice?.AsEnumerable() ?? [])
                ?? []
        )
            choice[name] = value;
        return choice;
    }

    Dictionary<string, object>? CardPickOf(Prompt prompt, int team)
    {
        var hand = state.Teams[team].In(Zone.Hand);
        return prompt switch
        {
            MulliganPrompt => new()
            {
                ["Location"] = Zone.Hand,
                ["MinCards"] = 0,
                ["MaxCards"] = hand.Count,
                ["Cards"] = RefsOf(hand),
                ["Optional"] = true,
            },
            PickPrompt { BySlot: false } pick => new()
            {
                ["Location"] = Zone.Active,
                ["MinCards"] = 1,
                ["MaxCards"] = 1,
                ["Cards"] = RefsOf(pick.Options),
            },
            _ => null,
        };
    }

    /// <summary>
    /// The options are cards but the client is sent their slots, so each option must be on the
    /// board when the document is serialized.
    /// </summary>
    Dictionary<string, object>? SlotPickOf(Prompt prompt) =>
        prompt is PickPrompt { BySlot: true } pick
            ? new()
            {
                ["MinSlots"] = 1,
                ["MaxSlots"] = 1,
                ["Slots"] = pick.Options.Select(card => state[card].Slot!.Id),
            }
            : null;

    DeploymentOption OptionOf(int team, Slot slot) => new(slot.Id, CardsIn(team, slot), CardsIn(1 - team, slot));

    /// <summary>
    /// One index or an empty array, as a team has at most one card in a slot.
    /// </summary>
    int[] CardsIn(int team, Slot slot) => state.Teams[team][slot] is { } card ? [card.Ref.Index] : [];

    sealed record DeploymentOption(
        [property: JsonPropertyName("Slot")] string Slot,
        [property: JsonPropertyName("removedCards")] int[] RemovedCards,
        int[] ConflictingCards
    );
}
