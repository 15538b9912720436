using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>
/// Read-only questions about a game state. They look up what the server worked out, except for who backs up whom: that
/// follows here from the cards' support, until the first conflict settles it.
/// </summary>
public static partial class GameStateUtils
{
    public static int GetCurrentBloodCap(this GameState state) =>
        state.RoundNumber < 0 ? 0 : ForRound(state.GameTemplate.BloodCapValues, state.RoundNumber);

    /// <summary>The position of the slot that a card is in, is leaving or is entering.</summary>
    public static Vector2? GetActiveCardPosition(this GameState state, CharacterRef card)
    {
        var team = state.Teams[card.Team];
        var slotId =
            team.GetCardSlotID(card.Card)
            ?? team.TransitioningCards.GetValueOrDefault(card.Card) switch
            {
                { FromLocation: CardLocation.Active } move => move.FromSlot,
                { ToLocation: CardLocation.Active } move => move.ToSlot,
                _ => null,
            };
        return slotId is null ? null : state.GetSlotPosition(slotId);
    }

    public static Vector2? GetSlotPosition(this GameState state, string? slotId) =>
        state.GameTemplate.BoardLayout.Slots.Find(slot => slot.ID == slotId) is { } found
            ? new Vector2(found.PositionX, found.PositionY)
            : null;

    public static int GetRoundNumberDisplayed(this GameState state) =>
        state.RoundNumber < 0 ? 0 : state.RoundNumber + state.ExtraRoundCount + 1;

    public static CardLocation GetCardLocation(this GameState? state, CharacterRef? card) =>
        state is null || card is null ? CardLocation.None : state.Teams[card.Team].GetCardLocation(card.Card);

    public static bool TryGetCharacter(
        this GameState state,
        CharacterRef? card,
        [NotNullWhen(true)] out CharacterState? character
    )
    {
        character = card is null ? null : state.Teams[card.Team].Cards[card.Card];
        return character is not null;
    }

    public static CardTrigger ParseCardTrigger(string? text) => ParseWireName<CardTrigger>(text);

    public static AbilitySourceType ParseAbilitySourceType(string? text) => ParseWireName<AbilitySourceType>(text);

    public static ActiveAbility? GetCurrentActiveAbility(this GameState state) =>
        state.ActiveAbilityStack.FirstOrDefault();

    public static bool ActiveAbilityExists(this GameState? state, string? abilityId) =>
        state is not null && state.ActiveAbilityStack.Exists(ability => ability.Id == abilityId);

    /// <summary>Whether the open tutorial stage lets the player look at a card full-screen.</summary>
    public static bool CanInspectCard(FtueStage? stage, int teamIndex, int cardIndex) =>
        stage switch
        {
            null => true,
            { ForceStake: true } => false,
            { ForceCardInspection: true } => stage.ForcedCard?.Equals(new(teamIndex, cardIndex)) ?? true,
            _ => stage.FtuePopup is not { BlockUntilDismissed: true },
        };

    /// <summary>Whether a card of the other team is in the slot, on its way there, or being dragged over it.</summary>
    public static bool CardIsSharingSpace(
        GameModel game,
        int teamIndex,
        int cardIndex,
        string? slotId,
        out CharacterModel? other
    )
    {
        var opponent = game.Teams[1 - teamIndex];
        var otherIndex = slotId is null ? null : opponent.State.CardIn(slotId) ?? opponent.State.CardMovingInto(slotId);
        other = otherIndex is { } index ? opponent.Cards[index] : null;
        return other is not null || opponent.ConflictingOpponentCards.Contains(cardIndex);
    }

    /// <summary>Whether some card that has an option is still unplaced.</summary>
    public static bool HasMoreMoves(this ChooseActionInputPayload payload, IReadOnlyList<SingleAction>? actions) =>
        payload.PossibleDeployment.Any(card => card.Value is { Count: > 0 } && !actions.Places(card.Key));

    public static bool IsComplete(this ChooseActionInputPayload payload, IReadOnlyList<SingleAction>? actions) =>
        !payload.Forced || !payload.HasMoreMoves(actions);

    internal static bool Places(this IReadOnlyList<SingleAction>? actions, int card) =>
        actions is not null && actions.Any(action => action.PlaceCardIndex == card);

    static int ForRound(List<int> values, int round) =>
        values.Count == 0 ? 0 : values[Math.Min(round, values.Count - 1)];

    static T ParseWireName<T>(string? text)
        where T : struct, Enum => JsonConvert.DeserializeObject<T>(JsonConvert.ToString(text));
}
