/*
 * Holds what the location's plate needs from one game state. The main constructor compares each
 * modifier's counts with those in the last state to learn whether a trait has just succeeded or
 * failed. Dispose lets go of the button callback.
 */
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The match's location, and whether one of its traits has just acted.</summary>
public sealed class LocationNameplateModel : IDisposable
{
    public LocationNameplateModel() { }

    public LocationNameplateModel(GameModel game, LocationData? location)
    {
        AssetId = location?.Background;
        foreach (var (id, trait) in game.State.Modifiers.Where(modifier => !modifier.Value.ContinuousSuccess))
        {
            var before = game.LastState?.Modifiers.GetValueOrDefault(id);
            // A modifier that the last state lacks counts from 0, so a new one with a count of 1
            // raises the flag, while 2 after 2 does not. One hit is enough, as later modifiers
            // cannot clear it.
            TraitSuccess |= (before?.SuccessCount ?? 0) < trait.SuccessCount;
            TraitFailed |= (before?.FailedCount ?? 0) < trait.FailedCount;
        }

        FtueStagesModel = new(
            game.State.FtueStage,
            stage => stage.Highlights.Exists(highlight => highlight.Type == "location_info")
        );
        CanShowPrompt = game.State.EndState is null;
        // Without observables this keeps the property's initial value, which is set before the
        // constructor body runs.
        FullscreenOpen = game.StateObservables?.ShowingFullscreenCard ?? FullscreenOpen;
    }

    public string? AssetId { get; init; }
    public bool TraitSuccess { get; init; }
    public bool TraitFailed { get; init; }
    public FtueStagesModel FtueStagesModel { get; } = new();
    public bool ShowPrompt { get; set; }
    public bool CanShowPrompt { get; }

    /// <summary>In seconds.</summary>
    public float PromptDelay { get; set; }
    public IObservable<bool> FullscreenOpen { get; init; } = Observable.Return(false);
    public Action? OnInfoButtonPressed { get; set; }

    public void Dispose() => OnInfoButtonPressed = null;
}
