using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>Tells the player what went wrong, over everything else.</summary>
public static class ErrorScreen
{
    /// <summary>Hidden until the error handler shows it.</summary>
    public static Template<ErrorScreenViewModel> Template { get; } =
        new(view =>
            Modal(
                    Scrim(),
                    DialogPanel(
                        Header(view.titleLocText = Title().Shrinking(TypeSize.Heading).Localised()),
                        Medallion(Icon(Icons.Warning, 84).Tint(Palette.Lamp)),
                        view.descriptionLocText = Paragraph().Plain(),
                        view.errorCodeContainer = Row(
                                Caption(Strings.ErrorCode),
                                view.errorCodeText = Caption().Plain().OneLine().Tint(Palette.Text)
                            )
                            .Spaced(Space.Small)
                            .Align(Anchor.Centre)
                            .Pad(Space.Medium)
                            .On(Surfaces.Well),
                        Row(
                            view.copyButton = SecondaryButton(Strings.ErrorCopy, Icons.Copy),
                            view.confirmButton = PrimaryButton(Strings.ErrorDismiss),
                            view.updateAppButton = PrimaryButton(Strings.ErrorUpdate, Icons.Download)
                        )
                    )
                )
                .With(new WayBack(view.confirmButton))
                .WithChildren(Widgets.CopiedNotice(view.copyButton))
                .OnLayer(Layers.Alert, order: 10)
                .OverEverything()
                .Hidden()
        );
}
