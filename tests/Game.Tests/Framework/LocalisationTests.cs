/*
 * Checks how localised text is built and kept current: filling placeholders in a template,
 * refreshing labels and fonts when arguments or the language change, and looking up settings
 * terms. Each test gets a TestEngine of its own, disposed afterwards, and steers the texts through
 * Localiser.Current by loading string tables or selecting a locale. Text wraps an English template
 * under one fixed key, so a table loaded with that key replaces it, and Show puts such a text on a
 * label in the scene.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Framework;

public sealed class LocalisationTests : IDisposable
{
    readonly TestEngine engine = new();

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// The number picks the plural form, and {} inside a form stands for that number, so 3 gives "3
    /// cards". A bool picks one of two branches, which may hold placeholders themselves. In the
    /// last case the braces inside the argument are not parsed again, while the enum value, the
    /// missing index 2 and the unknown name come out empty.
    /// </summary>
    [Theory]
    [InlineData("{1} of {0}", 2, "x", "x of 2")]
    [InlineData("{0} {0:plural:card|cards}", 1, null, "1 card")]
    [InlineData("{0:plural:one card|{} cards}", 3, null, "3 cards")]
    [InlineData("{0:Resume {1}|Start}", true, "game", "Resume game")]
    [InlineData("{0:00}:{1:N0}", 5, 1200, "05:1,200")]
    [InlineData("<b>{0}</b>{1}{2}{Name}", "a {brace}", DayOfWeek.Monday, "<b>a {brace}</b>")]
    public void PlaceholdersAreFilled(string english, object first, object? second, string expected) =>
        Assert.Equal(expected, new LocTextData(Text(english), first, second).MakeLocString().GetText());

    [Fact]
    public void NamedAndNestedArgumentsKeepTheirOwnVariables()
    {
        var left = new LocTextData(
            Text("{Hours}h {Minutes}m"),
            LocalisationTime.ParametersForTimeSpan(new(1, 2, 3, 4), convertDaysToHours: true)
        );
        // The span of 1 day, 2 hours and 3 minutes becomes 24 + 2 = 26 hours. The outer Hours of 7
        // must not leak into the nested text, which has an Hours of its own.
        var named = new Dictionary<string, object> { ["Left"] = left, ["Hours"] = 7 };

        Assert.Equal("26h 3m, not 7", new LocTextData(Text("{Left}, not {Hours}"), named).MakeLocString().GetText());
    }

    [Fact]
    public void LabelsFollowTheirArgumentsAndTheLanguageWithoutSharingVariables()
    {
        var french = new Locale("fr");
        var level = Text("Level {0}");
        var (mine, theirs) = (Show(level, 1), Show(level, 2));

        // Both labels were made from the same text object, so changing one argument must leave the
        // other label at 2.
        mine.Set(level, 3);
        Assert.Equal(("Level 3", "Level 2"), (mine.TextComponent!.Text, theirs.TextComponent!.Text));

        Localiser.Current.Load(
            new StringTable(
                LocalisedString.DefaultTable,
                french,
                new Dictionary<string, string> { ["Key"] = "Niveau {0}" }
            )
        );
        Localiser.Current.SelectedLocale = french;
        // The language change has already refreshed both labels; a label whose text is then taken
        // away goes blank, while the other keeps its argument 3 in the French template.
        theirs.Set(null);
        Assert.Equal(("Niveau 3", ""), (mine.TextComponent.Text, theirs.TextComponent.Text));
    }

    [Fact]
    public void AKeyWithoutATextIsAnError()
    {
        engine.ExpectError("Strings/Nowhere");

        // A missing text yields the key itself and logs an error instead of throwing.
        Assert.Equal("Nowhere", new LocalisedString("Strings", "Nowhere").GetText());
        Assert.True(engine.HasLogged("No text found"));
    }

    [Fact]
    public void ALabelTakesTheFontOfTheLanguageAndKeepsItWhereThereIsNone()
    {
        var (label, announced) = (new Label(), new List<Font?>());
        var fonts = new LocalizedFontEvent
        {
            fonts = new() { ["en"] = new(Font.Italic), ["fr"] = new(Font.Condensed) },
        };
        fonts.OnUpdateAsset += settings => announced.Add(settings?.Font);
        engine.Add(SceneObject.CreateRect("Label", label, fonts));

        Localiser.Current.SelectedLocale = new("fr");
        // No font is listed for this language, so the event announces null and the label stays
        // with the French font.
        Localiser.Current.SelectedLocale = new("de");

        Assert.Equal([Font.Italic, Font.Condensed, null], announced);
        Assert.Same(Font.Condensed, label.Font);
    }

    [Fact]
    public void EveryEnglishTextIsAWellFormedTemplate()
    {
        foreach (var (key, english) in Strings.EnglishTable().Entries)
        {
            Assert.False(string.IsNullOrWhiteSpace(english), key);
            // Four arguments cover the indexes 0 to 3; the test fails only if filling the template
            // throws.
            Assert.Null(Record.Exception(() => Text(english).GetText(1, 1, 1, 1)));
        }
    }

    [Fact]
    public void ASettingsTermIsLookedUpByItsKeyOrStandsAsItIs()
    {
        Dictionary<string, string> entries = new() { ["SETTINGS_VERY_LOW"] = "Coarse" };
        Localiser.Current.Load(new StringTable(LocalisedString.DefaultTable, Locale.English, entries));
        var terms = engine.Add(new SettingsLocalizationInitializer { provider = new() }).provider;

        // The term is turned into a key: "Very low" becomes SETTINGS_VERY_LOW. "Ultra" has no such
        // entry, so it is returned unchanged and logged.
        Assert.Equal("Coarse", terms.Translate("Very low"));
        Assert.Equal("Ultra", terms.Translate("Ultra"));
        Assert.True(engine.HasLogged("No entry found for term: SETTINGS_ULTRA"));
    }

    static LocalisedString Text(string english) => new(LocalisedString.DefaultTable, "Key", english);

    LocaliseText Show(LocalisedString text, int argument) =>
        engine.Add(SceneObject.CreateRect("Label", new Label()).Add(new LocaliseText(text, argument)));
}
