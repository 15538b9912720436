/*
 * Turns command-line arguments into an immutable record that the rest of the start reads. Parse
 * looks each argument up in the Known table and lets the entry's Apply return a changed copy, with
 * the Read methods checking values on the way. The same table produces the help text. Bad input
 * ends in a StartupException made by BadUsage, whose exit code Program returns.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.LocalServer;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>What the command line asks for.</summary>
sealed record Options
{
    const int SmallestSide = 200;
    const int LargestSide = 8192;

    /// <summary>
    /// An entry here is all that Parse and Help need to know of an option. A null ValueName marks a
    /// switch, which takes no argument after it.
    /// </summary>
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
        new(
            "--port",
            "N",
            $"run or find the local server on port N (default {ServerOptions.DefaultPort})",
            (options, value) => options with { Port = ReadPort(value) }
        ),
        new(
            "--serve",
            null,
            "run only the local server, with no window",
            (options, _) => options with { ServeOnly = true }
        ),
        new(
            "--cluster",
            "NAME",
            "play on a cluster of config.json (it is remembered); 'local' is this machine's own",
            (options, value) => options with { Cluster = value }
        ),
        new(
            "--skip-tutorial",
            null,
            "start a new player in the hub, without the tutorial",
            (options, _) => options with { SkipTutorial = true }
        ),
        new("--debug", null, "turn the developer features on", (options, _) => options with { Debug = true }),
        new(
            "--scene",
            "NAME",
            $"open a developer's scene instead of the game: {ToolNames}",
            (options, value) => options with { Scene = ReadScene(value) }
        ),
        new("--help", null, "show this help", (options, _) => options with { ShowHelp = true }),
    ];

    /// <summary>
    /// DoNotVerify returns the path even if the folder does not exist yet. Otherwise the result
    /// would be empty, and the data would land in a Velk folder relative to the working directory.
    /// </summary>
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

    public int Port { get; init; } = ServerOptions.DefaultPort;
    public bool ServeOnly { get; init; }

    /// <summary>None plays on the local server.</summary>
    public string? Cluster { get; init; }
    /// <summary>
    /// When false, Program only checks the configuration and starts no server.
    /// </summary>
    public bool NeedsServer => Cluster is null or LaunchOptions.LocalCluster;

    public bool SkipTutorial { get; init; }
    public bool Debug { get; init; }

    /// <summary>None starts the game.</summary>
    public string? Scene { get; init; }

    public bool ShowHelp { get; init; }

    public LaunchOptions Launch =>
        new()
        {
            Debug = Debug,
            SkipTutorial = SkipTutorial,
            Scene = Scene,
            Cluster = Cluster,
            LocalPort = Port,
        };

    /// <summary>
    /// Usage is padded to 18 characters, so --size WxH, which has 10, gets 8 spaces. A longer usage
    /// would push its description out of the column.
    /// </summary>
    public static string Help =>
        string.Join(
            '\n',
            ["Usage: velk [options]", "", .. Known.Select(option => $"  {option.Usage, -18}{option.Description}")]
        );

    static string ToolNames => string.Join(", ", SceneNames.Tools);

    /// <summary>
    /// Options apply from left to right, so the last of a repeated option wins.
    /// </summary>
    public static Options Parse(IEnumerable<string> arguments)
    {
        var options = new Options();
        var remaining = new Queue<string>(arguments);
        while (remaining.TryDequeue(out var name))
        {
            var option = Array.Find(Known, known => known.Name == name) ?? throw BadUsage($"unknown option '{name}'");
            var value = "";
            // A value that is empty or starts with two dashes counts as missing, so --data-dir
            // --debug is refused instead of naming a folder --debug.
            if (option.ValueName is not null && (!remaining.TryDequeue(out value) || value is "" or ['-', '-', ..]))
                throw BadUsage($"{name} needs a value, as in {option.Usage}");
            options = option.Apply(options, value);
        }
        // Checked after the loop, so the order of the two does not matter. Even --cluster local is
        // refused beside --serve.
        return options is { ServeOnly: true, Cluster: not null }
            ? throw BadUsage("--serve and --cluster cannot be used together")
            : options;
    }

    /// <summary>
    /// 540x960 splits into exactly two parts, each within the limits. A third part, as in
    /// 540x960x2, fails the pattern.
    /// </summary>
    static Vector2Int ReadSize(string text) =>
        text.Split('x', 'X') is [var first, var second]
        && ReadNumber(first, SmallestSide, LargestSide) is { } width
        && ReadNumber(second, SmallestSide, LargestSide) is { } height
            ? new Vector2Int(width, height)
            : throw BadUsage(
                $"--size takes a width and a height from {SmallestSide} to {LargestSide}, such as 540x960, not '{text}'"
            );

    /// <summary>
    /// Case is ignored, but the spelling from SceneNames.Tools is returned, so later code can
    /// compare exactly.
    /// </summary>
    static string ReadScene(string text) =>
        SceneNames.Tools.FirstOrDefault(name => name.Equals(text, StringComparison.OrdinalIgnoreCase))
        ?? throw BadUsage($"there is no scene '{text}'; the scenes are {ToolNames}");

    static int ReadPort(string text) =>
        ReadNumber(text, 1, ushort.MaxValue)
        ?? throw BadUsage($"--port takes a number from 1 to {ushort.MaxValue}, not '{text}'");

    /// <summary>
    /// NumberStyles.None admits digits only, so signs and spaces fail, as does a number too large
    /// for an int. Null leaves the wording of the error to the caller.
    /// </summary>
    static int? ReadNumber(string text, int least, int most) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        && number >= least
        && number <= most
            ? number
            : null;

    static StartupException BadUsage(string problem) => new($"{problem} (see --help)", StartupException.BadUsage);

    sealed record Option(string Name, string? ValueName, string Description, Func<Options, string, Options> Apply)
    {
        /// <summary>
        /// Trimming removes the space that a switch without a value would leave.
        /// </summary>
        public string Usage => $"{Name} {ValueName}".TrimEnd();
    }
}
