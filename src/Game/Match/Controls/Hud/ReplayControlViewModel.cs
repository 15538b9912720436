/*
 * Shows how far a replay has come and offers buttons to play, step, restart and end it. The model
 * copies position and length from the game, and its callbacks are set from outside. The view wires
 * the buttons once at the start, with selectors that take the callback from the model, and follows
 * the playing state of each new model.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Where a replay stands, and what its buttons do.</summary>
public sealed class ReplayControlModel : IDisposable
{
    public ReplayControlModel() { }

    public ReplayControlModel(GameModel game)
    {
        // Without a replay the properties keep their defaults, so Show is false and the controls
        // are hidden.
        if (game.ReplayModel is not { } replay)
            return;

        Show = replay.IsReplay;
        IsPlaying = replay.IsPlaying;
        UpdateIndex = game.State.UpdateIndex;
        ReplayLength = replay.ReplayLength;
    }

    public bool Show { get; init; }
    public IObservable<bool>? IsPlaying { get; init; }
    public int UpdateIndex { get; init; }
    public int ReplayLength { get; init; }
    public Action? OnPlayButtonClicked { get; set; }
    public Action? OnNextActionClicked { get; set; }
    public Action? OnRestartReplayClicked { get; set; }
    public Action? OnEndReplayClicked { get; set; }

    /// <summary>
    /// Drops the callbacks, so that a discarded model does not keep their owners alive.
    /// </summary>
    public void Dispose() =>
        OnPlayButtonClicked = OnNextActionClicked = OnRestartReplayClicked = OnEndReplayClicked = null;
}

/// <summary>Plays, pauses, steps and ends a replay.</summary>
public sealed class ReplayControlViewModel : HudViewModel<ReplayControlModel>
{
    public SceneObject? root;
    public Button? playReplayButton;
    public Image? playImage;
    public Button? nextActionButton;
    public Button? restartReplayButton;
    public Button? endReplayButton;
    public Label? updateIndexText;
    public Sprite? playSprite;
    public Sprite? pauseSprite;

    public static IReadOnlyDictionary<string, ReplayControlModel> StaticTestData =>
        new Dictionary<string, ReplayControlModel>
        {
            ["Show"] = new() { Show = true },
            ["Hidden"] = new(),
        };

    protected override void OnStart()
    {
        Forward(playReplayButton, model => model.OnPlayButtonClicked);
        Forward(nextActionButton, model => model.OnNextActionClicked);
        Forward(restartReplayButton, model => model.OnRestartReplayClicked);
        Forward(endReplayButton, model => model.OnEndReplayClicked);
    }

    protected override void OnModelChanged(ReplayControlModel model)
    {
        // Ends the previous model's playing stream, which would otherwise go on changing the
        // sprite.
        Subscriptions.Clear();
        root?.SetActive(model.Show);
        // The callback must be set before the model reaches the view; setting it later does not
        // bring the button up.
        restartReplayButton?.SetActive(model.OnRestartReplayClicked is not null);
        // The image shows what a press would do: the pause sprite while playing, the play sprite
        // while paused. Without a stream the whole chain is skipped and the sprite stays as it
        // was.
        model
            .IsPlaying?.Subscribe(playing => playImage?.Sprite = playing ? pauseSprite : playSprite)
            .AddTo(Subscriptions);
        updateIndexText?.Text = $"{model.UpdateIndex}/{model.ReplayLength}";
    }
}
