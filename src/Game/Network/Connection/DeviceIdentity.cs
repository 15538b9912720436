/*
 * Supplies the id used for signing in with the device, and builds the dictionaries that describe
 * the device, the app and the player's settings. GetDeviceId either reads the id kept in the local
 * game data or makes a new GUID, depending on UsePersistentAccount and on whether the caller
 * allows creation. The dictionaries nest: GenerateSessionVars serialises GenerateLoginVars into
 * one of its entries, and that in turn starts from GenerateDeviceParameters. Building the session
 * variables can therefore create and store a device id.
 */
using System.Globalization;
using Games.Quillmoor.Config;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The id that this device signs in with, and what a sign-in tells the servers about the device.</summary>
sealed class DeviceIdentity
{
    [Inject]
    IConfigService configService = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    /// <summary>
    /// May stay null where no such service is registered; it is then passed on to GetPlatform as
    /// null.
    /// </summary>
    [Inject(Optional = true)]
    INativeLoginService? nativeLoginService = null;

    /// <summary>When off, every sign-in by device is a new player.</summary>
    public bool UsePersistentAccount { get; set; } = true;

    /// <summary>
    /// With persistence off, create is ignored and nothing is stored, so two calls give two
    /// different ids. Otherwise the stored id wins, and create matters only while there is none:
    /// true stores a fresh GUID and returns it, while false throws before the assignment, leaving
    /// the stored id null.
    /// </summary>
    public string GetDeviceId(bool create)
    {
        if (!UsePersistentAccount)
            return Guid.NewGuid().ToString();

        // A desktop has no identifier of its own to offer.
        return localGameDataService.DeviceId ??= create
            ? Guid.NewGuid().ToString()
            : throw new NoLoginDetailsException();
    }

    /// <summary>The facts that the live-operations service chooses its audiences by.</summary>
    public Dictionary<string, string> GenerateAudienceProperties() =>
        new()
        {
            ["version"] = Device.AppVersion,
            ["platform"] = SystemInfoUtils.GetPlatform(nativeLoginService),
            ["language"] = GetLangTag(),
        };

    public Dictionary<string, string> GenerateSessionVars()
    {
        GameLogger.Info("Generating Session Variables...");
        // The values can only be strings, which is why the login variables are packed as JSON text
        // and the offset is written with the invariant culture: 5.5 stays "5.5" where the device's
        // own culture would write "5,5".
        var variables = new Dictionary<string, string>
        {
            ["app_version"] = Device.AppVersion,
            ["login_event"] = JsonConvert.SerializeObject(GenerateLoginVars()),
            ["timezone"] = GetTimezone().ToString(CultureInfo.InvariantCulture),
        };
        // An undefined setting and a false one have the same effect: the key is left out rather
        // than sent as "false".
        if (configService.GetConfig<bool?>("/skipTutorial").Current() == true)
            variables["skip_tutorial"] = "true";
        return variables;
    }

    public Dictionary<string, object?> GenerateDeviceParameters() =>
        new()
        {
            ["device_manufacturer"] = SystemInfoUtils.GetDeviceManufacturer(),
            ["device_model"] = Device.Model,
            ["device_type"] = SystemInfoUtils.GetDeviceType(),
            ["device_architecture"] = Device.ProcessorType,
            ["device_memory"] = Device.MemoryMegabytes,
            ["device_cpu_cores"] = Device.ProcessorCount,
            ["display_resolution"] = $"({Screen.Width},{Screen.Height})",
            ["platform"] = SystemInfoUtils.GetPlatform(nativeLoginService),
            ["graphics_device_name"] = "",
            ["graphics_device_vendor"] = "",
            ["graphics_device_vendor_id"] = 0,
            ["processor_frequency"] = 0,
        };

    Dictionary<string, object?> GenerateLoginVars()
    {
        GameLogger.Info("Generating Login Variables...");
        // Copies the device parameters into a new dictionary and sets the rest by indexer, so a
        // key present in both would be overwritten instead of throwing.
        return new(GenerateDeviceParameters())
        {
            ["device_language"] = GetLangTag(),
            ["os_name"] = SystemInfoUtils.GetOperatingSystemType(),
            ["os_version"] = Device.OperatingSystem,
            ["client_ip_address"] = "",
            ["push_notifications_status"] = false,
            ["app_version"] = Device.AppVersion,
            ["google_aid"] = "",
            ["idfa"] = "",
            ["idfv"] = "",
            ["install_source"] = "",
            ["instance_id"] = GetDeviceId(create: true),
            ["user_ad_tracking_disabled"] = false,
        };
    }

    /// <summary>
    /// The offset in force now, daylight saving included, in hours that may be fractional or
    /// negative: +05:30 gives 5.5 and -03:30 gives -3.5.
    /// </summary>
    static double GetTimezone() => TimeZoneInfo.Local.GetUtcOffset(Time.UtcNow).TotalHours;

    static string GetLangTag() =>
        LanguageHelper.Get2LetterIsoCodeFromSystemLanguage(Device.Language).ToLowerInvariant();
}
