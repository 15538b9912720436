using System.Security.Cryptography;

namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>A file of the asset host.</summary>
public sealed class Asset(string name, string version, int size, bool isRequired, Func<Task<byte[]>> content)
{
    /// <summary>Of a picture, until it is painted. A client checks any other size against what arrives.</summary>
    const int UnknownSize = 0;

    /// <summary>Pictures are painted by this assembly alone, so they change only when it does.</summary>
    static readonly string PainterVersion = typeof(Asset).Module.ModuleVersionId.ToString("N")[..12];

    /// <summary>Worth the memory only in a process that serves many clients, since each keeps the pictures it has fetched.</summary>
    public static bool KeepsPictures { get; set; } = true;

    /// <summary>Has a picture painted. Test processes find it here by its name if another has painted it already.</summary>
    public static Func<string, Func<byte[]>, byte[]> Painter { get; set; } = (_, paint) => paint();

    Task<byte[]>? prepared;

    public string Name { get; } = name;

    public string EntityTag { get; } = $"\"{version}\"";

    public int Size { get; } = size;

    /// <summary>Whether the client must have the file before it starts.</summary>
    public bool IsRequired { get; } = isRequired;

    public Task<byte[]> Bytes => Interlocked.Exchange(ref prepared, null) ?? content();

    /// <summary>Begins to paint a picture that is about to be asked for.</summary>
    public void Prepare() => prepared = content();

    public static Asset Required(string name, byte[] bytes) =>
        new(
            name,
            Convert.ToHexStringLower(SHA256.HashData(bytes), 0, 6),
            bytes.Length,
            isRequired: true,
            () => Task.FromResult(bytes)
        );

    /// <summary>One picture under each of the names, painted when it is first asked for and kept if <see cref="KeepsPictures"/>.</summary>
    public static IEnumerable<Asset> Painted(Func<byte[]> paint, params IEnumerable<string> names)
    {
        var kept = new Lazy<Task<byte[]>>(Paint);
        return names.Select(name => new Asset(name, PainterVersion, UnknownSize, isRequired: false, Content));

        Task<byte[]> Content() => KeepsPictures ? kept.Value : Paint();
        Task<byte[]> Paint() => Task.Run(() => Painter(names.First(), paint));
    }
}
