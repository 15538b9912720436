using Games.Quillmoor.Mappings;

namespace Games.Quillmoor.Notifications;

/// <summary>The texts, channel and icons of an application's notifications.</summary>
public sealed class NotificationsServiceSettings
{
    public LocalNotificationTypeToLocalizedStringMapping? TitleMapping { get; init; }
    public LocalNotificationTypeToLocalizedStringMapping? DescriptionMapping { get; init; }
    public string? ThreadId { get; init; }
    public bool UseAPNToken { get; init; }
    public string? ChannelId { get; init; }
    public string? ChannelName { get; init; }
    public string? ChannelDescription { get; init; }
    public string SmallIconName { get; init; } = "icon_0";
    public string LargeIconName { get; init; } = "icon_1";
}

/// <summary>A text for each notification type, by the type's member name.</summary>
public sealed class LocalNotificationTypeToLocalizedStringMapping : BaseMapping<string, LocalisedString>
{
    protected override LocalNotificationTypeToLocalizedStringDataPair MakeRow(string id, LocalisedString value) =>
        new(id, value);
}

/// <summary>The text of one notification type.</summary>
public sealed record LocalNotificationTypeToLocalizedStringDataPair(string Id, LocalisedString Data)
    : BaseIdDataPair<string, LocalisedString>(Id, Data);
