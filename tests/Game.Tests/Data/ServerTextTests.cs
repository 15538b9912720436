/*
 * Checks that texts on screen and in the world show the server's translations, and change when a
 * table arrives or the language does. The constructor stores three tables under their language
 * codes and adds a label, but stays disconnected, so each test decides when the tables can be
 * fetched. A key is looked up in the chosen language, then in English, and otherwise shown as it
 * is.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.Tests.Data;

public sealed class ServerTextTests : IDisposable
{
    readonly ScriptedConnection server = new();
    readonly TestEngine engine;
    readonly ServerLocaliseText text = new();
    readonly Label label = new();

    public ServerTextTests()
    {
        engine = new(bindings =>
        {
            bindings.Install(new DataInstaller()).Instance(server.Connection);
            bindings.Instance(Stub.Of<IErrorService>());
        });
        server.Storage["en"] = ("{title: '{0} of {1}', smith: 'Smith', only: 'English'}", "1");
        server.Storage["fr"] = ("{smith: 'Forgeron'}", "1");
        server.Storage["de"] = ("{smith: 'Schmied'}", "1");
        engine.Add(SceneObject.CreateRect("Label", label, text));
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void KeysAreJoinedAndArgumentsAreLookedUpToo()
    {
        server.Connected.Value = true;
        // One step is enough, since Before completes at once unless a test delays it.
        engine.Step();

        text.SetKeys(["smith", "missing"]);
        Assert.Equal("Smith\nmissing", label.Text);

        // With this set, a key without a text is dropped together with its line break, where
        // before it was shown raw.
        text.emptyIfNull = true;
        text.SetKeys(["smith", "missing"]);
        Assert.Equal("Smith", label.Text);

        // An argument that is itself a key is translated, here "smith"; the number 5 goes in
        // unchanged.
        text.SetKey("title", 5, "smith");
        Assert.Equal("5 of Smith", label.Text);
    }

    [Fact]
    public void EnglishThatArrivesLateStillReplacesRawKeys()
    {
        // No table exists for this language, so the text depends on English, which comes a second
        // late and must still replace the key already shown.
        Localiser.Current.SelectedLocale = new("xx");
        server.Before = key => key == "en" ? Wait.Seconds(1) : Task.CompletedTask;
        text.SetKey("only");
        server.Connected.Value = true;

        engine.Advance(1.2);

        Assert.Equal("English", label.Text);
    }

    [Fact]
    public void ATextInTheWorldShowsItsKeyUntilTheTableArrives()
    {
        var (sign, localised) = (new TextRenderer(), new ServerLocaliseTextMesh());
        // The key is set before the object joins the scene, so the component has to hold on to it
        // until then.
        localised.SetKey("smith");
        engine.Add(new SceneObject("Sign", sign, localised));
        Assert.Equal("smith", sign.Text);

        server.Connected.Value = true;
        engine.Step();
        Assert.Equal("Smith", sign.Text);
    }

    [Fact]
    public void TheLanguageChosenLastWinsWhicheverTableArrivesLast()
    {
        server.Connected.Value = true;
        // French is chosen first but arrives after German, at two seconds against one, and must
        // not overwrite it. The word "only" exists just in English and shows the fallback within
        // the same text.
        server.Before = key => Wait.Seconds(key == "fr" ? 2 : 1);
        text.SetKeys(["smith", "only"], separator: " ");

        Localiser.Current.SelectedLocale = new("fr");
        Localiser.Current.SelectedLocale = new("de");
        engine.Advance(3);

        Assert.Equal("Schmied English", label.Text);
    }
}
