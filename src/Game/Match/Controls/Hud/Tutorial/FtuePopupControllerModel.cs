/*
 * Carries what the tutorial popups and prompts need from one game state. The constructor takes the
 * stages and card state, while the drag and tap targets are filled in later through their setters.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The tutorial stages of one state, and where their prompts point.</summary>
public sealed class FtuePopupControllerModel : IDisposable
{
    public FtuePopupControllerModel() { }

    public FtuePopupControllerModel(GameModel game, string? ftueMatchId)
    {
        FtueStages = [.. game.State.FtueStage.Select(stage => stage.Clone())];
        // True only for a state without stages; a model from the empty constructor keeps false,
        // although its list is empty too.
        ResetPopups = FtueStages.Count == 0;
        IsInteractingWithCard = game.InputState?.CardToDrag is not null;
        // Property initialisers run before this body, so the fallback on the right is the stream
        // that yields a single false.
        FullscreenCardOpen = game.StateObservables?.ShowingFullscreenCard ?? FullscreenCardOpen;
        FtueMatchId = ftueMatchId;
    }

    public IReadOnlyList<FtueStage> FtueStages { get; init; } = [];
    public bool ResetPopups { get; init; }
    public CharacterRef? DraggingCharacter { get; set; }
    public string? DraggingSlotId { get; set; }
    public Transform? TappingTransform { get; set; }
    public CharacterRef? TappingCharacter { get; set; }
    public bool IsInteractingWithCard { get; init; }
    public float PromptDelay { get; set; }

    /// <summary>Where the drag prompt ends when the card may go to several slots.</summary>
    public Vector3? DraggingTransform { get; set; }
    public IObservable<bool> FullscreenCardOpen { get; init; } = Observable.Return(false);
    public Action? OnPopupClosed { get; set; }
    public string? FtueMatchId { get; init; }

    public void Dispose() => OnPopupClosed = null;
}
