using System.Globalization;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>What the command line asks for.</summary>
sealed record Options
{
    const int SmallestSide = 200;
    const int LargestSide = 8192;

    static readonly Option[] Known =
    [
        new(
            "--data-dir",
            "DIR",
            "keep the player's data in DIR",
            (options, value) => options with { DataDirectory = value }
        ),
        new(
            "--size",
            "WxH",
            "open the window at this size, such as 540x960",
            (options, value) => options with { Size = ReadSize(value) }
        ),
        new("--help", null, "show this help", (options, _) => options with { ShowHelp = true }),
    ];

    public string DataDirectory { get; init; } =
        Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            "Velk"
        );

    /// <summary>None lets the window fit itself to the display.</summary>
    public Vector2Int? Size { get; init; }

    public bool ShowHelp { get; init; }

    public static string Help =>
        string.Join(
            '\n',
            ["Usage: velk [options]", "", .. Known.Select(option => $"  {option.Usage, -18}{option.Description}")]
        );

    public static Options Parse(IEnumerable<string> arguments)
    {
        var options = new Options();
        var remaining = new Queue<string>(arguments);
        while (remaining.TryDequeue(out var name))
        {
            var option = Array.Find(Known, known => known.Name == name) ?? throw BadUsage($"unknown option '{name}'");
            var value = "";
            if (option.ValueName is not null && (!remaining.TryDequeue(out value) || value is "" or ['-', '-', ..]))
                throw BadUsage($"{name} needs a value, as in {option.Usage}");
            options = option.Apply(options, value);
        }
        return options;
    }

    static Vector2Int ReadSize(string text) =>
        text.Split('x', 'X') is [var first, var second]
        && ReadNumber(first, SmallestSide, LargestSide) is { } width
        && ReadNumber(second, SmallestSide, LargestSide) is { } height
            ? new Vector2Int(width, height)
            : throw BadUsage(
                $"--size takes a width and a height from {SmallestSide} to {LargestSide}, such as 540x960, not '{text}'"
            );

    static int? ReadNumber(string text, int least, int most) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        && number >= least
        && number <= most
            ? number
            : null;

    static StartupException BadUsage(string problem) => new($"{problem} (see --help)", StartupException.BadUsage);

    sealed record Option(string Name, string? ValueName, string Description, Func<Options, string, Options> Apply)
    {
        public string Usage => $"{Name} {ValueName}".TrimEnd();
    }
}
