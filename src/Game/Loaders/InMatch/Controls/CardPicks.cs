using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The cards or slots that the player marks when the server asks for a choice.</summary>
public sealed class CardPicks(MatchStateQueue states) : IMatchControl
{
    [Inject]
    IMatchService matchService = null!;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        var payload = game.State.InputRequired?.Payloads.GetValueOrDefault(game.PlayerIndex);
        foreach (var card in screen.BoardCardsModel.BoardCardModels.Values)
            card.Selected += () => ToggleCard(game, card, payload?.PickCards?.MaxCards);
        foreach (var (_, card) in screen.PlayerHandModel.CardModels)
            card.Selected += () => ToggleCard(game, card, maximum: null);
        foreach (var (slotId, slot) in screen.GridModel.GameGrid.CardSlotModels)
            slot.Selected += () => ToggleSlot(game, slotId, payload?.PickSlots?.MaxSlots);

        var button = screen.PhaseControlsModel.EndTurnButtonModel;
        button.ConfirmPickCardsPressed += () =>
            Confirm(game, (id, retry) => matchService.PickCards(id, PicksFor(game).SelectedCards ?? [], retry));
        button.ConfirmPickSlotsPressed += () =>
            Confirm(game, (id, retry) => matchService.PickSlots(id, PicksFor(game).SelectedSlots ?? [], retry));
    }

    void ToggleCard(GameModel game, BaseCardModel card, int? maximum) =>
        states.Show(
            new()
            {
                Id = game.State.InputRequired?.Id,
                SelectedCards = Toggled(
                    PicksFor(game).SelectedCards,
                    new CardReference(card.TeamIndex, card.CardIndex),
                    picked => picked.Team == card.TeamIndex && picked.Card == card.CardIndex,
                    maximum
                ),
            }
        );

    void ToggleSlot(GameModel game, string slotId, int? maximum) =>
        states.Show(
            new()
            {
                Id = game.State.InputRequired?.Id,
                SelectedSlots = Toggled(PicksFor(game).SelectedSlots, slotId, picked => picked == slotId, maximum),
            }
        );

    /// <summary>The newest picks, which may be ahead of those that the model was built with.</summary>
    InputState PicksFor(GameModel game) => states.Input.Id == game.State.InputRequired?.Id ? states.Input : new();

    /// <summary>The picks with one added or taken out. One too many pushes out the oldest.</summary>
    static List<T> Toggled<T>(IReadOnlyList<T>? picks, T pick, Predicate<T> isSame, int? maximum)
    {
        List<T> toggled = [.. picks ?? []];
        if (toggled.RemoveAll(isSame) == 0)
            toggled.Add(pick);
        if (toggled.Count > maximum)
            toggled.RemoveAt(0);
        return toggled;
    }

    void Confirm(GameModel game, Func<string?, Action, Task> send)
    {
        // The newest state, as a copy of an older one would be dropped as past.
        if (
            states.ServerState is not { InputRequired: { } request } state
            || request.Id != game.State.InputRequired?.Id
        )
            return;

        SimulateInput(state, game.PlayerIndex);
        send(request.Id, () => RetryInput(state)).Forget();
    }

    /// <summary>Shows a pick as made before the server has confirmed it.</summary>
    void SimulateInput(GameState state, int player)
    {
        var answered = state.Clone();
        answered.InputRequired?.Payloads.Remove(player);
        states.Replace(answered);
    }

    void RetryInput(GameState state)
    {
        if (states.ServerState?.UpdateIndex == state.UpdateIndex)
            states.Replace(state);
    }
}
