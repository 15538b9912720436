/*
 * Turns a leaderboard record into a count of levels and shows it on a button. A transition queues
 * the number and waits for it, while a model set directly assigns it at once.
 */
using System.Globalization;
using Nakama;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>How many levels of a chronicle the player has passed.</summary>
public sealed class ChronicleLevelButtonModel(IApiLeaderboardRecord? record = null)
{
    /// <summary>
    /// No record counts as 0 and a score of "12" as 12. A score that is no integer gives null, and
    /// both display paths then leave the number as it was.
    /// </summary>
    public NumberChangeModel? NumberChangeModel { get; init; } =
        record is null ? new(0)
        : int.TryParse(record.Score, CultureInfo.InvariantCulture, out var levels) ? new(levels)
        : null;
    public Action? OnPressed { get; set; }
}

/// <summary>A button that counts the levels passed.</summary>
public sealed class ChronicleLevelButtonViewModel
    : ViewModel<ChronicleLevelButtonModel>,
        IAnimatedViewModel<ChronicleLevelButtonModel?>
{
    public NumberChangeViewModel? levelNumberChange;
    public Button? button;

    public async Task TransitionToModel(ChronicleLevelButtonModel? newModel)
    {
        if (levelNumberChange.Exists() && newModel?.NumberChangeModel is { } number)
            await levelNumberChange.QueueModel(number);
        StoreModel(newModel);
    }

    protected override void OnStart() => Forward(button, model => model.OnPressed);

    protected override void OnModelChanged(ChronicleLevelButtonModel model)
    {
        if (model.NumberChangeModel is { } number)
            levelNumberChange?.Model = number;
    }
}
