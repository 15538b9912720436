/*
 * Switches an animated object on while two things hold together: the timer is down to
 * timeRemaining seconds or fewer, and the model says that the player has input. Countdown and
 * model change independently, so both paths end in UpdateLayout, which weighs the pair afresh.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Whether the countdown is the player's concern.</summary>
public sealed class LowTimeScreenPulseModel(GameModel game)
{
    public bool HasInput { get; } = game.HasInput(game.PlayerIndex);
}

/// <summary>Makes the edge of the screen throb during the last seconds of the player's turn.</summary>
public sealed class LowTimeScreenPulseViewModel : ViewModel<LowTimeScreenPulseModel>
{
    public TimeRemainingViewModel? timer;
    public SceneObject? animationContainer;
    public int timeRemaining = 10;

    bool lowTime;

    protected override void OnStart()
    {
        if (timer is null)
            GameLogger.Error(
                "No timer assigned to low time screen pulse! Please assign the timer from the end turn button."
            );
        else
            timer.SecondsRemaining.Subscribe(OnCountdown).AddTo(this);
    }

    protected override void OnModelChanged(LowTimeScreenPulseModel model) => UpdateLayout();

    protected override void OnModelCleared() => UpdateLayout();

    void OnCountdown(int? seconds)
    {
        // A null countdown compares as false, so without a running time there is no pulse. With
        // the default of 10, 11 seconds give false and 10 give true.
        lowTime = seconds <= timeRemaining;
        UpdateLayout();
    }

    void UpdateLayout() => animationContainer?.SetActive(lowTime && Model is { HasInput: true });
}
