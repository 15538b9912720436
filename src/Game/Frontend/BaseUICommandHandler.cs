using System.Diagnostics.CodeAnalysis;
using Nakama;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>A service that acts on some of the server's UI commands.</summary>
public abstract class BaseUICommandHandler
{
    [Inject]
    protected IUiCommandService UiCommandService { get; set; } = null!;

    /// <summary>Claims a command of the normal queue, so that nobody else acts on it.</summary>
    protected bool TakeUICommand([NotNullWhen(true)] IApiNotification? notification) =>
        notification is not null && UiCommandService.TakeUICommand(notification.Id);
}
