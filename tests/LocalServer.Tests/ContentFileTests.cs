/*
 * Checks that ContentFile.Parse refuses ability JSON with a misspelt member, and that the error
 * names both the file and the member.
 */
using QuillmoorGames.Velk.LocalServer.Content;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class ContentFileTests
{
    [Theory]
    [InlineData("""{ "text": "Gains 3.", "trigger": "on_reveal", "effect": "influence", "amuont": 3 }""", "amuont")]
    [InlineData("""{ "text": "Gains 3.", "trigger": "on_reveal", "efect": "influence" }""", "efect")]
    public void AMisspeltMemberIsNamedWithItsFile(string ability, string misspelt)
    {
        // Assert.Throws takes this exact type only, not one derived from it.
        var error = Assert.Throws<InvalidDataException>(() => ContentFile.Parse<Ability>("cards.json", ability));

        Assert.Contains("cards.json", error.Message);
        Assert.Contains(misspelt, error.Message);
    }
}
