/*
 * Supplies the templates for two panels that open over the hub: the list of places and the story
 * of one place. Selection gives its list the Place template, from which the entries are made, and
 * Story wraps StoryContent in a dialog. Both panels start hidden inside a box that stays active,
 * and their view models get the inner root to show or hide.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes.Map;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The hub's two panels about places: the list of them, and the story of one.</summary>
public static class LocationPanels
{
    /// <summary>
    /// One entry of the list, where the whole row is the button. MapPins.ClanSign gives back the
    /// icon and its mapping together, and the view model needs both from the same call.
    /// </summary>
    public static Template<LocationContentViewModel> Place =>
        new(view =>
            view.locationButton = ListRow(
                    Widgets.Avatar(view.locationBackgroundImage = Photo().Downloaded()).Size(156),
                    Column(
                            view.locationNameLocText = Heading().FromServer(),
                            Row(
                                    view.icon = MapPins.ClanSign(36, out view.iconMapping),
                                    view.locationModifierLocText = Caption()
                                        .Bold()
                                        .OneLine()
                                        .InClanColour()
                                        .FromServer()
                                )
                                .Spaced(Space.Small),
                            view.locationDescLocText = Caption().FromServer()
                        )
                        .Spaced(0)
                        .Width(0)
                        .Grow()
                )
                .Clickable()
        );

    public static Template<LocationStoryContentViewModel> StoryContent =>
        new(view =>
        {
            (view.upcomingTimeString, view.endingTimeString) = (Strings.LocationOpensIn, Strings.LocationClosesIn);
            // One timer serves twice: it counts in the figure below and is attached to the row
            // that holds it. It is therefore made before the layout.
            var timer = view.locationActiveTimer = new();
            // The picture gives up its own proportions because the frame around it sets 16:9. The
            // f in 16 / 9f matters, as whole numbers would divide to 1 and make the frame square.
            return Column(
                Header(view.locationNameLocText = Title().FromServer()),
                Widgets
                    .Avatar(view.storyImage = Picture().Also(image => image.PreserveAspect = false).Downloaded())
                    .Aspect(16 / 9f),
                view.locationStoryLocText = Paragraph().Italic().FromServer(),
                Well(
                        view.locationModifierLocText = Heading().Centred().Tint(Palette.BrassLight).FromServer(),
                        view.locationDescLocText = Paragraph().FromServer()
                    )
                    .Spaced(Space.Tiny),
                Row(
                        view.activeForLocText = Caption().OneLine().Localised(),
                        timer.Counting(Figure(size: TypeSize.Body))
                    )
                    .Spaced(Space.Small)
                    .Align(Anchor.Centre)
                    .With(timer)
            );
        });

    /// <summary>Covers its parent, so it belongs at the root of a screen.</summary>
    public static Template<LocationSelectionScreenViewModel> Selection =>
        new(view =>
        {
            var list = Column().Spaced(Space.Small);
            // The list starts empty. The container sits on the same object whose transform
            // receives the entries, so they fall under the column's spacing and scroll with it.
            view.locationContentPrefab = list.As(
                new LocationContentContainerViewModel { container = list.Transform, template = Place }
            );
            view.closeButton = CloseButton().Named("ClosePlaces");
            // A press on the scrim calls Close directly, while the close button is only handed to
            // the view model.
            view.root = Drawer(
                    Scrim().Dismissing(view.Close),
                    Header(Strings.LocationsTitle, right: view.closeButton),
                    Scroll(list).Height(1260)
                )
                .Hidden()
                .SceneObject;
            return Box(view.root);
        });

    /// <summary>Covers its parent, so it belongs at the root of a screen.</summary>
    public static Template<LocationStoryScreenViewModel> Story =>
        new(view =>
        {
            var story = view.locationStoryContentViewModel = StoryContent.Build();
            // The clan is read through a function because the story has no model yet while the
            // panel is built. Until it has one the result is null, so TellingOfPlace must be able
            // to take that.
            var panel = DialogPanel(story, view.closeButton = PrimaryButton(Strings.LocationContinue).LeadsBack())
                .TellingOfPlace(() => story.Model?.LocationClan);
            // A press on the frosted ground calls Close, whereas the continue button goes back
            // through the navigation.
            return Box(view.root = Modal(Frost().Dismissing(view.Close), panel).Hidden().SceneObject);
        });
}
