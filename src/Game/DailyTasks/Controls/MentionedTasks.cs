namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>The finished tasks that the hub has mentioned. From then on, only the badge of the tasks counts them.</summary>
public sealed class MentionedTasks
{
    readonly HashSet<string> ids = [];

    public bool Contains(string id) => ids.Contains(id);

    public void Add(string id) => ids.Add(id);
}
