namespace Games.Quillmoor.Engine.Tests.Core;

public class OwnFilesTests
{
    /// <summary>Only Windows lets a reader keep a file from that.</summary>
    [Fact]
    public async Task AFileIsReplacedOrDeletedOnceWhoeverReadsItHasDone()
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
            replacing = OwnFiles.Move(draft, save, overwrite: true);
            OwnFiles.Discard(scrap);
            Thread.Sleep(100);
        }
        await replacing;

        Assert.Equal("new", File.ReadAllText(save));
        Assert.True(SpinWait.SpinUntil(() => !File.Exists(scrap), TimeSpan.FromSeconds(5)));
    }
}
