using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What surrounds every screen: the navigator, and the views with which it covers a change of scene.</summary>
public static partial class Shell
{
    public static Template<LoadingSpinnerOverlay> SpinnerOverlay { get; } =
        new(view =>
            Layer(Layers.Loading, Scrim().Opacity(0.7f), Spinner().At(Anchor.Centre))
                .OnLayer(Layers.Loading, order: -1)
                .OverEverything()
                .With(
                    view.canvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false },
                    view.showTween = new TweenCanvasAlpha
                    {
                        End = 1,
                        curve = new(0.4f, Curves.Type.Cubic, Curves.Direction.In),
                    }
                )
        );

    /// <summary>Lies just under the dialog layer, so a scene that opens as a dialog must be on that layer or above.</summary>
    public static Template<ScreenshotBackgroundScreenViewModel> ScreenshotBackground { get; } =
        new(view => Layer(Layers.Dialog, view.rawImage = Part(new ScreenPhoto())).OnLayer(Layers.Dialog, order: -100));

    static NavigationBarConfig Tabs =>
        new()
        {
            Tabs =
            [
                new(NavigationTab.Shop, Routes.Shop, "shop", Sounds.Click),
                new(NavigationTab.Collection, Routes.CardCollection, "collection", Sounds.Click),
                new(NavigationTab.Collection, Routes.DeckEdit, "collection", Sounds.Click),
                new(NavigationTab.Home, Routes.Frontend, "frontend", Sounds.Click),
                new(NavigationTab.Season, Routes.SeasonPass, "season_pass", Sounds.Click),
                new(NavigationTab.News, Routes.News, "news", Sounds.Click),
            ],
        };

    /// <summary>The shell's part of the entry scene, with the installer that binds it.</summary>
    public static SceneObject Entry(SceneRouteMapping? routes = null)
    {
        var navigator = new SceneNavigator
        {
            loadingTips = LoadingTips,
            // The first is lit only after the unnoticed wait, and is to be read, too.
            toolTipIntervalSeconds = 6,
            loadingScreenViewModel = LoadingScreen.Build().Hidden(),
            screenshotBackgroundScreenViewModel = ScreenshotBackground.Build().Hidden(),
            onLoadingStartEndAudioMapping = new() { [SceneNames.Match] = new(Sounds.Transition) },
        };
        var installer = new NavigationInstaller
        {
            routes = routes ?? RouteTable.Create(),
            customScheme = new() { baseUrl = "velk://game/", backupPath = Routes.Frontend },
            sceneNavigator = navigator,
            loadingSpinnerOverlay = SpinnerOverlay.Build(),
            popupSettings = new(Popup(isDangerous: false), Popup(isDangerous: true)),
            navigationBarConfig = Tabs,
        };

        return new SceneObject(
            nameof(Shell),
            navigator,
            new SceneNavigatorEditorBootstrap(),
            installer.customScheme,
            installer
        ).WithChildren(
            navigator.screenshotBackgroundScreenViewModel,
            navigator.loadingScreenViewModel,
            installer.loadingSpinnerOverlay,
            installer.popupSettings.NormalConfirmDialog,
            installer.popupSettings.DangerConfirmDialog
        );
    }

    /// <summary>Either answer may lead elsewhere, so a click beside them is none.</summary>
    static ConfirmDialogViewModel Popup(bool isDangerous)
    {
        var dialog = new ConfirmDialogViewModel();
        var canvas = ConfirmDialogs.Layout(dialog, isDangerous, ground: Frost()).OnLayer(Layers.Alert, order: -1);
        return canvas.OverEverything().Hidden().As(dialog);
    }
}
