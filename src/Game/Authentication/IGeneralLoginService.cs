using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Authentication;

/// <summary>Decides how the player's account is authenticated, and which sign-in methods are linked to it.</summary>
public interface IGeneralLoginService
{
    /// <summary>The platform sign-in button; null while there is none.</summary>
    IObservable<PlatformLoginButtonModel?> PlatformLoginButtonModel { get; }

    /// <summary>Logs in by the native login where there is one, otherwise by the device id.</summary>
    Task LoginWithDevice(bool create);

    Task UnlinkDevice();

    /// <summary>Logs in by the platform's sign-in, then links this device to the account.</summary>
    Task LoginWithPlatform(bool silent, bool create);

    Task PlatformLogOut();

    /// <summary>Replaces the platform's sign-in with this device as the account's credential.</summary>
    Task UnlinkPlatform();

    /// <summary>Replaces this device with the platform's sign-in as the account's credential.</summary>
    Task LinkPlatform(bool silent);
}
