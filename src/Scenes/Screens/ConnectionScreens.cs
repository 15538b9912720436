using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>What the player sees while waiting for the network.</summary>
public static class ConnectionScreens
{
    /// <summary>Hidden until a lost connection has it shown.</summary>
    public static Template<ConnectionStatusScreenViewModel> Reconnecting { get; } =
        new(view =>
            Dialog(
                    Strings.ConnectionLostTitle,
                    Spinner().AlignSelf(Anchor.Centre),
                    view.hintLocText = Paragraph().Localised(),
                    view.dismissButton = SecondaryButton(Strings.ConnectionLostLeave)
                )
                .With(new WayBack(view.dismissButton))
                .OnLayer(Layers.Loading, order: 1)
                .OverEverything()
                .Hidden()
        );

    /// <summary>The progress of a required download, for the start screen to place.</summary>
    public static Template<AssetLoadingBarOverlay> DownloadBar { get; } =
        new(view =>
            Stack(
                view.container = Column(
                        Row(Caption(Strings.Downloading), Spacer(), view.downloadSizeText = Caption()),
                        Bar(view.fill = BarFill().RectTransform, view.text = BarText())
                    )
                    .Spaced(Space.Small)
                    .Hidden()
            )
        );

    /// <summary>Hidden until a required download in the middle of the game has it shown.</summary>
    public static SceneObject InputBlocker() =>
        Layer(Layers.Loading, Scrim(), Column(Spinner(), Paragraph(Strings.Downloading)).Align(Anchor.Centre))
            .OverEverything()
            .Named(nameof(InputBlocker))
            .Hidden()
            .SceneObject;

    public static NetworkConnectionService.Settings Settings(ConnectionStatusScreenViewModel overlay) =>
        new()
        {
            ConnectionStatusScreen = overlay,
            ReconnectingLocString = Strings.ConnectionLostHint,
            EnableForceReturnFrontendFlow = true,
        };
}
