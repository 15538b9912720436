/*
 * Checks that replacing, deleting and saving files succeed even when a reader holds them open for
 * a moment. One test polls for the outcome of OwnFiles after closing its readers; the other
 * restarts the engine while the preferences are still being read.
 */
namespace Games.Quillmoor.Engine.Tests.Core;

/// <summary>Only Windows lets a reader keep others from replacing or deleting a file.</summary>
public class OwnFilesTests
{
    [Fact]
    public void AFileIsReplacedOrDeletedOnceWhoeverReadsItHasDone()
    {
        using var folder = new TempFolder();
        var (draft, save, scrap) = (folder["draft"], folder["save"], folder["scrap"]);
        File.WriteAllText(draft, "new");
        File.WriteAllText(save, "old");
        File.WriteAllText(scrap, "");

        Task replacing;
        using (File.OpenRead(draft))
        using (File.OpenRead(save))
        using (File.OpenRead(scrap))
        {
            // The task is not awaited here, because on Windows it cannot finish until the readers
            // below are closed.
            replacing = OwnFiles.Move(draft, save, overwrite: true);
            OwnFiles.Discard(scrap);
            // Leaves time for first attempts to run into the open files.
            Thread.Sleep(100);
        }

        Assert.True(
            SpinWait.SpinUntil(() => replacing.IsCompletedSuccessfully && !File.Exists(scrap), TimeSpan.FromSeconds(5))
        );
        Assert.Equal("new", File.ReadAllText(save));
    }

    [Fact]
    public void PreferencesAreKeptWhenTheGameEndsWhileTheirFileIsRead()
    {
        using var engine = new TestEngine();
        engine.Application.Preferences.SetInt("wins", 1);
        // The file has to exist before it can be opened for reading.
        engine.Step();
        var reader = File.OpenRead(Path.Combine(engine.Platform.DataPath, "preferences.json"));
        // Closes the reader once, after 100 milliseconds, from another thread, as the main thread
        // may be busy in Restart by then.
        using var end = new Timer(_ => reader.Dispose(), null, dueTime: 100, period: Timeout.Infinite);

        engine.Application.Preferences.SetInt("wins", 2);
        engine.Application.Tick(TestEngine.FrameTime);
        engine.Restart();

        Assert.Equal(2, engine.Application.Preferences.GetInt("wins"));
    }
}
