/*
 * Checks the server's JSON by round trip and by exact output: Json.Read must undo Json.Write on
 * long text, and Json.WriteAnswer must drop empty members.
 */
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
        // Each lantern is two UTF-16 units, so a quote in front shifts every pair by one: a cut
        // that falls between two lanterns in one case falls inside a lantern in the other.
        var text = start + string.Concat(Enumerable.Repeat("🏮", 2000));

        Assert.Equal(text, Json.Read<string>(Json.Write(text)));
    }

    [Fact]
    public void AnAnswerLeavesOutWhateverIsZeroFalseOrEmptyButNotWithinATextOrAMap()
    {
        var answer = new
        {
            Code = 0,
            Score = 0L,
            Rank = 7L,
            Persistent = false,
            Name = "",
            Data = Array.Empty<byte>(),
            Objects = Enumerable.Range(0, 0),
            Cursor = "0",
            Payload = """{"won":0}""",
            Properties = new Dictionary<string, string> { ["lobby"] = "" },
            Match = new { Size = 0 },
        };

        // Rank is a long and comes out as the text "7", while Match stays as {} although its only
        // member was left out.
        Assert.Equal(
            """{"rank":"7","cursor":"0","payload":"{\"won\":0}","properties":{"lobby":""},"match":{}}""",
            Json.WriteAnswer(answer)
        );
    }
}
