/*
 * Handles the player's picks of cards and slots, the stake and surrender. Toggling changes the
 * local input state, tied to the id of the input being asked for; confirming shows the pick as
 * made at once and then sends it to the match service, with a retry callback that can restore the
 * earlier state. Refused stakes and failed concessions go out through invalidInputSubject.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

// What a player decides besides placing cards: picks, the stake and surrender.
public sealed partial class MatchLocationLoader
{
    /// <summary>
    /// Carries the refusals to whoever shows them; as a plain Subject it does not replay earlier
    /// ones to late subscribers.
    /// </summary>
    readonly Subject<InvalidInputBannerModel> invalidInputSubject = new();

    /// <summary>
    /// Starts from the newest picks and not from those in the model, so two quick presses add up
    /// instead of the second overwriting the first.
    /// </summary>
    void ToggleCard(GameModel game, int team, int card, int? maximum) =>
        SetInputState(
            new()
            {
                Id = game.State.InputRequired?.Id,
                SelectedCards = Toggled(
                    PicksFor(game).SelectedCards,
                    new CardReference(team, card),
                    picked => picked.Team == team && picked.Card == card,
                    maximum
                ),
            }
        );

    void ToggleSlot(GameModel game, string slotId) =>
        SetInputState(
            new()
            {
                Id = game.State.InputRequired?.Id,
                SelectedSlots = Toggled(
                    PicksFor(game).SelectedSlots,
                    slotId,
                    picked => picked == slotId,
                    PayloadOf(game)?.PickSlots?.MaxSlots
                ),
            }
        );

    /// <summary>The newest picks, which may be ahead of those that the model was built with.</summary>
    InputState PicksFor(GameModel game) => inputState.Id == game.State.InputRequired?.Id ? inputState : new();

    /// <summary>The picks with one added or taken out. One too many pushes out the oldest.</summary>
    static List<T> Toggled<T>(IReadOnlyList<T>? picks, T pick, Predicate<T> isSame, int? maximum)
    {
        // Works on a copy, so the list held by the current input state stays unchanged. With a
        // maximum of 2, picks A and B plus C become B and C, while pressing A again leaves B.
        List<T> toggled = [.. picks ?? []];
        if (toggled.RemoveAll(isSame) == 0)
            toggled.Add(pick);
        // A null maximum makes this comparison false, which means no limit.
        if (toggled.Count > maximum)
            toggled.RemoveAt(0);
        return toggled;
    }

    /// <summary>
    /// A confirmation with nothing picked sends an empty list.
    /// </summary>
    void ConfirmPickedCards(GameModel game) =>
        ConfirmPick(game.State, (id, retry) => matchService.PickCards(id, PicksFor(game).SelectedCards ?? [], retry));

    void ConfirmPickedSlots(GameModel game) =>
        ConfirmPick(game.State, (id, retry) => matchService.PickSlots(id, PicksFor(game).SelectedSlots ?? [], retry));

    void ConfirmPick(GameState shown, Func<string?, Action, Task> send)
    {
        // The newest state, as a copy of an older one would be dropped by the loop.
        if (gameState is not { InputRequired: { } required } state || required.Id != shown.InputRequired?.Id)
            return;

        // The pick is simulated on a clone, so this state keeps the open question and the retry
        // can put it back.
        SimulateInput(state);
        send(required.Id, () => RetryInput(state)).Forget();
    }

    /// <summary>Shows a pick as made before the server has confirmed it.</summary>
    void SimulateInput(GameState state)
    {
        var answered = state.Clone();
        // Only this player's payload goes; the rest of the required input, with its id, stays for
        // the other player.
        answered.InputRequired?.Payloads.Remove(playerIndex);
        SetGameState(answered);
    }

    void RetryInput(GameState state)
    {
        // Restores the question only if no other update has replaced it: a pick made at update 12
        // is ignored by the retry once update 13 is in place.
        if (gameState?.UpdateIndex == state.UpdateIndex)
            SetGameState(state);
    }

    void Stake(GameState state)
    {
        // The template's ban is checked before an earlier stake, so it decides which refusal is
        // given. Either the local flag or the team's state is enough to count as staked.
        if (!state.GameTemplate.StakeTemplate.PlayersCanStake)
            invalidInputSubject.OnNext(new(InputError.StakeNotAvailable));
        else if (staked || state.Teams[playerIndex].HasStaked)
            invalidInputSubject.OnNext(new(InputError.AlreadyStaked));
        else
            matchService.PerformStake().Forget();
    }

    void SetSurrenderConfirmation()
    {
        if (confirmSurrenderDialog is not { } dialog)
            return;

        // Filled anew at each opening, with the lesson's wording in a tutorial. Confirming hides
        // the dialog first, then surrenders.
        dialog.Model = new()
        {
            ConfirmDialogSettings = isFtue ? leaveLessonSettings : confirmSurrenderSettings,
            OnCancel = () => dialog.SetActive(false),
            OnConfirm = () =>
            {
                dialog.SetActive(false);
                Surrender();
            },
        };
        dialog.SetActive(true);
    }

    void Surrender()
    {
        if (isReplay)
            ReturnToFrontend();
        else
            matchService.ConcedeGame(() => invalidInputSubject.OnNext(new(InputError.CannotSurrender))).Forget();
    }
}
