/*
 * Builds the result of a match from a game state and plays it over the board. The model reads the
 * end state when it is built. The view compares the model's Show with gameEnded, so the result
 * plays when Show turns true, and not again for later states that still carry it. Transition then
 * fills in the subtitle and the winner, waits for Play, calls OnDismissPressed and hides the
 * screen. The skip button cancels the token that Play's waits share, so a skipped result goes
 * through the same closing steps, but sooner.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match.Screens;

/// <summary>How the match ended, and whether the player has yet to be told.</summary>
public sealed class MatchEndScreenModel(bool show, bool? playerWon, WinReason winReason) : IDisposable
{
    /// <summary>
    /// Without an EndState the screen is hidden and the reason is Invalid. A dismissed EndState
    /// hides it too, but keeps its reason.
    /// </summary>
    public MatchEndScreenModel(GameModel game)
        : this(
            game.State.EndState is { Dismissed: false },
            game.PlayerWon,
            game.State.EndState?.WinReason ?? WinReason.Invalid
        )
    {
        IsInGame = true;
        // Takes the winning team's first card in the first slot of type Prince; -1 is the team
        // while there is no EndState. With no such slot or card the result is null, and ShowWinner
        // turns to the nameplate.
        WinnerOnSeat = game
            .Slots.Values.FirstOrDefault(slot => slot.State.Type == SlotType.Prince)
            ?.GetCardsForTeam(game.State.EndState?.WinningTeam ?? -1)
            .Select(held => new FullCardModel(held.Card, CardLocationType.Throne))
            .FirstOrDefault();
        // A draw has no plate, because PlayerWon is null then.
        Winner = game.PlayerWon is { } playerWon ? PlayerStatusModel.PlateOf(game, playerWon) : null;
    }

    public bool Show { get; } = show;

    /// <summary>Null for a draw.</summary>
    public bool? PlayerWon { get; } = playerWon;
    public WinReason WinReason { get; } = winReason;
    public bool IsInGame { get; }

    /// <summary>The winner's card that holds the Prince's seat.</summary>
    public FullCardModel? WinnerOnSeat { get; }
    public NameplateModel? Winner { get; }

    /// <summary>The lesson goes on with a scene of its own, which comes over the result, so that the board is not seen again.</summary>
    public bool SceneFollows { get; set; }
    public Action? OnDismissPressed { get; set; }

    public void Dispose() => OnDismissPressed = null;
}

/// <summary>Plays the result of the match once, and then dismisses itself.</summary>
public sealed class MatchEndScreenViewModel : AnimatedViewModel<MatchEndScreenModel>
{
    public SceneObject? root;
    public LocaliseText? subtitleLocText;
    public SceneObject? subtitleContainer;
    public Button? skipButton;
    public BaseTween? backgroundTween;

    /// <summary>The winner's card on the Prince's seat.</summary>
    public FullCardViewModel? winnersCard;

    /// <summary>Takes the seat in person if no card of theirs is there.</summary>
    public NameplateViewModel? winner;
    public TimelinePlayer? winDirector;
    public TimelinePlayer? loseDirector;
    public TimelinePlayer? tieDirector;
    public TimelinePlayer? retreatDirector;
    public LocalisedString? terminatedLocString;
    public LocalisedString? opponentConcededLocString;
    public LocalisedString? opponentFailedToJoinLocString;

    /// <summary>
    /// Gives each showing its token, which the skip button cancels.
    /// </summary>
    readonly LatestRun playing = new();
    /// <summary>
    /// Show of the model handled last. Transition sets it at the end, once the result has played
    /// out.
    /// </summary>
    bool gameEnded;

    public static IReadOnlyDictionary<string, MatchEndScreenModel> StaticTestData =>
        new Dictionary<string, MatchEndScreenModel>
        {
            ["Win"] = new(show: true, playerWon: true, WinReason.Strength),
            ["Loss"] = new(show: true, playerWon: false, WinReason.Strength),
            ["Game in progress"] = new(show: false, playerWon: null, WinReason.Invalid),
        };

    protected override void OnStart() => Forward(skipButton, _ => playing.Cancel);

    /// <summary>
    /// A model set without animation plays no result, even when Show is true. Recording Show here
    /// makes a following transition with the same value return early.
    /// </summary>
    protected override void OnModelChanged(MatchEndScreenModel model)
    {
        ShowSubtitle(model);
        if (!model.Show)
            SetAllInactive();
        gameEnded = model.Show;
    }

    protected override async Task Transition(MatchEndScreenModel newModel)
    {
        // Stored before the early return and the waits, so that Model is current even when nothing
        // is played.
        StoreModel(newModel);
        if (newModel.Show == gameEnded)
            return;

        ShowSubtitle(newModel);
        if (newModel.Show)
        {
            // The winner is filled in before root is turned on, so that the screen does not open
            // with the contents of an earlier result.
            ShowWinner(newModel);
            root?.SetActive(true);
            await Play(newModel, playing.Begin());
        }
        // The screen may be destroyed during the wait, hence the check. The handler is called
        // before the screen is hidden, so the result still covers the board at that moment.
        if (newModel.Show && !IsDestroyed)
            newModel.OnDismissPressed?.Invoke();
        // SceneFollows is read after the handler has been called, so a value set while the result
        // played still counts.
        if (!IsDestroyed && !newModel.SceneFollows)
            SetAllInactive();
        gameEnded = newModel.Show;
    }

    async Task Play(MatchEndScreenModel model, CancellationToken skipped)
    {
        // The snap makes the tween start from its beginning. The forward run is not awaited, so
        // that the background and the timeline play side by side.
        backgroundTween?.Snap(forward: false);
        backgroundTween?.Play(forward: true).SuppressCancellation().Forget();

        var result = DirectorFor(model);
        ShowOnly(result);
        if (result is not null)
            await PlayThrough(result, skipped);

        // After a skip the token is already cancelled, so this wait ends at once instead of
        // holding up the dismissal.
        if (backgroundTween.Exists())
            await backgroundTween.Play(forward: false).WaitAsync(skipped).SuppressCancellation();
    }

    static async Task PlayThrough(TimelinePlayer director, CancellationToken skipped)
    {
        director.Play();
        // Ends when the timeline stops, when it is destroyed or when the player skips.
        // Cancellation is suppressed so that the steps below still run after a skip.
        await Wait.While(() => director.Exists() && director.IsPlaying, skipped).SuppressCancellation();
        if (!director.Exists())
            return;

        // Brings a skipped timeline to its last moment before it is stopped.
        director.Time = director.Duration;
        director.Stop();
        director.SetActive(false);
    }

    /// <summary>
    /// The order of the arms matters: a draw is caught before the reason is looked at, so
    /// retreatDirector is reached only when the player has lost by surrender. If the opponent
    /// surrenders, PlayerWon is true and winDirector plays.
    /// </summary>
    TimelinePlayer? DirectorFor(MatchEndScreenModel model) =>
        model switch
        {
            { PlayerWon: true } => winDirector,
            { PlayerWon: null } => tieDirector,
            { WinReason: WinReason.Surrender } => retreatDirector,
            _ => loseDirector,
        };

    void ShowSubtitle(MatchEndScreenModel model)
    {
        // Idle and Surrender are explained only to a player who won, Terminated whatever the
        // outcome. A win by Strength matches no arm, so the subtitle is null and its container is
        // hidden.
        var subtitle = model switch
        {
            { WinReason: WinReason.Idle, PlayerWon: true } => opponentFailedToJoinLocString,
            { WinReason: WinReason.Surrender, PlayerWon: true } => opponentConcededLocString,
            { WinReason: WinReason.Terminated } => terminatedLocString,
            _ => null,
        };
        subtitleContainer?.SetActive(subtitle is not null);
        subtitleLocText?.Set(subtitle);
    }

    void ShowWinner(MatchEndScreenModel model)
    {
        // The card and the nameplate exclude each other: a card on the seat hides the plate.
        winnersCard?.SetActive(model.WinnerOnSeat is not null);
        winner?.SetActive(model.WinnerOnSeat is null);
        if (model.WinnerOnSeat is { } card)
            winnersCard?.Model = card;
        else if (model.Winner is { } plate)
            winner?.Model = plate;
    }

    /// <summary>
    /// Passing null turns the directors off, since none that is present equals it.
    /// </summary>
    void ShowOnly(TimelinePlayer? chosen)
    {
        foreach (var director in (TimelinePlayer?[])[winDirector, loseDirector, tieDirector, retreatDirector])
            director?.SetActive(director == chosen);
    }

    void SetAllInactive()
    {
        root?.SetActive(false);
        ShowOnly(null);
        backgroundTween?.Snap(forward: false);
    }
}
