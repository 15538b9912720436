using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The home screen: the player's standing above the city, and the play button below it.</summary>
public static class HubScreen
{
    const float PlayHeight = 168;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Frontend,
            scene =>
            {
                var screen = Screen.Build();
                scene.Add(
                    new SceneObject(
                        nameof(HubScreen),
                        new FrontendLocationLoader { viewModel = screen, changeModelType = ChangeModelType.Transition }
                    ).WithChildren(screen)
                );
            }
        );

    public static Template<LocationPlayAreaViewModel> PlayButton =>
        new(view =>
        {
            (view.playLocString, view.playLevelLocString, view.enterLocString) = (
                Strings.HubPlay,
                Strings.HubPlayLevel,
                Strings.HubEnter
            );
            (view.createPrivateLocString, view.joinPrivateLocString) = (Strings.HubCreateDuel, Strings.HubJoinDuel);
            (view.claimLocString, view.rejoinLocString) = (Strings.HubClaim, Strings.HubRejoin);
            return Stack(
                    view.root = Column(
                        view.button = PrimaryButton(
                                view.playLocText = ButtonText(Strings.HubPlay).FontSized(TypeSize.Display).Localised()
                            )
                            .Height(PlayHeight),
                        view.deckInvalidButton = SecondaryButton(Strings.HubDeckInvalid, Icons.Warning)
                            .Height(PlayHeight)
                            .Hidden()
                    )
                )
                .Tagged(Tags.Play);
        });

    static Template<FrontendScreenViewModel> Screen =>
        new(view =>
            Page(
                Row(view.playerNameplate = Widgets.Nameplate.Build().Grow(), Bars.Top()),
                Spacer(),
                view.playArea = PlayButton.Build(),
                Bars.NavigationSpace()
            )
        );
}
