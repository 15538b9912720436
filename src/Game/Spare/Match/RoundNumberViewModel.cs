/*
 * Shows one of two numbers, depending on whether the match counts its rounds up or down. The model
 * settles the direction and the value, so the view only picks which number to use. OnModelChanged
 * sets both numbers and shows one, while Transition queues the change on the number in use.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The round being played, or in a match that counts down, the rounds still to come.</summary>
public sealed class RoundNumberModel(GameModel game)
{
    public bool CountDownRounds { get; } = game.State.GameTemplate.CountDownRounds;

    /// <summary>
    /// Counting down stops at 0: with a MaxRound of 6, round index 0 gives 5 and round index 5
    /// gives 0.
    /// </summary>
    public int RoundNumber { get; } =
        game.State.GameTemplate.CountDownRounds
            ? game.State.GetRoundsRemainingNumber()
            : game.State.GetRoundNumberDisplayed();
}

/// <summary>Counts the rounds, up or down.</summary>
public sealed class RoundNumberViewModel : AnimatedViewModel<RoundNumberModel>
{
    public NumberChangeViewModel? roundNumber;
    public NumberChangeViewModel? countDownRound;

    protected override void OnModelChanged(RoundNumberModel model)
    {
        roundNumber?.SetActive(!model.CountDownRounds);
        countDownRound?.SetActive(model.CountDownRounds);
        roundNumber?.Model = new(model.RoundNumber);
        countDownRound?.Model = new(model.RoundNumber);
    }

    protected override Task Transition(RoundNumberModel newModel)
    {
        (newModel.CountDownRounds ? countDownRound : roundNumber)?.QueueModel(new(newModel.RoundNumber)).Forget();
        // The queued change is not awaited, so the model is stored while the number may still be
        // moving.
        StoreModel(newModel);
        return Task.CompletedTask;
    }
}
