/*
 * Reduces a game to a few flags about the turn, and turns those into a face colour and a coin
 * prompt through LookOf. A model can arrive in three ways: OnModelChanged sets the colour at once,
 * Transition waits for the blend and the coin, and TransitionToModelNonBlocking starts both and
 * returns. Every blend takes its token from blending, so that setting a model can stop one in
 * progress.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The colours of a button in one situation; its face takes the first.</summary>
public sealed record ButtonColourSetting(Colour Colour01, Colour Colour02, Colour Colour03);

/// <summary>Whose turn it is, and what kind of turn.</summary>
public sealed record ButtonPhaseModel
{
    public ButtonPhaseModel() { }

    public ButtonPhaseModel(GameModel game)
    {
        ForceDisable = game.State.Phase == GamePhase.Mulligan;
        // During the mulligan the other flags stay false, and LookOf tests ForceDisable first.
        if (ForceDisable)
            return;

        // False when no input is required at all, as well as when the input is an ordinary choice
        // of action.
        var confirming = game.State.InputRequired is { Type: not InputRequiredTypes.ChooseAction };
        PlayerTurn = game.HasInput(game.PlayerIndex);
        OpponentTurn = game.HasInput(game.OpponentIndex);
        PlayerConfirmingInput = confirming && PlayerTurn;
        OpponentConfirmingInput = confirming && OpponentTurn;
        IsInBattle = game.State.Phase is GamePhase.Resolution or GamePhase.Scoring;
    }

    public bool PlayerTurn { get; init; }
    public bool OpponentTurn { get; init; }
    public bool IsInBattle { get; init; }
    public bool PlayerConfirmingInput { get; init; }
    public bool OpponentConfirmingInput { get; init; }
    /// <summary>
    /// The game constructor does not set this. While it is false, a player who is confirming sees
    /// the confirm prompt on a button in its disabled colours.
    /// </summary>
    public bool CanConfirm { get; init; }
    public bool ForceDisable { get; init; }
}

/// <summary>Colours a button's face by whose turn it is, and gives a turn coin the matching prompt.</summary>
public sealed class ButtonPhaseViewModel : AnimatedViewModel<ButtonPhaseModel>
{
    public ButtonColourSetting? buttonDisabledColours;
    public ButtonColourSetting? buttonConfirmColours;
    public ButtonColourSetting? buttonPlayerColours;
    public ButtonColourSetting? buttonOpponentColours;
    public Image? buttonFace;
    public EasingUtils.CurveParams buttonFaceCurve = new();
    public TurnCoinViewModel? turnCoin;
    public LocalisedString? readyString;
    public LocalisedString? battleString;
    public LocalisedString? confirmString;
    public LocalisedString? opponentsTurnString;
    public LocalisedString? opponentConfirmString;

    readonly LatestRun blending = new();

    public void TransitionToModelNonBlocking(ButtonPhaseModel newModel)
    {
        // LookOf takes the first case that fits, and confirming comes before battle: a player
        // asked to confirm during Resolution gets the confirm prompt, not the battle one.
        var (colours, prompt) = LookOf(newModel);
        TransitionColour(colours, blending.Begin()).Forget();
        turnCoin?.PushModel(new(prompt));
        StoreModel(newModel);
    }

    protected override void OnModelChanged(ButtonPhaseModel model)
    {
        // A blend still running would write over the colour set here.
        blending.Cancel();
        if (LookOf(model).Colours is { } colours)
            buttonFace?.Colour = colours.Colour01;
    }

    protected override async Task Transition(ButtonPhaseModel newModel)
    {
        var (colours, prompt) = LookOf(newModel);
        await Wait.All(TransitionColour(colours, blending.Begin()), turnCoin.TransitionTo(new TurnCoinModel(prompt)));
        StoreModel(newModel);
    }

    (ButtonColourSetting? Colours, LocalisedString? Prompt) LookOf(ButtonPhaseModel model) =>
        model switch
        {
            { ForceDisable: true } => (buttonDisabledColours, null),
            { PlayerConfirmingInput: true } => (
                model.CanConfirm ? buttonConfirmColours : buttonDisabledColours,
                confirmString
            ),
            { OpponentConfirmingInput: true } => (buttonOpponentColours, opponentConfirmString),
            { IsInBattle: true } => (buttonDisabledColours, battleString),
            { PlayerTurn: true } => (buttonPlayerColours, readyString),
            { OpponentTurn: true } => (buttonOpponentColours, opponentsTurnString),
            _ => (buttonDisabledColours, null),
        };

    async Task TransitionColour(ButtonColourSetting? colours, CancellationToken token)
    {
        // The blend starts from the colour the face has now, so one that cuts in on another
        // carries on without a jump. With no colours assigned, the face is left alone.
        if (buttonFace is not { Colour: var from } face || colours is null)
            return;

        // The clamp keeps a curve that overshoots from passing the target colour. A cancelled
        // blend ends quietly, so Transition still goes on to store its model.
        await EasingUtils
            .Ease(buttonFaceCurve, t => face.Colour = Colour.Lerp(from, colours.Colour01, Maths.Clamp01(t)), token)
            .SuppressCancellation();
    }
}
