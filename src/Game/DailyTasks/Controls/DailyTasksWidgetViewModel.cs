using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Challenges;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>A finished task that waits to be claimed.</summary>
public sealed record DailyTasksWidgetModel(string? Description, Action? OnGoPressed);

/// <summary>Mentions a finished task on the hub, and then fades away.</summary>
public sealed class DailyTasksWidgetViewModel : ViewModel<DailyTasksWidgetModel>
{
    public ServerLocaliseText? description;
    public Button? goButton;
    public TweenCanvasAlpha? fade;

    protected override void OnStart() => goButton?.Clicked.Subscribe(_ => Model?.OnGoPressed?.Invoke()).AddTo(this);

    protected override void OnModelChanged(DailyTasksWidgetModel model)
    {
        description?.SetKey(model.Description);
        fade?.SetActive(true);
        fade?.Snap(true);
        fade?.AnimateOutAndDisableSceneObject();
    }
}

/// <summary>The finished tasks that the hub mentions.</summary>
public sealed class DailyTasksWidgetContainerModel : BaseContainerModel<DailyTasksWidgetModel>
{
    public DailyTasksWidgetContainerModel(IEnumerable<Challenge> challenges, Action<string>? onGoPressed) =>
        Models = [
            .. challenges.Select(challenge => new DailyTasksWidgetModel(
                challenge.Description,
                () => onGoPressed?.Invoke(challenge.Id)
            )),
        ];
}

/// <summary>Shows the hub's task lines.</summary>
public sealed class DailyTasksWidgetContainerViewModel
    : BaseContainerViewModel<DailyTasksWidgetViewModel, DailyTasksWidgetContainerModel, DailyTasksWidgetModel>;
