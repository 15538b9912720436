/*
 * Hands the two sides' panels their models and shows at most one panel at a time.
 * PlayerInteractionsViewModel passes each side's model to its PlayerInteractionViewModel, which
 * passes the nested models on to the emote lists and the card counts. Presses go the other way,
 * through Forward to the actions in the model, which its Dispose clears.
 */
namespace QuillmoorGames.Velk.Game.Match.Emotes;

/// <summary>What one side's panel offers.</summary>
public sealed class PlayerInteractionModel : IDisposable
{
    public EmotesContainerModel? VisualEmotesContainerModel { get; set; }
    public EmotesContainerModel? EmotesContainerModel { get; set; }
    public PlayerMatchDetailsModel? PlayerMatchDetailsModel { get; set; }
    public bool IsMuted { get; set; }
    public Action? OnMutePressed { get; set; }
    public Action? OnDismissPressed { get; set; }

    /// <summary>
    /// Drops only this model's own two actions; the emote models keep theirs until they are
    /// disposed themselves.
    /// </summary>
    public void Dispose() => OnMutePressed = OnDismissPressed = null;
}

/// <summary>One side's panel: its card counts, and emotes to send or a way to mute them.</summary>
public sealed class PlayerInteractionViewModel : AnimatedViewModel<PlayerInteractionModel>
{
    public EmotesContainerViewModel? visualEmotesContainer;
    public EmotesContainerViewModel? emotesContainer;
    public PlayerMatchDetailsViewModel? playerDetails;
    public LocaliseText? muteText;
    public Button? muteButton;
    public Button? dismissButton;
    public LocalisedString? muteLocString;
    public LocalisedString? unmuteLocString;

    protected override void OnStart()
    {
        Forward(muteButton, model => model.OnMutePressed);
        Forward(dismissButton, model => model.OnDismissPressed);
    }

    protected override void OnModelChanged(PlayerInteractionModel model)
    {
        emotesContainer?.Model = model.EmotesContainerModel;
        visualEmotesContainer?.Model = model.VisualEmotesContainerModel;
        playerDetails?.Model = model.PlayerMatchDetailsModel;
        // The text names what a press would do, not how things stand: a muted side gets
        // unmuteLocString.
        muteText?.Set(model.IsMuted ? unmuteLocString : muteLocString);
    }
}

/// <summary>Both sides' panels, and which of them is open.</summary>
public sealed class PlayerInteractionsModel
{
    public PlayerInteractionModel? PlayerInteractionModel { get; set; }
    public PlayerInteractionModel? OpponentInteractionModel { get; set; }
    public bool ShowInteractionPanel { get; set; }
    public bool IsOpponentPanel { get; set; }
}

/// <summary>Opens the panel of the side whose plate was pressed.</summary>
public sealed class PlayerInteractionsViewModel : ViewModel<PlayerInteractionsModel>
{
    public PlayerInteractionViewModel? playerInteraction;
    public PlayerInteractionViewModel? opponentInteraction;

    protected override void OnModelChanged(PlayerInteractionsModel model)
    {
        playerInteraction?.Model = model.PlayerInteractionModel;
        // Both panels get their models even while hidden; the two flags only choose which is seen.
        // With ShowInteractionPanel true and IsOpponentPanel false this one opens and the other
        // closes; with ShowInteractionPanel false both close.
        playerInteraction?.SetActive(model.ShowInteractionPanel && !model.IsOpponentPanel);
        opponentInteraction?.Model = model.OpponentInteractionModel;
        opponentInteraction?.SetActive(model.ShowInteractionPanel && model.IsOpponentPanel);
    }
}
