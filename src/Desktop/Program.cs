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

    var scenes = Task.Run(() => SceneCatalogue.With(options.Launch));
    ConfigCheck.Require(options.Cluster);
    using var server = options.Cluster is null ? ServerHost.Start(dataFolder, options) : null;
    using var platform = new SdlPlatform(dataFolder, options.Size);
    server?.OnFailure(SdlPlatform.AskToQuit);
    new GameLoop(platform, scenes.GetAwaiter().GetResult()).Run();
    server?.WaitUntilStarted();
}
