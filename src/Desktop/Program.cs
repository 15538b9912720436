using System.Runtime;
using QuillmoorGames.Velk.Desktop;
using QuillmoorGames.Velk.LocalServer.Content.Assets;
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
    NativeHeap.ReturnLargeBlocks();
    Asset.KeepsPictures = false;
    var dataFolder = DataFolder.Prepare(options.DataDirectory);

    // The runtime notes the code that a start needs, and prepares it on another core the next time.
    ProfileOptimization.SetProfileRoot(dataFolder);
    ProfileOptimization.StartProfile("start-up.profile");

    ConfigCheck.Require(options.Cluster);
    var starting = Task.Run(() => options.Cluster is null ? ServerHost.Start(dataFolder, options) : null);
    var scenes = Task.Run(() => SceneCatalogue.With(options.Launch));
    using var platform = new SdlPlatform(dataFolder, options.Size);
    using var server = starting.GetAwaiter().GetResult();
    new GameLoop(platform, scenes.GetAwaiter().GetResult()).Run();
}
