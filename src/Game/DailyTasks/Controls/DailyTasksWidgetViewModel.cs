using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>A finished task that waits to be claimed.</summary>
public sealed record DailyTasksWidgetModel(string? Description, string? Location, Action? OnGoPressed);

/// <summary>Mentions a finished task on the hub, and then fades away.</summary>
public sealed class DailyTasksWidgetViewModel : ViewModel<DailyTasksWidgetModel>
{
    public ServerLocaliseText? description;
    public Button? goButton;
    public TweenCanvasAlpha? fade;

    readonly LatestRun mention = new();

    [Inject]
    TaskWording wording = null!;

    protected override void OnStart() => Forward(goButton, model => model.OnGoPressed);

    protected override void OnModelChanged(DailyTasksWidgetModel model)
    {
        wording.Show(description, model.Description, model.Location);
        if (fade is not null)
            FadeAway(fade, mention.Begin()).Forget();
    }

    // A fade that was replaced must not take the line with it.
    static async Task FadeAway(TweenCanvasAlpha line, CancellationToken token)
    {
        line.SetActive(true);
        await line.Play(forward: false);
        if (!token.IsCancellationRequested)
            line.OrNull()?.SetActive(false);
    }
}

/// <summary>The finished tasks that the hub mentions.</summary>
public sealed class DailyTasksWidgetContainerModel : BaseContainerModel<DailyTasksWidgetModel>
{
    public DailyTasksWidgetContainerModel(IEnumerable<Challenge> challenges, Action<string>? onGoPressed) =>
        Models = [
            .. challenges.Select(challenge => new DailyTasksWidgetModel(
                challenge.Description,
                challenge.LocationId,
                () => onGoPressed?.Invoke(challenge.Id)
            )),
        ];
}

/// <summary>Shows the hub's task lines.</summary>
public sealed class DailyTasksWidgetContainerViewModel
    : BaseContainerViewModel<DailyTasksWidgetViewModel, DailyTasksWidgetContainerModel, DailyTasksWidgetModel>;
