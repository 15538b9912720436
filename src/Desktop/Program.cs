using QuillmoorGames.Velk.Desktop;
using QuillmoorGames.Velk.LocalServer.Content.Assets;
using QuillmoorGames.Velk.Scenes;

var hasConsole = ParentConsole.Attach();
try
{
    var options = Options.Parse(args);
    if (options.ShowHelp)
        Console.WriteLine(Options.Help);
    else if (options.ServeOnly)
        ServerHost.Serve(options);
    else
        Play(options);
    return 0;
}
catch (StartupException error)
{
    Console.Error.WriteLine($"velk: {error.Message}");

    // Nobody reads that if the game was started from an icon. Options are mistyped in scripts too, which must end by themselves.
    var isUnread = error.ExitCode == StartupException.BadUsage ? !hasConsole : Console.IsErrorRedirected;
    if (isUnread && !args.Contains("--serve"))
        SdlPlatform.ShowError($"Velk cannot start:\n{error.Message.Replace("; ", ";\n").Replace(". ", ".\n")}");
    return error.ExitCode;
}

static void Play(Options options)
{
    NativeHeap.ReturnLargeBlocks(hasStarted: false);
    Asset.KeepsPictures = false;
    using var folder = DataFolder.Open(options.DataDirectory);
    CodeProfile.KeepIn(folder.FullPath);
    CodeProfile.BeginStage("boot");

    var hosting = BeginHosting(options);
    var scenes = Task.Run(() => SceneCatalogue.With(options.Launch));
    using var platform = new SdlPlatform(folder.FullPath, options.Size);
    using var server = hosting.GetAwaiter().GetResult();
    var serving = server?.Start(onFailure: SdlPlatform.AskToQuit) ?? Task.CompletedTask;
    platform.Window.Show();

    new GameLoop(platform, scenes.GetAwaiter().GetResult()).Run(atSplash: () => ProfileSignIn(serving).Forget());
    server?.WaitUntilStarted();
}

// A mistyped cluster is refused like any other bad option, before there is a window.
static Task<ServerHost?> BeginHosting(Options options)
{
    if (!options.NeedsServer)
    {
        ConfigCheck.Require(options.Cluster);
        return Task.FromResult<ServerHost?>(null);
    }

    return Task.Run<ServerHost?>(() =>
    {
        ConfigCheck.Require(options.Cluster);
        return ServerHost.Reserve(options);
    });
}

// The sign-in begins once the server answers it.
static Task ProfileSignIn(Task serving) =>
    Task.Run(async () =>
    {
        CodeProfile.BeginStage("splash");
        await serving;
        CodeProfile.BeginStage("sign-in");
    });
