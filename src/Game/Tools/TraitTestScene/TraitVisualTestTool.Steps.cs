/*
 * Plays match effects by changing State and awaiting PushGameState. Steps built on PlayAndRestore
 * clone the state, change it, push it, then put the clone back and push again. ActiveAbility puts
 * the clone back without a push, and summoning and transforming restore only on request. Others,
 * such as RevealCard, PlayMoveBoardCard and PushScoreIncrements, leave their change in place. A
 * snapshot must be taken before the first change, or the change would outlive the step.
 */
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.TraitTestScene;

// Each step changes the state as a server would when a trait acts. Many then put it back, so that they can be repeated.
public sealed partial class TraitVisualTestTool
{
    const string TestId = "Test";

    /// <summary>
    /// Makes one source per contributing slot, each naming that slot and the source slot. An amount
    /// of 2 over three slots gives three sources of 2 and a total of 6. With null or no slots there
    /// is one source, which names the source slot alone.
    /// </summary>
    public static ScoreIncrement MakeScoreIncrement(
        int amount,
        string slotSource,
        CharacterRef? sourceCharacter,
        IReadOnlyList<string>? contributingSlots,
        string sourceType
    )
    {
        List<ScoreSource> sources = contributingSlots is { Count: > 0 }
            ? [.. contributingSlots.Select(slot => From(slot, slotSource))]
            : [From(slotSource)];
        return new()
        {
            Sources = sources,
            Amount = amount * sources.Count,
            Character = sourceCharacter,
        };

        ScoreSource From(params List<string> slots) =>
            new()
            {
                Amount = amount,
                SourceSlots = slots,
                SourceType = sourceType,
            };
    }

    public Task RevealCard(int teamId, int cardId, bool show)
    {
        State.Teams[teamId].Cards[cardId].Revealed = show;
        return PushGameState();
    }

    /// <summary>The screen plays a trigger when its count rises, so it is first shown one that has not fired.</summary>
    public async Task PlayTriggerEffect(int teamId, int cardId, bool succeeded, CardTrigger cardTrigger)
    {
        var (key, vfx) = (WireName(cardTrigger), VfxOverride ?? "test");
        // Replacing the whole entry drops the counts of an earlier play. Without this, a second
        // play would go from 1 to 1 and show no rise.
        State.Teams[teamId].Cards[cardId].TraitStates[key] = new() { Trigger = { [key] = null }, Vfx = vfx };
        await PushGameState();

        State.Teams[teamId].Cards[cardId].TraitStates[key] = new()
        {
            Trigger = { [key] = null },
            Vfx = vfx,
            CanTrigger = true,
            SuccessCount = succeeded ? 1 : 0,
            FailedCount = succeeded ? 0 : 1,
        };
        await PushGameState();
    }

    /// <summary>The next state that is shown is again without the ability.</summary>
    public async Task ActiveAbility(
        ActiveAbility activeAbility,
        IEnumerable<CharacterRef>? protectedCharacters,
        string? protectionVfxId,
        int repeatNumber
    )
    {
        // Checked before the state is touched, so an ability without a source changes nothing.
        var source = RequireSource(activeAbility.AbilitySource);
        var snapshot = State.Clone();
        (activeAbility.VFX, activeAbility.Id) = (TestId, NewId());
        State.ActiveAbilityStack = [activeAbility];
        // An ability whose character is not found is still played, only without a repeat count.
        // TryAdd keeps an existing trait state, so just its count is changed.
        if (State.TryGetCharacter(source.Character, out var character))
        {
            var traitId = source.TraitId ?? "";
            character.TraitStates.TryAdd(traitId, new());
            character.TraitStates[traitId].RepeatCount = repeatNumber;
        }

        // The new list takes the place of the card's former protections until the snapshot is put
        // back.
        foreach (var card in protectedCharacters ?? [])
            CardAt(card).Influence.Protections =
            [
                new()
                {
                    Source = new() { Id = NewId() },
                    VfxId = protectionVfxId,
                    ActivatedCount = 1,
                },
            ];

        await PushGameState();
        State = snapshot;
    }

    public bool IsChannellingAbility() => State.ChannellingAbilities.Count > 0;

