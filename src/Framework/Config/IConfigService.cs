namespace Games.Quillmoor.Config;

/// <summary>Reads values out of the application's configuration document as it changes.</summary>
public interface IConfigService
{
    /// <summary>The value at a JSON Pointer path, now and after every change; null while it is absent.</summary>
    IObservable<object?> GetConfig(string path, Type type);
}

/// <summary>Typed reads of the configuration.</summary>
public static class ConfigServiceExtensions
{
    /// <summary>The value at a JSON Pointer path; a newly made default stands in while it is absent.</summary>
    public static IObservable<T> GetConfig<T>(this IConfigService service, string path)
        where T : new() => service.GetConfig(path, typeof(T)).Select(value => value is null ? new T() : (T)value);
}
