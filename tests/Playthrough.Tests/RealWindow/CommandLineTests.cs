/*
 * Starts the real program as a separate process and judges it by its exit code and output, for
 * command lines that end without a window and for a data folder that another server holds.
 */
namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

public class CommandLineTests
{
    [Theory]
    [InlineData("--help", 0, "--data-dir DIR")]
    [InlineData("--colour", 2, "unknown option '--colour'")]
    [InlineData("--size 12", 2, "--size takes a width and a height")]
    [InlineData("--scene Attic", 2, "the scenes are TraitTest, CardViewer")]
    [InlineData("--port", 2, "--port needs a value")]
    [InlineData("--cluster nowhere", 2, "nowhere")]
    public void TheCommandLineAnswersWithoutAWindow(string arguments, int exitCode, string text)
    {
        using var program = new VelkProcess(arguments.Split(' '));
        Assert.Equal(exitCode, program.WaitForExit());
        Assert.Contains(text, program.Output);
    }

    [Fact]
    public void AFolderInUseIsRefusedUntilItsOwnerIsGone()
    {
        using var server = new ServerProcess();
        // The second server gets a free port, so a clash of ports cannot be the reason for its
        // refusal.
        string[] another = ["--serve", "--data-dir", server.DataFolder, "--port", $"{ServerProcess.FreePort()}"];
        using (var program = new VelkProcess(another))
        {
            Assert.Equal(1, program.WaitForExit());
            Assert.Contains("give it a folder of its own with --data-dir", program.Output);
        }

        // Killing leaves the owner no chance to tidy up, so the restart shows that the hold on the
        // folder ends with its process.
        server.KillAndRestart();
    }
}
