/*
 * Checks a browser-like navigation history: pushing addresses, moving back and forward, forgetting
 * entries, saving and restoring, and matching addresses against patterns. The fixture is itself
 * the custom scheme handed to NavigationService, so it supplies the base address and an optional
 * backup path. Announced locations are collected in heard with their parameters, and History
 * prints the entries in order with brackets round the current one.
 */
using Games.Quillmoor.Navigation;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Tests.Framework;

public sealed class NavigationHistoryTests : INavigationCustomScheme, IDisposable
{
    readonly TestEngine engine = new();
    readonly NavigationService navigation;
    readonly List<(Uri Url, Parameters? Parameters)> heard = [];
    string? backupPath;

    public NavigationHistoryTests()
    {
        navigation = new(this);
        navigation.OnLocationChanged += (url, parameters) => heard.Add((url, parameters));
    }

    string History =>
        string.Join(
            ' ',
            navigation
                .GetHistory(out var current)
                .Select((url, i) => i == current ? $"[{url.AbsolutePath}]" : url.AbsolutePath)
        );

    string INavigationCustomScheme.GetBaseUrl() => "app://game/";

    string? INavigationCustomScheme.GetBackupPath() => backupPath;

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// Pushing after going back drops what lay ahead. A relative address replaces the last piece of
    /// the current one, so c on /a/b gives /a/c. Going back from the oldest entry puts the backup
    /// path in front of it, and a forgotten entry disappears once it is left. On an empty history,
    /// going back does nothing.
    /// </summary>
    [Theory]
    [InlineData("/a /b back /c", "/a [/c]")]
    [InlineData("/a /b forget /c", "/a [/c]")]
    [InlineData("/a/b c", "/a/b [/a/c]")]
    [InlineData("/a back", "[/home] /a")]
    [InlineData("/a forget back", "[/home]")]
    [InlineData("/a forward", "[/a]")]
    [InlineData("/a /b /c /d until-b", "/a /b [/d]")]
    [InlineData("/a /c /d until-b", "/a [/d]")]
    [InlineData("/a /b /c back only", "[/b]")]
    [InlineData("back", "")]
    public void TheHistoryMovesLikeABrowsers(string moves, string expected)
    {
        backupPath = "/home";
        foreach (var move in moves.Split(' '))
        {
            // The until-b move deletes entries between the current one and the nearest match, both
            // of which stay. With no match, as in /a /c /d, the oldest entry stays and only /c
            // goes.
            Action act = move switch
            {
                "back" => () => navigation.Back(),
                "forward" => () => navigation.Forward(),
                "forget" => navigation.ForgetCurrent,
                "only" => navigation.DeleteHistoryExceptCurrent,
                "until-b" => () => navigation.DeleteHistoryBackwardUntil(entry => entry.URL.AbsolutePath == "/b"),
                _ => () => navigation.PushState(move),
            };
            act();
        }

        Assert.Equal(expected, History);
    }

    [Fact]
    public void GoingBackLaysTheGivenParametersOverTheStoredOnes()
    {
        navigation.PushState("/a", new() { ["x"] = 1, ["y"] = 1 });
        navigation.PushState("/b");

        // The given y of 2 wins over the stored 1 and x is carried along, but only in what is
        // announced: the stored entry keeps its y of 1.
        navigation.Back(new() { ["y"] = 2 });

        Assert.Equal("app://game/a", heard[^1].Url.AbsoluteUri);
        Assert.Equal(new Parameters { ["x"] = 1, ["y"] = 2 }, heard[^1].Parameters);
        Assert.Equal(1, navigation.GetCurrentHistoryState().Parameters!["y"]);
    }

    [Fact]
    public void ASavedHistoryComesBackWithItsObjects()
    {
        navigation.PushState("/a", new() { ["count"] = 3, ["deck"] = new Deck("mine") });
        navigation.ForgetCurrent();
        var saved = navigation.SaveState();
        navigation.PushState("/b");

        // Loading replaces the whole history, /b included, and announces the restored location
        // again.
        navigation.LoadState(saved);

        Assert.Equal(
            """{"History":[{"URL":"app://game/a","Parameters":{"count":3,"deck":{"Name":"mine"}},"ForgetWhenLeaving":true}],"CurrentIndex":0}""",
            saved
        );
        Assert.Equal("[/a]", History);
        // The deck is rebuilt from its saved form as an equal record, while the number does not
        // come back as an int, so asking for one reports false.
        Assert.Equal(new Deck("mine"), heard[^1].Parameters!.GetParam<Deck>("deck"));
        Assert.False(heard[^1].Parameters!.TryGetParam<int>("count", out _));
    }

    [Fact]
    public void APatternExtractsPiecesQueryAndFragment()
    {
        var path = new NavigationPath("/card/:id");

        // Query values are typed by their look: 1 becomes an int, 2.5 a float, and the rest
        // unescaped text. A piece of the path stays text, so id is "42", and the fragment is
        // stored under "#".
        Assert.True(path.Match(new("app://game/card/42?x=1&y=2.5&z=a%20b#top"), out var found));
        Assert.Equal(
            new Parameters
            {
                ["id"] = "42",
                ["#"] = "top",
                ["x"] = 1,
                ["y"] = 2.5f,
                ["z"] = "a b",
            },
            found
        );
        Assert.False(path.Match(new("app://game/card/42/more"), out _));
        // The trailing ampersand leaves an empty query pair, which throws, whereas a path that
        // does not fit merely returns false.
        Assert.Throws<ArgumentException>(() => path.Match(new("app://game/card/42?x=1&"), out _));
    }

    sealed record Deck(string Name);
}
