using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.NavigationBar;
using QuillmoorGames.Velk.Game.UI.UITags;
using QuillmoorGames.Velk.Scenes.Map;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The bars that frame the hub and the screens beside it, each with its loader.</summary>
public static class Bars
{
    public static SceneTemplate NavigationScene { get; } =
        new(
            NavigationBarService.SceneName,
            scene =>
            {
                var bar = Widgets.NavigationBar.Build();
                var root = Box(bar.With(new MapCover())).Slides(0, -Widgets.NavigationBarHeight);

                // A match lays its own bars below these until they have gone.
                var canvas = Layer(Layers.Bars, Box(root).LockedByTutorial())
                    .OnLayer(Layers.Bars, order: 1)
                    .Tagged(Tags.NavigationBar);
                scene.Add(
                    canvas.With(
                        new NavigationBarInstaller(),
                        new NavigationBarLocationLoader
                        {
                            viewModel = bar,
                            root = root,
                            navigationBarUITagHolder = canvas.GetComponent<BaseUITagHolder>(),
                        }
                    )
                );
            }
        );

    /// <summary>The counters of these currencies (coins and gems unless others are named) and the settings button.</summary>
    public static TopBarLocationLoader Top(params string[] currencies)
    {
        var bar = Widgets.TopBar.Build();
        return bar.As(new TopBarLocationLoader { viewModel = bar, topBarConfig = TopConfig(currencies) });
    }

    /// <summary>The head of a tab's page: its name, and the player's means.</summary>
    public static SceneObject TabHeader(ISceneNode title, ISceneNode topBar) =>
        Row(title.Grow(), topBar).Spaced(Space.Small).Named(nameof(TabHeader));

    public static SceneObject TabHeader(Words title) => TabHeader(TabTitle(title), Top());

    public static Label TabTitle(Words title) => Title(title).AlignText(TextAlignment.Left);

    /// <summary>For a screen that is left by going back: opening the settings would forget the way.</summary>
    public static TopBarLocationLoader Counters(params string[] currencies) =>
        Top()
            .Also(loader =>
                loader.topBarConfig = new()
                {
                    Currencies = TopConfig(currencies).Currencies,
                    ShowSettingsButton = false,
                }
            );

    public static TopBarConfig TopConfig(params string[] currencies) =>
        new()
        {
            Currencies =
            [
                .. (currencies is [] ? ["COINS", "GEMS"] : currencies).Select(id => new TopBarConfig.CurrencyEntry(
                    id,
                    FlyingIcons.Currency(id)
                )),
            ],
        };

    /// <summary>The last row of a page that has the navigation bar: it brings the bar, to which the row above it reaches.</summary>
    public static SceneObject NavigationSpace() =>
        Box().Height(Widgets.NavigationBarHeight - Space.Margin - Space.Medium).With(new NavigationBarSpace());
}
