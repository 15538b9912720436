using QuillmoorGames.Velk.Game.Authentication;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Describes the device to the server. This build runs on desktops only.</summary>
public static class SystemInfoUtils
{
    public static string GetDeviceManufacturer() => "unknown";

    public static string GetDeviceType() => "pc";

    /// <summary>The native login's platform where there is one, otherwise the operating system.</summary>
    public static string GetPlatform(INativeLoginService? nativeLoginService) =>
        nativeLoginService?.PlatformName ?? GetOperatingSystemType();

    public static string GetOperatingSystemType() =>
        OperatingSystem.IsWindows() ? "windows"
        : OperatingSystem.IsMacOS() ? "macos"
        : "linux";
}
