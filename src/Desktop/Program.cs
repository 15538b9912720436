using QuillmoorGames.Velk.Desktop;
using QuillmoorGames.Velk.Scenes;

try
{
    var options = Options.Parse(args);
    if (options.ShowHelp)
        Console.WriteLine(Options.Help);
    else if (options.ServeOnly)
        ServerHost.Serve(DataFolder.Prepare(options.DataDirectory), options);
    else
        Play(options);
    return 0;
}
catch (StartupException error)
{
    Console.Error.WriteLine($"velk: {error.Message}");
    return error.ExitCode;
}

static void Play(Options options)
{
    ConfigCheck.Require(options.Cluster);

    var dataFolder = DataFolder.Prepare(options.DataDirectory);
    using var server = options.Cluster is null ? ServerHost.Start(dataFolder, options) : null;
    using var platform = new SdlPlatform(dataFolder, options.Size);
    new GameLoop(platform, SceneCatalogue.With(options.Launch)).Run();
}
