/*
 * Plays the timeline that unveils the board, then opens the location's description. Transition
 * calls Reveal only when the board goes from hidden to shown, while OnModelChanged jumps the
 * timeline straight to its start or end. Both take their timeline from PlayerFor. Closing the
 * description runs the model's callback and keeps the location prompt from coming back.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Whether the board is on show yet, and what follows its reveal.</summary>
public sealed class BoardRevealModel(GameModel? game = null)
{
    /// <summary>
    /// The comparisons with true also settle the null case: without a game or an FTUE match, IsFTUE
    /// is false but ShowLocationDescription is true.
    /// </summary>
    public bool IsFTUE { get; init; } = game?.FtueMatch?.UseFtueBoardReveal == true;
    public bool ShowLocationDescription { get; init; } = game?.FtueMatch?.HideInitialLocationDescription != true;
    public bool DisplayLocationFtuePrompt { get; init; } = game?.FtueMatch?.DisplayLocationFtuePrompt == true;
    public bool ShowBoard { get; init; } = game?.State.SetupFinished == true;
    public bool BoardHasCards { get; init; } = game?.State.Teams.Exists(team => team.ActiveCardList.Count > 0) == true;
    public FtuePopupModel LocationDescriptionFtuePrompt { get; } =
        new() { ContentLocString = "FTUE_MATCH_4_LOCATION_PLATE" };
    public Action? OnLocationDescriptionClosed { get; set; }
}

/// <summary>Unveils the board once the match is set up, and says what the location does.</summary>
public sealed class BoardRevealViewModel : AnimatedViewModel<BoardRevealModel>
{
    public TimelinePlayer? regularBoardReveal;
    public TimelinePlayer? ftueBoardReveal;
    public SceneObject? locationDescription;
    public Button? locationDescriptionButton;
    public FtuePopupViewModel? locationFtuePrompt;

    /// <summary>
    /// Outlives the single model, so a later explanation opens without the prompt once the
    /// description has been closed.
    /// </summary>
    bool dismissedLocationFtuePrompt;

    protected override async Task Transition(BoardRevealModel newModel)
    {
        // Model is still the previous one here, because StoreModel comes last. No previous model
        // counts as a hidden board, so a first model with ShowBoard set is revealed too.
        if (newModel.ShowBoard && Model?.ShowBoard != true)
            await Reveal(newModel);
        StoreModel(newModel);
    }

    protected override void OnStart() =>
        locationDescriptionButton?.Clicked.Subscribe(_ => CloseDescription().Forget()).AddTo(this);

    protected override void OnModelChanged(BoardRevealModel model)
    {
        if (PlayerFor(model) is not { } player)
            return;

        player.Time = model.ShowBoard ? player.Duration : 0;
        player.Evaluate();
    }

    TimelinePlayer? PlayerFor(BoardRevealModel model) => model.IsFTUE ? ftueBoardReveal : regularBoardReveal;

    async Task Reveal(BoardRevealModel model)
    {
        // Cards on the board mean that play has begun, so the timeline jumps to its end and the
        // description stays closed.
        if (model.BoardHasCards)
        {
            OnModelChanged(model);
            return;
        }

        PlayerFor(model)?.Play();
        // The description must wait for the timeline, or it would open over a board that is still
        // being unveiled.
        await PlayerFor(model).WaitUntilFinished(token: DestroyToken);
        if (!model.IsFTUE && model.ShowLocationDescription)
            ExplainLocation(model);
    }

    /// <summary>The hand is dealt meanwhile, beneath it.</summary>
    void ExplainLocation(BoardRevealModel model)
    {
        var prompts = model.DisplayLocationFtuePrompt && !dismissedLocationFtuePrompt;
        locationDescription.DoTweenSetActive(true).Forget();
        if (prompts)
            locationFtuePrompt?.Model = model.LocationDescriptionFtuePrompt;
        locationFtuePrompt.DoTweenSetActive(prompts).Forget();
    }

    async Task CloseDescription()
    {
        Model?.OnLocationDescriptionClosed?.Invoke();
        dismissedLocationFtuePrompt = true;
        // Not awaited, so the prompt and the description close side by side.
        locationFtuePrompt.DoTweenSetActive(false).Forget();
        await locationDescription.DoTweenSetActive(false);
        locationFtuePrompt?.SetActive(false);
    }
}