    public Task ChannellingAbilityStart(ChannellingAbility channellingAbility, CardTrigger cardTrigger)
    {
        var source = RequireSource(channellingAbility.AbilitySource);
        (channellingAbility.VFX, source.TraitId, channellingAbility.Id) = (TestId, TestId, NewId());
        // The key is fixed, so a second start replaces the ability instead of adding another. The
        // source's trait id is set to the same value, which ties it to the trait state added
        // below.
        State.ChannellingAbilities[TestId] = channellingAbility;
        if (State.TryGetCharacter(source.Character, out var character))
            character.TraitStates.TryAdd(TestId, new() { Trigger = { [WireName(cardTrigger)] = null } });
        return PushGameState();
    }

    public Task ChannellingAbilityStop()
    {
        // Clears every channelled ability, including those that came with a loaded state.
        State.ChannellingAbilities.Clear();
        return PushGameState();
    }

    /// <summary>
    /// Destroyed cards are marked dead and go to the dead pile, whereas PlayDefeat marks them
    /// defeated and uses the discard pile.
    /// </summary>
    public Task PlayDestroy(IReadOnlyList<CharacterRef>? characters) =>
        PlayAndRestore(
            characters,
            (team, card) =>
            {
                team.Cards[card].IsDead = true;
                SendToPile(team, card, team.DeadPile);
            }
        );

    public Task PlayDefeat(IReadOnlyList<CharacterRef>? characters) =>
        PlayAndRestore(
            characters,
            (team, card) =>
            {
                team.Cards[card].IsDefeated = true;
                SendToPile(team, card, team.DiscardPile);
            }
        );

    public Task PlayReturnToHand(IReadOnlyList<CharacterRef>? characters) => PlayIntoHand(characters, TakeOffBoard);

    public Task PlayDrawCard(IReadOnlyList<CharacterRef>? characters) =>
        PlayIntoHand(characters, (team, card) => team.Deck.RemoveAll(other => other == card));

    /// <summary>
    /// Moves a card in two pushes. In the first it has left its slot and is listed as in
    /// transition; in the second it holds the new slot and the transition is gone. An unknown slot,
    /// or a card that is not on the board, ends the call before anything changes. The move is not
    /// undone.
    /// </summary>
    public async Task PlayMoveBoardCard(CharacterRef? character, string? slot)
    {
        if (character is null || string.IsNullOrEmpty(slot) || !State.BoardState.Slots.ContainsKey(slot))
            return;

        var team = State.Teams[character.Team];
        if (team.GetCardSlotID(character.Card) is not { Length: > 0 } from)
            return;

        team.ActiveCards[from] = ActiveCards.Empty;
        team.TransitioningCards[character.Card] = new()
        {
            FromLocation = CardLocation.Active,
            FromSlot = from,
            ToLocation = CardLocation.Active,
            ToSlot = slot,
        };
        await PushGameState();

        team.ActiveCards[slot] = character.Card;
        team.TransitioningCards.Remove(character.Card);
        await PushGameState();
    }

    public async Task PlaySummonToken(
        int teamId,
        CharacterRef? sourceCharacter,
        IReadOnlyList<string> slots,
        bool resetAfter
    )
    {
        if (slots.Count == 0)
            return;

        var snapshot = State.Clone();
        // The new cards get consecutive indexes, so for two slots and a first index of 5 the
        // tokens are 5 and 6. They are then paired with the slots in order. AddCard throws if the
        // template of the token is not registered.
        var first = AddCard(teamId, initialCardId, slots.Count);
        List<CharacterRef> tokens =
        [
            .. Enumerable.Range(first, slots.Count).Select(card => new CharacterRef(teamId, card)),
        ];
        foreach (var (token, slot) in tokens.Zip(slots))
        {
            CardAt(token).IsToken = true;
            State.Teams[teamId].ActiveCards[slot] = token.Card;
        }

        // Without a source character the tokens still appear, but no ability is put on the stack
        // to account for them.
        if (sourceCharacter is not null)
            State.ActiveAbilityStack =
            [
                new()
                {
                    AbilitySource = new() { Character = sourceCharacter, TraitId = TestId },
                    StartPositions = [sourceCharacter],
                    EndPositions = tokens,
                },
            ];
        await PushThenRestore(resetAfter ? snapshot : null);
    }

