using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>Shows the splash until the texts are ready, then hands over to the start-up screen.</summary>
public sealed class Bootstrap : Component
{
    public int splashTimeSeconds = 3;
    public Canvas? entryCanvas;
    public Image? background;

    [Inject]
    INavigationService navigationService = null!;

    protected override void OnStart()
    {
        entryCanvas?.Enabled = true;
        InitialLoad().Forget();
    }

    async Task InitialLoad()
    {
        await Wait.All(LoadTexts(), Wait.Seconds(splashTimeSeconds, DestroyToken));

        Application.Current.Platform.Display.KeepAwake = true;
        var startScreen = Application.Current.Scenes.SceneLoaded.FirstValue(DestroyToken);
        navigationService.PushState(
            Routes.Init,
            new Parameters { [Consts.NavigationParams.ShowLoadingScreen] = false }
        );

        // The splash stays until there is something to take its place.
        await startScreen;
        entryCanvas?.SetActive(false);
        background?.Sprite = null;
    }

    // Without its tables the game still has its source texts, which is better than a splash that never ends.
    static async Task LoadTexts()
    {
        try
        {
            await Localiser.Current.Initialisation;
        }
        catch (Exception exception)
        {
            GameLogger.Exception(exception);
        }
    }
}
