/*
 * Checks text layout without a screen: reading tags, breaking and balancing lines, fitting a size,
 * and mapping between points and characters. Tests set properties of a TextLayout and read results
 * such as Characters and LineCount straight back, with no update call between. Read turns
 * characters into a string, and grouping them by Line shows where the lines break.
 */
namespace Games.Quillmoor.Engine.Tests.Text;

public sealed class TextLayoutTests
{
    [Theory]
    [InlineData("<b>bold</b> <color=#FF000080>red</color> <#0F0>green</color>", "bold red green")]
    [InlineData("<style=\"Name In Paragraph\">Ada</style><br><size=80%>small</size>", "Ada\nsmall")]
    [InlineData("5 <sprite name=\"sprite_Coin\"> each", "5  each")]
    [InlineData("a < b, <unknown>c</unknown> <color=nonsense>d <b", "a < b, <unknown>c</unknown> <color=nonsense>d <b")]
    public void KnownTagsAreReadAndAnythingElseIsShown(string text, string shown) =>
        Assert.Equal(shown, RichText.Strip(text));

    /// <summary>
    /// At size 10 and width 42, a space or newline stays on the line it ends, so an empty line
    /// holds just its newline. A nobr span moves down whole, but one wider than a line, such as
    /// three fours, breaks at its space after all, and a word with no break in it is split between
    /// letters.
    /// </summary>
    [Theory]
    [InlineData("one two three", "one two |three")]
    [InlineData("one\n\ntwo", "one\n|\n|two")]
    [InlineData("a lamp-lighter", "a lamp-|lighter")]
    [InlineData("one <nobr>two six</nobr>", "one |two six")]
    [InlineData("one <nobr>three fours</nobr>", "one |three |fours")]
    [InlineData("mmmmmmm", "mmmm|mmm")]
    public void LinesBreakBetweenWordsWhereTheyCan(string text, string lines)
    {
        var layout = new TextLayout
        {
            Text = text,
            Size = 10,
            Rect = new Rect(0, 0, 42, 100),
        };

        Assert.Equal(lines, string.Join('|', layout.Characters.GroupBy(character => character.Line).Select(Read)));
    }

    [Fact]
    public void CentredTextLeavesNoWordAlone()
    {
        var layout = new TextLayout { Text = "Your rivals will see it", Alignment = TextAlignment.Centre };
        // One unit less than the unwrapped width forces two lines. Filling the first would leave
        // only the last word on the second, so the expected break shows the lines being evened
        // out.
        layout.Rect = new Rect(0, 0, layout.Measure().X - 1, 200);

        Assert.Equal(
            ["Your rivals ", "will see it"],
            layout.Characters.GroupBy(character => character.Line).Select(Read)
        );
    }

    [Fact]
    public void ATextFitsTheSizeThatItAskedFor()
    {
        var layout = new TextLayout { Text = "The <b>lamps</b> are lit along the <size=150%>quay</size>" };
        foreach (var width in new[] { float.PositiveInfinity, 300, 140 })
        {
            layout.Rect = new Rect(Vector2.Zero, layout.Measure(width));
            Assert.False(layout.IsOverflowing);
        }
    }

    [Fact]
    public void ATextShrinksToFitAndIsThenCutShort()
    {
        var layout = new TextLayout
        {
            Text = "Harbourmaster",
            Size = 40,
            MinSize = 20,
            Overflow = TextOverflow.Ellipsis,
            Rect = new Rect(0, 0, 200, 100),
        };
        Assert.Equal((1, false), (layout.LineCount, layout.IsOverflowing));
        Assert.InRange(layout.FittedSize, 26, 30);

        // At 20, the smallest size allowed, the word is still too wide, so letters are hidden. The
        // ellipsis is not among the visible characters.
        layout.Rect = new Rect(0, 0, 100, 30);
        Assert.Equal((20, true), (layout.FittedSize, layout.IsOverflowing));
        Assert.Equal("Harbour", Read(layout.Characters.Where(character => character.IsVisible)));
    }

    [Fact]
    public void PointsFindLinksAndCaretPositions()
    {
        var layout = new TextLayout
        {
            Text = "Read\nthe <link=\"terms\">terms</link>",
            Alignment = TextAlignment.Centre,
            Rect = new Rect(-200, -50, 400, 100),
        };

        // Tags take no index: the newline is 4 and the link covers 9 to 13.
        Assert.Equal("terms", layout.LinkAt(layout.Characters[10].Quad.Centre));
        Assert.Null(layout.LinkAt(layout.Characters[1].Quad.Centre));
        // Fourteen characters have fifteen caret positions, and 4 and 5 must differ although only
        // the newline lies between them.
        Assert.All(
            Enumerable.Range(0, layout.CharacterCount + 1),
            index => Assert.Equal(index, layout.IndexAt(layout.CaretAt(index).Centre))
        );
        Assert.Equal(0, new TextLayout().IndexAt(new Vector2(50, 50)));
    }

    [Fact]
    public void WhatNoFontHasIsSeenToBeThere()
    {
        const string unassigned = "\u0378";

        Assert.Equal(new TextLayout { Text = "\uFFFD" }.Measure(), new TextLayout { Text = unassigned }.Measure());
        // False means that nothing in the text can be seen; one visible character is enough for
        // true.
        Assert.False(Font.Regular.CanShow(unassigned + " \u200B"));
        Assert.True(Font.Regular.CanShow(unassigned + "a"));
    }

    static string Read(IEnumerable<TextCharacter> characters) =>
        string.Concat(characters.Select(character => character.Character));
}
