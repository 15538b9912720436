using QuillmoorGames.Velk.LocalServer.Protocol;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class JsonTests
{
    /// <summary>Long texts are written in pieces, and one of these has a character on either side of every cut.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\"")]
    public void ReadsBackALongText(string start)
    {
        var text = start + string.Concat(Enumerable.Repeat("🏮", 2000));

        Assert.Equal(text, Json.Read<string>(Json.Write(text)));
    }
}
