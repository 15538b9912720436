using System.Runtime.CompilerServices;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using Xunit;

namespace QuillmoorGames.Velk.Harness;

/// <summary>Plays the match on screen by pointer, as a player with simple tastes would.</summary>
public sealed class MatchDriver(TestGame game)
{
    const double RoundSeconds = 120;
    const double SettleSeconds = 0.4;
    const string LocationNotice = "Close location";

    public MatchLocationLoader Loader { get; } =
        Sight
            .ActiveObjects()
            .Select(found => found.GetComponent<MatchLocationLoader>())
            .OfType<MatchLocationLoader>()
            .Single();

    public MatchScreenViewModel Screen => Loader.matchScreen!;
    public GameModel Model => Loader.CurrentModel!;
    public GameState State => Model.State;
    public TeamState Player => Model.PlayerTeam.State;
    public int Round => State.GetRoundNumberDisplayed();
    public bool IsOver => State.EndState is not null;

    /// <summary>What the match wants of the player now.</summary>
    public InputRequiredPayload? Request => State.InputRequired?.Payloads.GetValueOrDefault(Model.PlayerIndex);

    /// <summary>The cards in hand that can be played, dearest first.</summary>
    public List<int> Playable =>
        [
            .. Model
                .PlayerTeam.Hand.Where(card => card.CanPlace)
                .OrderByDescending(card => card.State.Blood.Value)
                .Select(card => card.CardIndex),
        ];

    /// <summary>Runs whenever the screen has come to rest after a move, for checks that must always hold.</summary>
    public Action? AtRest { get; set; }

    /// <summary>Closes what lies over the match for the player to read.</summary>
    Target? Notice =>
        Screen.matchLocationDescriptionViewModel!.IsActiveAndEnabled ? LocationNotice
        : Loader.neverBeforeSeenScreen is { Model.Show: true } card ? card.fullscreenControl.closeButton!
        : default(Target);

    bool IsAsked => Loader is { IsIdle: true, CurrentModel: not null } && (Request is not null || IsOver);

    public HandCardViewModel HandCard(int card) => Screen.playerHand!.GetHandCard(new(Model.PlayerIndex, card))!;

    public BoardCardViewModel BoardCard(CharacterRef card) => Screen.boardCards!.GetBoardCard(card)!;

    public CardSlotViewModel Slot(string id) => Screen.slotGrid!.GetSlot(id)!.GetSlot();

    /// <summary>The slots that are open to a card and hold none of the player's, those that score first.</summary>
    public List<string> FreeSlots(int card) =>
        [
            .. (Request?.ChooseAction?.PossibleDeployment.GetValueOrDefault(card) ?? [])
                .Select(option => option.SlotId)
                .Where(slot => Player.CardIn(slot) is null)
                .OrderByDescending(slot => State.BoardState.Slots[slot].Type),
        ];

    /// <summary>Waits until everything has been shown, and the player must move or the match is over.</summary>
    public MatchDriver UntilAsked()
    {
        Until(() => IsAsked && Notice is null, "the player's move");
        Settle();
        return this;
    }

    /// <summary>Waits for something to happen in the match, and closes whatever is shown for the player to read meanwhile.</summary>
    public void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        while (!condition())
        {
            game.Until(() => condition() || Notice is not null, RoundSeconds, what);
            if (!condition() && Notice is { } notice)
                game.Click(notice);
        }
    }

    public void Play(int card, string slot)
    {
        game.Drag(HandCard(card), Slot(slot));
        Settle();
        Assert.True(Player.CardIn(slot) == card, $"Card {card} did not land on {slot}.");
    }

    /// <summary>Plays the dearest card that has somewhere to go, and tells whether there was one.</summary>
    public bool PlayACard()
    {
        foreach (var card in Playable)
        {
            if (FreeSlots(card) is not [var slot, ..])
                continue;

            Play(card, slot);
            return true;
        }

        return false;
    }

    /// <summary>Presses the button that ends the turn or confirms a choice, and waits for the server to take that.</summary>
    public void Confirm()
    {
        var answered = State.InputRequired?.Id;
        game.Click("End turn");
        game.Until(() => State.InputRequired?.Id != answered || IsOver, RoundSeconds, "the match to move on");
    }

    public void EndTurn()
    {
        Confirm();
        UntilAsked();
    }

    /// <summary>Answers whatever is asked: keeps the opening hand, spends all the blood it can, or picks the first on offer.</summary>
    public void TakeTurn()
    {
        if (State.Phase != GamePhase.Mulligan)
            Pick();
        while (PlayACard()) { }
        EndTurn();
    }

    public void PlayToTheEnd()
    {
        while (!IsOver)
            TakeTurn();
    }

    public void Retreat()
    {
        game.Click(Screen.phaseControls!.resignButton);
        game.Click(Loader.confirmSurrenderDialog!.confirmButton);
        game.Until(() => IsOver, RoundSeconds);
    }

    /// <summary>Skips the result, and presses the button that leaves.</summary>
    public void Leave()
    {
        game.Until(() => State.EndState is { Dismissed: true } || game.CanClick("Skip result"), RoundSeconds);
        if (game.CanClick("Skip result"))
            game.Click("Skip result");
        game.Until(() => State.EndState is { Dismissed: true } && Loader.IsIdle, RoundSeconds, "the result to go by");
        game.Click("End turn");
    }

    public void Settle()
    {
        game.Until(() => Loader.IsIdle, RoundSeconds, "the screen to come to rest");
        game.Advance(SettleSeconds);
        if (Loader.IsIdle)
            AtRest?.Invoke();
    }

    void Pick()
    {
        IEnumerable<Target> picks = Request switch
        {
            { PickCards: { Location: CardLocation.Hand } pick } => pick
                .Cards.Take(Math.Max(1, pick.MinCards))
                .Select(card => (Target)HandCard(card.Card)),
            { PickCards: { } pick } => pick
                .Cards.Take(Math.Max(1, pick.MinCards))
                .Select(card => (Target)BoardCard(card).selectButton),
            { PickSlots: { } pick } => pick
                .Slots.Take(Math.Max(1, pick.MinSlots))
                .Select(slot => (Target)Slot(slot).selectButton),
            _ => [],
        };
        foreach (var target in picks)
        {
            game.Click(target);
            Settle();
        }
    }
}