    public async Task TransformCards(
        CharacterRef sourceCharacter,
        IReadOnlyList<CharacterRef> characters,
        string newCardId,
        bool resetAfter
    )
    {
        var snapshot = State.Clone();
        if (!Templates.ContainsKey(newCardId))
            AddTemplate(new(CardData.Value[newCardId]));

        var template = Templates[newCardId];
        foreach (var card in characters.Select(CardAt))
        {
            // The card is edited in place, so it keeps its index, its location and whatever else
            // is not set here.
            card.Id = card.TemplateId = newCardId;
            card.Blood = new(template.Blood, minimum: 1);
            card.Influence = new(template.Influence, minimum: 0);
        }

        // The source is repeated once per target so that start and end positions have equal
        // lengths: three targets give the source three times.
        State.ActiveAbilityStack =
        [
            new()
            {
                AbilitySource = new()
                {
                    Character = sourceCharacter,
                    SourceId = "test",
                    TraitId = "test",
                    Type = "transform_card",
                },
                StartPositions = [.. characters.Select(_ => sourceCharacter)],
                EndPositions = [.. characters],
            },
        ];
        await PushThenRestore(resetAfter ? snapshot : null);
    }

    /// <summary>
    /// The two lists are paired by index, so there must be a team for each increment. Scores add up
    /// over repeated calls: an increment of 6 takes a total of 4 to 10, and the next one to 16.
    /// </summary>
    public Task PushScoreIncrements(IReadOnlyList<ScoreIncrement> scoreIncrements, IReadOnlyList<int> teamIds)
    {
        foreach (var (index, increment) in scoreIncrements.Index())
        {
            var team = State.Teams[teamIds[index]];
            team.ScoreIncrements.Add(increment);
            team.TotalScore += increment.Amount;
        }

        return PushGameState();
    }

    static string NewId() => Guid.NewGuid().ToString();

    /// <summary>
    /// Converts through Json.NET, so the text is the value's serialised form, which can differ from
    /// its name in C#.
    /// </summary>
    internal static string WireName(Enum value) => JToken.FromObject(value).ToString();

    static AbilitySource RequireSource(AbilitySource? source) =>
        source ?? throw new ArgumentException("The ability has no source");

    /// <summary>
    /// The matching slots are copied to a list first, so that the board is not written to while it
    /// is being enumerated. A slot keeps its key and is only marked empty.
    /// </summary>
    static void TakeOffBoard(TeamState team, int card)
    {
        foreach (var slot in team.ActiveCards.Where(slot => slot.Value == card).ToList())
            team.ActiveCards[slot.Key] = ActiveCards.Empty;
    }

    static void SendToPile(TeamState team, int card, List<int> pile)
    {
        pile.Add(card);
        team.Hand.RemoveAll(other => other == card);
        TakeOffBoard(team, card);
    }

    CharacterState CardAt(CharacterRef card) => State.Teams[card.Team].Cards[card.Card];

    /// <summary>
    /// A card that is already in the hand is not added twice. The caller's action then takes it
    /// away from where it came from.
    /// </summary>
    async Task PlayIntoHand(IReadOnlyList<CharacterRef>? characters, Action<TeamState, int> leave)
    {
        await PlayAndRestore(
            characters,
            (team, card) =>
            {
                if (!team.Hand.Contains(card))
                    team.Hand.Add(card);
                leave(team, card);
            }
        );
        // Pushes the restored state once more. For null or no characters nothing was played, so
        // nothing is pushed here either.
        if (characters is { Count: > 0 })
            await PushGameState();
    }

    /// <summary>
    /// One snapshot covers all the characters, so they change together in a single push and return
    /// together. Null or an empty list does nothing.
    /// </summary>
    async Task PlayAndRestore(IReadOnlyList<CharacterRef>? characters, Action<TeamState, int> change)
    {
        if (characters is not { Count: > 0 })
            return;

        var snapshot = State.Clone();
        foreach (var character in characters)
            change(State.Teams[character.Team], character.Card);
        await PushThenRestore(snapshot);
    }

    /// <summary>
    /// A null snapshot means that the change is to stay. Otherwise the first push is awaited before
    /// the state is swapped, so that the changed state is shown first.
    /// </summary>
    async Task PushThenRestore(GameState? snapshot)
    {
        await PushGameState();
        if (snapshot is null)
            return;

        State = snapshot;
        await PushGameState();
    }
}
