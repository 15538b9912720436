/*
 * Lays two pages in one scene, each with a loader of its own: the result, and beneath it the card
 * that gained experience. Both work on the single card view that Scene builds first, which the
 * result keeps as its next page. Either loader names the front end as its way out on an error.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>What a match has earned: first its result and the player's standing, then the card that gained experience.</summary>
public static class PostMatchScreen
{
    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.PostMatch,
            scene =>
            {
                // Built once and passed to both. A second Build would leave the result pointing at
                // a page that is not in the scene.
                var experience = CardUpgrades.Gained.Build();
                scene.Add(Result(experience), Experience(experience));
            }
        );

    static SceneObject Result(CardUpgradeNotificationScreenViewModel experience)
    {
        var result = PostMatchResult.Over(experience);
        var loader = new PostMatchFlowLocationLoader
        {
            viewModel = result,
            changeModelType = ChangeModelType.Transition,
            navigationOverrideOnError = Routes.Frontend,
            dragRotatorUiTag = Tags.DragRotator,
        };
        return result.With(loader).SceneObject;
    }

    static SceneObject Experience(CardUpgradeNotificationScreenViewModel screen)
    {
        // Without a full-screen card, or a control on it, closeButton is simply null.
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
