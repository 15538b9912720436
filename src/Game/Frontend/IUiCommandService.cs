using Nakama;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>The screens that let waiting rewards be shown while they have focus.</summary>
[Flags]
public enum UiCommandProcessReason
{
    None = 0,
    FrontendScreen = 1,
    ShopScreen = 2,
    SeasonPassScreen = 4,
    CollectionRewardScreen = 8,
    RankedRewardsScreen = 16,
    ChroniclesScreen = 32,
    NewsScreen = 64,
}

/// <summary>
/// Keeps the server's reward notifications until a screen has shown them. A consumer takes the first command of a
/// queue, shows it and completes it; the immediate queue does not wait for <see cref="ShouldProcessCommands"/>.
/// </summary>
public interface IUiCommandService
{
    IObservable<bool> ShouldProcessCommands { get; }
    IReadOnlyList<IApiNotification> UICommandQueue { get; }
    IReadOnlyList<IApiNotification> ImmediateUiCommandQueue { get; }

    /// <summary>Fires once after a burst of changes.</summary>
    IObservable<Unit> OnQueueUpdated { get; }
    IObservable<Unit> OnImmediateQueueUpdated { get; }

    /// <summary>Deletes the command, and any others with the subject: here at once, and on the server as soon as it answers.</summary>
    Task CompleteUICommand(string id, string? subjectToDelete = null);
    Task CompleteImmediateUICommand(string id, string? subjectToDelete = null);
    void AllowUICommandsProcess(UiCommandProcessReason reason, bool allow);

    /// <summary>Claims a command for a few seconds; false while any other claim on the queue is held.</summary>
    bool TakeUICommand(string id);
    bool TakeImmediateUICommand(string id);
    void ReturnUICommand(string id);

    /// <summary>Sends the command of a coming transaction to the immediate queue.</summary>
    void AddUiCommandBypass(string id);
}
