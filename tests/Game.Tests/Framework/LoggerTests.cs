/*
 * Checks that one log level filters the game's logger and, once GameLogger has taken over the
 * engine log, messages written to EngineLog as well.
 */
namespace QuillmoorGames.Velk.Game.Tests.Framework;

public sealed class LoggerTests
{
    /// <summary>
    /// The info message appears at Debug but not at Info, and a level of 4 silences even errors.
    /// </summary>
    [Theory]
    [InlineData(LogLevel.Debug, "debug info warning engine error")]
    [InlineData(LogLevel.Info, "warning engine error")]
    [InlineData(LogLevel.Error, "error")]
    [InlineData((LogLevel)4, "")]
    public void TheLevelGatesTheGameAndTheEngine(LogLevel level, string printed)
    {
        using var engine = new TestEngine();
        using var gate = GameLogger.TakeOverEngineLog();
        engine.ExpectError("error");
        GameLogger.LogLevel = level;

        GameLogger.Debug("debug");
        GameLogger.InfoFormat("in{0}", "fo");
        GameLogger.Warning("warning");
        EngineLog.Warning("engine");
        GameLogger.Error("error");

        Assert.Equal(printed, string.Join(' ', engine.Log.Select(entry => entry.Message)));
    }
}
