using System.Text;

namespace QuillmoorGames.Velk.Game.Files;

/// <summary>Turns records into JSON bytes and back.</summary>
public interface IJSONService
{
    /// <summary>Null for an empty input or a JSON null.</summary>
    object? Deserialise(Type type, byte[] json);

    byte[] Serialise(object? source);
}

/// <summary>Typed and textual forms of <see cref="IJSONService"/>.</summary>
public static class JSONServiceExtensions
{
    public static string SerialiseString(this IJSONService service, object? source) =>
        Encoding.UTF8.GetString(service.Serialise(source));

    public static T? Deserialise<T>(this IJSONService service, byte[] json) => (T?)service.Deserialise(typeof(T), json);

    public static T? Deserialise<T>(this IJSONService service, string json) =>
        service.Deserialise<T>(Encoding.UTF8.GetBytes(json));
}
