/*
 * Pairs each tab with an event id by position, so both lists must be in the same order. Laying out
 * a tab names its tutorial anchor after its event. Once the tabs are processed, the selected one's
 * event id is reported as a tutorial condition, and disabling the view reports an empty id.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>The tabs of the tasks screen, with the id of each one's event.</summary>
public sealed class DailyTasksButtonContainerModel : BaseContainerModel<ButtonModel>
{
    public DailyTasksButtonContainerModel(IEnumerable<ButtonModel> tabs, IEnumerable<string> ids) =>
        (Models, Ids) = ([.. tabs], [.. ids]);

    public List<string> Ids { get; }
}

/// <summary>Shows the tabs of the tasks screen, and tells the tutorial which is open.</summary>
public sealed class DailyTasksButtonContainerViewModel
    : BaseContainerViewModel<ButtonViewModel, DailyTasksButtonContainerModel, ButtonModel>
{
    public string ftueButtonFormat = "task_tab_{0}";

    [Inject]
    IFtueService ftueService = null!;

    protected override void OnAfterChildLayout(ButtonViewModel child, ButtonModel childModel, int index)
    {
        // A tab beyond the end of the ids keeps the anchor id it has; an id of "daily_tasks" gives
        // "task_tab_daily_tasks" with the default format.
        if (Model?.Ids.ElementAtOrDefault(index) is { } id)
            child
                .GetComponent<FtuePopupAnchor>()
                ?.Id = string.Format(CultureInfo.InvariantCulture, ftueButtonFormat, id);
    }

    /// <summary>
    /// With no tab selected the index is -1, for which ElementAtOrDefault gives null, and ReportTab
    /// turns that into an empty id.
    /// </summary>
    protected override void OnAfterProcessChildren() =>
        ReportTab(Model?.Ids.ElementAtOrDefault(Model.Models?.FindIndex(tab => tab.Selected) ?? -1));

    protected override void OnDisabled() => ReportTab(null);

    void ReportTab(string? eventId) =>
        ftueService.ReportCondition(Consts.FtuePassConditionTypes.TaskTab, "challenge_event_id", eventId ?? "");
}
