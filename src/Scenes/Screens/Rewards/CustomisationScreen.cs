/*
 * Builds the screen on which the player changes how others see them. Screen sets a portrait beside
 * a row of tabs and a scrolled column with two grids, one for pictures and one for titles. Three
 * containers fill the row and the grids from the templates TabButton, Tile and TitleRow. Tile and
 * TitleRow give their own face to Choice, which adds the marks and makes it a button. Scene ties
 * the finished screen to its loader.
 */
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The screen on which an avatar, a title and a card back are chosen.</summary>
public static class CustomisationScreen
{
    const float TileWidth = 300;
    const float TileHeight = 372;
    /// <summary>
    /// What a tile's width leaves after a medium gap on either side. It serves as the height of the
    /// pictures too.
    /// </summary>
    const float PictureSize = TileWidth - 2 * Space.Medium;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Customisation,
            scene =>
                scene.Add(Screen.Build().LoadedBy(new CustomisationScreenLocationLoader { navigateBackOnError = true }))
        );

    /// <summary>
    /// Titles are lines of text and avatars are pictures, so each kind has a grid with cells of its
    /// own. Both lie in the same scrolled column, with the hint after them.
    /// </summary>
    static Template<CustomisationScreenViewModel> Screen =>
        new(view =>
        {
            // Kept in variables because each is used twice: as the object that carries its
            // container, and as the transform that the container fills.
            var (tabs, tiles, titles) = (
                Row().Spaced(Space.Small),
                SpreadGrid(TileWidth, TileHeight, 3, 3, 6),
                SpreadGrid(Sizes.ContentWidth - 2 * Space.Small, Sizes.Button, 1, 1, 2)
            );
            return WidePage(
                PageHeader(
                    Title(Strings.CustomiseTitle),
                    view.closeButton = BackButton().With(new NavigationButton { back = true })
                ),
                Spread(
                    view.nameplate = Portrait.Build(),
                    Column(
                        view.customisationTabContainer = tabs.As(
                            new CustomisationTabContainerViewModel { container = tabs.Transform, template = TabButton }
                        ),
                        Scroll(
                            Column(
                                    view.customisationItemContainer = tiles.As(
                                        new CustomisationItemContainerViewModel
                                        {
                                            container = tiles.Transform,
                                            template = Tile,
                                        }
                                    ),
                                    view.customisationTitleContainer = titles.As(
                                        new CustomisationTitleContainerViewModel
                                        {
                                            container = titles.Transform,
                                            template = TitleRow,
                                        }
                                    ),
                                    Caption(Strings.CustomiseHint).Centred()
                                )
                                .Pad(0, Space.Small)
                        )
                    )
                )
            );
        });

    /// <summary>The player as others see them.</summary>
    static Template<NameplateViewModel> Portrait =>
        new(view =>
            Showpiece(
                    Widgets.Avatar(view.profileImage = Picture().Downloaded()),
                    Sizes.Touch,
                    Column(
                            view.displayName = Heading().Plain(),
                            view.playerTitleLocText = Caption().OneLine().FromServer()
                        )
                        .Spaced(0)
                        .Grow()
                )
                .Pad(Space.Large)
        );

    /// <summary>
    /// One template serves the three kinds of cosmetics: the tab looks up its text by type. A
    /// further type would need an entry here.
    /// </summary>
    static Template<CustomisationTabViewModel> TabButton =>
        new(view =>
        {
            view.tabData = new()
            {
                [CosmeticType.Avatar] = Strings.CustomiseAvatars,
                [CosmeticType.Title] = Strings.CustomiseTitles,
                [CosmeticType.CardBack] = Strings.CustomiseCardBacks,
            };
            // The marker of the chosen tab comes first and fills the face, so that it lies behind
            // the text.
            var face = Stack(
                view.selectedMarker = Surface(Surfaces.ChosenTab).Fill().SceneObject,
                view.buttonText = ButtonText().Localised(),
                view.callToAction = Widgets.CallToAction.Build()
            );
            // A width of 0 with Grow shares the row out evenly, so a long word does not make its
            // tab wider than the others.
            return view.tabButton = face.Height(Sizes.Touch).Width(0).Grow().On(Surfaces.Tab).As(new Button());
        });

    /// <summary>
    /// A tile has room for either an avatar or a card back. Both pictures are built in the same
    /// place, and the brass outline belongs to the card back, so it comes and goes with it.
    /// </summary>
    static Template<CustomisationItemViewModel> Tile =>
        new(view =>
            Choice(
                view,
                Box(
                        view.itemTexture = Downloaded(PictureSize),
                        view.cardBackTexture = Downloaded(PictureSize * CardTemplates.Aspect)
                            .WithChildren(Shape(Shapes.RoundedOutline, Palette.Brass).Fill(-Space.Tiny)),
                        view.nameText = Figure(size: TypeSize.Body)
                            .Dock(Anchor.Bottom, 60, inset: Space.Small, margin: Space.Small)
                            .FromServer()
                    )
                    .On(Surfaces.Panel)
            )
        );

    /// <summary>
    /// A title is shown as a row with text alone; its height matches the cell of the grid of
    /// titles.
    /// </summary>
    static Template<CustomisationTitleViewModel> TitleRow =>
        new(view =>
            Choice(view, ListRow(view.serverLocaliseText = Heading().Grow().FromServer()).Height(Sizes.Button))
        );

    /// <summary>
    /// Makes a picture that is loaded later, as high as PictureSize and as wide as the caller asks.
    /// An avatar is square; a card back has its width multiplied by the card's aspect, so it keeps
    /// its shape at the same height.
    /// </summary>
    static DownloadedTexture Downloaded(float width)
    {
        var photo = Photo().Size(width, PictureSize).At(Anchor.Top, y: Space.Medium);
        // The component sits on the same photo that it is to fill.
        return photo.As(new DownloadedTexture { image = photo });
    }

    /// <summary>
    /// Turns a face into a choice and stores the button in the view. The marks are added after the
    /// face's own contents and so lie over them: one for what is equipped, one for what is locked,
    /// and the call to action. It works for any view whose model is a CustomisationChoiceModel, so
    /// tiles and title rows behave alike.
    /// </summary>
    static Button Choice<TModel>(CustomisationChoiceViewModel<TModel> view, SceneObject face)
        where TModel : CustomisationChoiceModel =>
        view.button = face.WithChildren(
                view.equippedOverlay = Box(Highlight(), ProgressWidgets.ClaimedMark()).Fill().ClickablePicture(),
                view.lockedOverlay = ProgressWidgets.LockedMark(),
                view.cta = Widgets.CallToAction.Build()
            )
            .Clickable();
}
