/*
 * Builds general controls and dialogs: choices in a row, a submenu, reward columns, and popups for
 * a season and for a deck's name. A template fills its view model's fields while it lays out the
 * pieces, so an object used in two places is made first and kept in a local. ChoiceButtons and
 * Submenu give their containers a template for one entry, and HeroAndColumns gets its two sides
 * from RewardColumn.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.UI.Tooltips;
using QuillmoorGames.Velk.Scenes.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Controls and dialogs that no scene uses.</summary>
public static class SpareWidgets
{
    /// <summary>One of a row of choices; put the row's own highlight container above it to share a highlight.</summary>
    public static Template<ButtonViewModel> ChoiceButton { get; } =
        new(view =>
        {
            (view.selectedSprite, view.deselectedSprite) = (Surfaces.ChosenTab, Surfaces.Tab);
            // The call to action is added to the finished button as a child, so it isn't laid out
            // in line with the button's text.
            return (
                view.button = SecondaryButton(view.serverLocaliseText = ButtonText().FromServer()).Small()
            ).WithChildren(view.cta = Widgets.CallToAction.Build());
        });

    public static Template<ButtonContainerViewModel> ChoiceButtons { get; } =
        new(view => (view.container = Row().Spaced(Space.Small).Transform).Also(_ => view.template = ChoiceButton));

    public static Template<ProgressBarViewModel> Progress { get; } = new(view => view.progressBar = ProgressBar());

    public static Template<SliderViewModel> SliderControl { get; } = new(view => view.slider = SliderBar());

    public static Template<SubmenuTooltipButtonViewModel> SubmenuEntry { get; } =
        new(view =>
        {
            (view.normalColour, view.dangerColour) = (Palette.Text, Palette.Bad);
            // The divider is docked to the bottom edge, 3 thick, and so takes no room from the
            // text.
            return view.button = Stack(
                    view.locText = Figure().Localised(),
                    view.divider = Divider().Dock(Anchor.Bottom, 3).SceneObject
                )
                .Pad(Space.Large, 0)
                .Height(Sizes.Touch)
                .Clickable();
        });

    /// <summary>Goes into a box that fills the screen, in the scene of the screen that opens it.</summary>
    public static Template<SubmenuTooltipViewModel> Submenu { get; } =
        new(view =>
        {
            var entries = Column().Spaced(0);
            // The column is its own container: entries made from SubmenuEntry become its children,
            // and the menu around it grows with them.
            view.submenuTooltipButtonContainer = entries.As(
                new SubmenuTooltipButtonContainerViewModel { container = entries.Transform, template = SubmenuEntry }
            );
            view.positionBuffer = new(Space.Medium);
            // With its pivot in the middle, the diamond is placed by its centre. Put on the menu's
            // edge, half of it sticks out as an arrowhead and the other half lies over the frame.
            view.pointer = Shape(Shapes.Diamond, Palette.Brass)
                .Size(30)
                .At(Anchor.Top)
                .Also(arrow => arrow.RectTransform.Pivot = Vector2.Half)
                .RectTransform;

            var menu = Column(entries, view.pointer)
                .Pad(Space.Small)
                .On(Surfaces.Frame)
                .Width(420)
                .At(Anchor.Centre)
                .Pops();
            // The opener needs the finished menu, so it is attached last. The menu is returned
            // hidden and stays so until it is opened.
            view.tooltipOpener = menu.As(OpenerOf(menu));
            return menu.Hidden();
        });

    public static Template<ChronicleLevelButtonViewModel> ChronicleLevelButton =>
        new(view =>
        {
            // The label is kept in a local because it is used twice, as the counter that changes
            // the number and as the face of the medallion.
            var levels = Figure();
            view.levelNumberChange = levels.Counter();
            return view.button = Medallion(levels, Sizes.Button, Palette.Brass).Clickable(Shapes.Circle);
        });

    /// <summary>
    /// Each side calls RewardColumn for itself, as one column can't have two parents. The tile in
    /// the middle is built from the same template as those at the sides, but at a size of 480.
    /// </summary>
    public static Template<ExtraLargeBundleRewardVisualsViewModel> HeroAndColumns =>
        new(view =>
            Row(
                    view.leftColumnRewardsContainer = RewardColumn(),
                    view.cardVisual = Widgets.RewardTile.Build().Size(480),
                    view.rightColumnRewardsContainer = RewardColumn()
                )
                .Align(Anchor.Centre)
        );

    public static Template<SeasonInfoPopupViewModel> SeasonInfo =>
        new(view =>
        {
            (view.seasonTitleLocString, view.seasonDescriptionLocString) = (
                Strings.SeasonInfoTitle,
                Strings.SeasonInfoText
            );
            (view.endOfSeasonTitleLocString, view.endOfSeasonDescriptionLocString) = (
                Strings.SeasonOverTitle,
                Strings.SeasonInfoEndText
            );
            // Holds the pieces for a running season and for one that has ended, including both
            // buttons. The view model picks the texts from the two pairs above and shows the
            // button that applies.
            view.root = Dialog(
                    Header(view.title = Title().Localised(), right: view.closeButton = CloseButton()),
                    view.seasonImage = Picture().Size(300).Downloaded(),
                    view.description = Paragraph().Localised(),
                    view.timeRemaining = Widgets.Countdown.Build(),
                    view.purchaseButton = PrimaryButton(
                        view.priceIcon = Picture().Size(54).Downloaded(),
                        view.priceText = PriceText()
                    ),
                    view.interactButton = PrimaryButton(Strings.ProgressContinue)
                )
                .Hidden()
                .SceneObject;
            // The dialog is hidden, but the object around it is not. That keeps the outer object
            // active, so the popup can still run and show its root later.
            return new SceneObject(nameof(SeasonInfo)).WithChildren(view.root);
        });

    /// <summary>
    /// The limit on the name's length is DeckEditor's own, so both places accept the same names.
    /// Hint and confirm button share their texts with the player's name.
    /// </summary>
    public static Template<RenameDeckViewModel> RenameDeck =>
        new(view =>
            Dialog(
                Strings.DeckRenameTitle,
                view.inputField = Widgets.TextField(DeckEditor.LongestName, Strings.NameHint, Icons.Edit),
                Answers(view.cancelButton = CancelButton(), view.confirmButton = PrimaryButton(Strings.NameConfirm))
            )
        );

    /// <summary>
    /// Hug keeps the column to the size of its tiles. The view model sits on the column that it
    /// fills, so an empty column takes up no height.
    /// </summary>
    static RewardVisualContainerViewModel RewardColumn()
    {
        var column = Column().Hug();
        return column.As(
            new RewardVisualContainerViewModel { container = column.Transform, template = Widgets.RewardTile }
        );
    }
}
