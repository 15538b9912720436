/*
 * Groups the end-turn button with the surrender button and fills both from one model. The model's
 * constructor builds the nested end-turn model and reads the surrender rules from the match.
 * OnModelChanged hands the nested model on, sets up the surrender button and publishes through
 * CanSurrender whether giving up is possible now.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The end-turn and surrender buttons in one state.</summary>
public sealed class PhaseControlsModel : IDisposable
{
    public PhaseControlsModel() { }

    public PhaseControlsModel(GameModel game, FtueStage? uncompletedFtueStage)
    {
        var state = game.State;
        EndTurnButtonModel = new(game, uncompletedFtueStage);
        ResignFtueStagesModel = new HighlightTarget("resign").StagesOf(state);
        // A match without static state fails the pattern, so the button stays hidden.
        ShowSurrenderButton = state.StaticGameState is { ResignAllowed: true };
        CanSurrender = game.CanSurrender;
    }

    public EndTurnButtonModel EndTurnButtonModel { get; init; } = new();
    public FtueStagesModel ResignFtueStagesModel { get; init; } = FtueStagesModel.None;
    public bool CanSurrender { get; init; }
    public bool ShowSurrenderButton { get; init; }
    public Action? SurrenderPressed { get; set; }

    public void Dispose() => SurrenderPressed = null;
}

/// <summary>Holds the end-turn and surrender buttons.</summary>
public sealed class PhaseControlsViewModel : HudViewModel<PhaseControlsModel>
{
    public EndTurnButtonViewModel? endTurnButton;
    public Button? resignButton;
    public ButtonVisual? resignButtonVisual;
    public SceneObject? resignFtueHighlight;

    /// <summary>
    /// Starts as false, so observers see no surrender before the first model arrives.
    /// </summary>
    readonly ReactiveProperty<bool> canSurrender = new();

    [Inject]
    IFtueService ftueService = null!;

    public IObservable<bool> CanSurrender => canSurrender;

    protected override void OnStart() => Forward(resignButton, model => model.SurrenderPressed);

    protected override void OnModelChanged(PhaseControlsModel model)
    {
        // The highlight below belongs to one model, so the previous one must be dropped first.
        Subscriptions.Clear();
        endTurnButton?.Model = model.EndTurnButtonModel;
        resignButton?.SetActive(model.ShowSurrenderButton);
        // Needs the button to be shown as well as surrender to be allowed. The graphic below looks
        // at CanSurrender alone, since a hidden button's look does not matter.
        canSurrender.Value = model is { ShowSurrenderButton: true, CanSurrender: true };
        if (model.CanSurrender)
            resignButtonVisual?.SetButtonDefault();
        else
            resignButtonVisual?.SetButtonInactive();
        ftueService.Highlight(resignFtueHighlight, model.ResignFtueStagesModel).AddTo(Subscriptions);
    }
}
