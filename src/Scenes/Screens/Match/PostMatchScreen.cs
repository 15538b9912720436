using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>What a match has earned: the player's standing above, and below it the card that gained experience.</summary>
public static class PostMatchScreen
{
    public static SceneTemplate Scene { get; } =
        new(SceneNames.PostMatch, scene => scene.Add(Standing(), Experience()));

    static SceneObject Standing()
    {
        var panel = PostMatchPanel.Template.Build().Spaced(Space.Small);
        var loader = new PostMatchFlowLocationLoader
        {
            viewModel = panel,
            changeModelType = ChangeModelType.Transition,
            navigationOverrideOnError = Routes.Frontend,
            dragRotatorUiTag = Tags.DragRotator,
        };
        return Layer(Layers.Fullscreen, PageColumn(panel))
            .OnLayer(Layers.Fullscreen, order: 1)
            .With(loader)
            .SceneObject;
    }

    static SceneObject Experience()
    {
        var screen = CardUpgrades.Gained.Build();
        var loader = new CardXpGainedScreenLocationLoader
        {
            viewModel = screen,
            navigationOverrideOnError = Routes.Frontend,
            changeModelType = ChangeModelType.Transition,
            cardCollectionFullscreen = screen.cardCollectionCardFullscreen,
            closeButton = screen.cardCollectionCardFullscreen?.fullscreenControl?.closeButton,
        };
        return Layer(Layers.Screen, Backdrop(), screen).With(loader).SceneObject;
    }
}
