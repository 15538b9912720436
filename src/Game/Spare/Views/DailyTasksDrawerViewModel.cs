/*
 * Puts the task screen in a drawer by passing the screen's model on at each layout update.
 */
using QuillmoorGames.Velk.Game.DailyTasks.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The player's tasks, for a drawer.</summary>
public sealed class DailyTasksDrawerModel : DrawerContainerModel
{
    public DailyTasksScreenModel? DailyTasksScreenModel { get; init; }
}

/// <summary>A drawer that holds the task screen.</summary>
public sealed class DailyTasksDrawerViewModel : DrawerContainerViewModel<DailyTasksDrawerModel>
{
    public DailyTasksScreenViewModel? dailyTasks;

    /// <summary>
    /// The copy is a new drawer model around the same screen model. A property added to
    /// DailyTasksDrawerModel must be listed here too.
    /// </summary>
    public override DailyTasksDrawerModel CopyModel(DailyTasksDrawerModel model) =>
        new() { DailyTasksScreenModel = model.DailyTasksScreenModel };

    protected override void UpdateLayout(DailyTasksDrawerModel newModel) =>
        dailyTasks?.Model = newModel.DailyTasksScreenModel;
}
