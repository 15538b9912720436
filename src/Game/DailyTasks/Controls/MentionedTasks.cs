namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>The finished tasks that the hub has mentioned on this device. From then on, only the badge of the tasks counts them.</summary>
public sealed class MentionedTasks(IChallengeEventService challenges)
{
    const string Key = "mentioned_tasks";
    const char Separator = ' ';

    readonly HashSet<string> ids = [.. Preferences.GetString(Key).Split(Separator)];

    static Preferences Preferences => Application.Current.Preferences;

    public bool Contains(string id) => ids.Contains(id);

    public void Add(string id)
    {
        // A task that its list has dropped never comes back.
        ids.RemoveWhere(known => challenges.GetChallenge(known) is null);
        ids.Add(id);
        Preferences.SetString(Key, string.Join(Separator, ids));
    }
}
