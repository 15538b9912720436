namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A player's profile, open for one transaction.</summary>
public sealed class Player(Backend backend, string id, Profile profile, DateTimeOffset now)
{
    public Backend Backend { get; } = backend;
    public string Id { get; } = id;
    public Profile Profile { get; } = profile;
    public DateTimeOffset Now { get; } = now;

    /// <summary>The "additional_data" of the envelope that reports this transaction.</summary>
    public object? AdditionalData { get; set; }

    internal HashSet<string> ResentUpdates { get; } = [];

    /// <summary>Puts these updates in the envelope even if they have not changed.</summary>
    public void Resend(params ReadOnlySpan<string> eventTypes) => ResentUpdates.UnionWith([.. eventTypes]);

    public void Notify(NotificationCode code, string subject, object content) =>
        Backend.Notifications.Send(Id, code, subject, content);
}
