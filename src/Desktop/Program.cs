using QuillmoorGames.Velk.Desktop;
using QuillmoorGames.Velk.Scenes;

try
{
    var options = Options.Parse(args);
    if (options.ShowHelp)
    {
        Console.WriteLine(Options.Help);
        return 0;
    }

    using var platform = new SdlPlatform(DataFolder.Prepare(options.DataDirectory), options.Size);
    new GameLoop(platform, SceneCatalogue.All).Run();
    return 0;
}
catch (StartupException error)
{
    Console.Error.WriteLine($"velk: {error.Message}");
    return error.ExitCode;
}
