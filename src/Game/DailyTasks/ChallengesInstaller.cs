using QuillmoorGames.Velk.Game.DailyTasks.Controls;

namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>Binds the tasks, whose definitions start loading at once.</summary>
public sealed class ChallengesInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<ChallengeEventService>().Eager();
        bindings.Single<TaskWording>();
    }
}
