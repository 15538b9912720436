namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Chooses among the encodings in which a picture is published, which differ only by their suffix.</summary>
public sealed class ImageVariants(bool supportsEtc2)
{
    // Best first.
    static readonly string[] AllSuffixes = ["-pvr.ktx", "-etc.ktx", ".png"];

    readonly string[] supportedSuffixes = supportsEtc2 ? ["-etc.ktx", ".png"] : [".png"];

    /// <summary>The renderer samples no block-compressed format.</summary>
    public static ImageVariants ForThisDevice { get; } = new(supportsEtc2: false);

    /// <summary>The name without its image suffix, if it has one.</summary>
    public static string BaseName(string filename) =>
        SuffixOf(filename) is { } suffix ? filename[..^suffix.Length] : filename;

    /// <summary>The files that could serve for this one on the device, best first.</summary>
    public IEnumerable<string> Candidates(string filename) =>
        SuffixOf(filename) is null ? [filename] : supportedSuffixes.Select(suffix => BaseName(filename) + suffix);

    /// <summary>Everything that is not a picture, and then the best variant of each picture.</summary>
    public Dictionary<string, AssetEntry> Select(IReadOnlyDictionary<string, AssetEntry> files) =>
        files
            .Keys.OrderBy(name => SuffixOf(name) is not null)
            .Select(name => Candidates(name).FirstOrDefault(files.ContainsKey))
            .OfType<string>()
            .Distinct()
            .ToDictionary(name => name, name => files[name]);

    static string? SuffixOf(string filename) =>
        Array.Find(AllSuffixes, suffix => filename.EndsWith(suffix, StringComparison.Ordinal));
}
