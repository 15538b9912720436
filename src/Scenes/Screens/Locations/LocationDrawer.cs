/*
 * Builds the drawer that rises over the hub for a selected place, with a ranked row, a chronicle
 * row, a private lobby and a play row of its own. Build is the entry: it runs Screen through a
 * template, then connects the hub's holders and hidden objects, then adds the loader. Screen
 * creates one LocationDrawerViewModel and passes it to Place, RankedRow, ChronicleRow and PlayRow,
 * each of which fills in its share. What shows at a time is decided by tweens that are registered
 * here in opposed pairs or in separate lists.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.PrivateLobbies.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.UI.UITags;
using QuillmoorGames.Velk.Scenes.Map;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The drawer of the selected location, which also holds the private lobby.</summary>
public static class LocationDrawer
{
    /// <summary>
    /// Both the fixed height of the content and the size to which the frame expands. If the two
    /// differed, the open frame would cut the content off or leave a strip below it.
    /// </summary>
    const float Height = 1032;
    /// <summary>
    /// The side of the square picture and also the height of the description row, so the picture
    /// fills that row from top to bottom.
    /// </summary>
    const float PictureSide = 228;

    /// <summary>
    /// Built once for the hub's bottom row and once for the drawer's ranked row, each with a view
    /// model of its own. The chip with the position starts hidden, so until it is shown only the
    /// badge is seen.
    /// </summary>
    public static Template<RankedButtonViewModel> RankedButton =>
        new(view =>
            view.button = Box(
                    view.rankedIcon = Widgets.RankBadge.Build().At(Anchor.Centre),
                    view.positionContainer = Chip(Palette.Brass, view.positionText = ChipText())
                        .At(Anchor.Bottom, y: -Space.Medium)
                        .Hidden(),
                    view.cta = Widgets.CallToAction.Build()
                )
                .Size(Sizes.Button)
                .Named(nameof(RankedButton))
                .Tagged(Tags.Ranked)
                .Clickable(Shapes.Circle)
        );

    /// <summary>
    /// The name starts from no width and grows into what the two arrows leave, so the arrows stay
    /// in place however long a name is.
    /// </summary>
    static Template<LocationSelectorViewModel> Selector =>
        new(view =>
            Row(
                view.previousButton = IconButton(Icons.Back).Named("PreviousPlace"),
                Title().Width(0).Grow().Also(name => view.nameLocText = name.FromServer()),
                view.nextButton = IconButton(Icons.Forward).Named("NextPlace")
            )
        );

    static Template<LocationDescriptionViewModel> Description =>
        new(view =>
        {
            // A 16:9 picture that covers a square loses its sides: at a height of 228 it would be
            // about 405 wide. The reward tile comes after the picture and the outline after both,
            // so the outline frames whichever of them is seen.
            view.descriptionImageContainer = Box(
                    Cover(view.descriptionImage = Picture().Downloaded(), 16 / 9f).Fill(Space.Tiny),
                    view.rewardVisualViewModel = Widgets.RewardTile.Build().At(Anchor.Centre).Hidden(),
                    Shape(Shapes.RoundedOutline, Palette.Brass)
                )
                .Size(PictureSide);
            var texts = Column(
                    view.descriptionLocText = Body().Shrinking().FromServer(),
                    view.gameExplainLocText = Caption(Strings.LocationRankedExplained).Localised(),
                    view.closedLocText = Caption(Strings.LocationClosed).Tint(Palette.Lamp).Localised()
                )
                .Spaced(Space.Small)
                .Align(Anchor.Left)
                .Width(0)
                .Grow();
            // The row's own layout group is both the template's result and the view model's
            // layoutGroup, so changes to that group rearrange the texts and the picture.
            return view.layoutGroup = Row(texts, view.descriptionImageContainer)
                .Spaced(Space.Large)
                .As<HorizontalLayoutGroup>();
        });

    /// <summary>
    /// The private lobby's part of the drawer, where creating and joining are two tabs over one
    /// shared instruction line. The code field, the message about an invalid code and the panel as
    /// a whole start hidden, so nothing of the lobby shows until it is asked for.
    /// </summary>
    static Template<PrivateLobbyScreenViewModel> Lobby =>
        new(view =>
        {
            (view.createInstructionLocString, view.joinInstructionLocString) = (
                Strings.LobbyCreateInstruction,
                Strings.LobbyJoinInstruction
            );
            (view.buttonSelectedColour, view.buttonUnselectedColour) = (Colour.White, Colour.Clear);
            var invalid = Caption(Strings.LobbyCodeInvalid).Centred().Tint(Palette.Bad).Hidden();
            view.codeInvalid = [invalid.SceneObject];
            var panel = Column(
                    Row(
                        view.createLobbyButton = Side(Strings.LobbyCreate, Icons.Flag),
                        view.joinLobbyButton = Side(Strings.LobbyJoin, Icons.Key)
                    ),
                    view.instructionLocText = Paragraph().Localised(),
                    view.codeInputField = TextInput(Strings.LobbyCodeHint, Icons.Key).Named("LobbyCode").Hidden(),
                    invalid
                )
                .Spaced(Space.Medium)
                .Hidden();
            // Taken from the finished panel, so the canvas group acts on the tabs, the
            // instruction, the code field and the message together.
            view.canvasGroup = panel.As<CanvasGroup>();
            return panel;
        });

    /// <summary>
    /// The drawer with its loader, for the hub's scene, whose top and bottom give way to the map. The drawer has buttons of
    /// its own for what the hub hides meanwhile.
    /// </summary>
    public static SceneObject Build(List<SceneObject> hidden, BaseUITagHolder hubTop, BaseUITagHolder hubBottom)
    {
        // The template runs Screen, which creates the drawer's view model. The assignments below
        // must therefore follow Build: before it, locationDrawerViewModel would be null and the
        // list of hidden objects would be dropped without an error.
        var screen = new Template<FrontendLocationsViewModel>(Screen).Build();
        (screen.topArea, screen.bottomArea) = (hubTop, hubBottom);
        screen.locationDrawerViewModel?.hiddenWhileOpen = hidden;
        return screen.LoadedBy(
            new LocationContainerLocationLoader
            {
                changeModelType = ChangeModelType.Transition,
                // There is just room for a pin and its captions below the chronicle's story.
                viewFromPlace = new(0, 0, -55),
            }
        );
    }

    static Canvas Screen(FrontendLocationsViewModel screen)
    {
        // Made by hand and not by a template, because several helpers fill it. It joins the scene
        // only when the frame takes it as a component further down.
        var view = screen.locationDrawerViewModel = new();
        var decks = DeckChoice.Decks.Build();
        var place = Place(view);
        var lobbyHeader = Header(Strings.LobbyTitle, view.privateGameButton = BackButton());
        // One state drives both: when it is true the lobby's header shows and the place is gone,
        // and when it is false the reverse holds. The two values of shownWhen must stay opposite,
        // or both would show at once.
        screen.hideLocationsTween =
        [
            place.As(new TweenActive(shownWhen: false)),
            lobbyHeader.As(new TweenActive(shownWhen: true)),
        ];

        // The frame grows from the foot of the screen and carries the content up, from behind the navigation bar.
        view.content = Column(
                place,
                lobbyHeader,
                screen.privateLobbyScreen = Lobby.Build(),
                Spacer(),
                PlayRow(view, decks)
            )
            .Spaced(Space.Small)
            .Pad(Space.Margin, Space.Medium, Space.Margin, Widgets.NavigationBarHeight + Space.Medium)
            .On(Surfaces.Frame)
            .Dock(Anchor.Top, Height)
            .Hidden();
        // The frame starts with no height at the foot of the screen, which matches the unexpanded
        // size below. The content hangs from its upper edge at full height, so it moves up as the
        // frame grows and is not stretched.
        var frame = Box(view.content)
            .Size(Sizes.ScreenWidth, 0)
            .At(Anchor.Bottom)
            .Named(nameof(LocationDrawer))
            .With(view, new MapCover());
        (view.drawerRectTransform, view.expandCurve) = (frame.RectTransform, new(Pace.Normal));
        // The drawer moves between two fixed sizes, 0 and 1032, as its content does not depend on
        // a number of items like that of the deck drawer.
        view.verticalExpandValues = new()
        {
            UsedToExpand = true,
            UnexpandedSize = 0,
            ExpandedSize = Height,
        };
        screen.returnButton = BackButton().At(Anchor.TopLeft, Space.Margin, Space.Large).Hidden();
        // The deck drawer comes last, so it lies over the frame when it is opened from the play
        // row.
        return Layer(Layers.Screen, screen.returnButton, frame, decks).OnLayer(Layers.Screen, order: 1);
    }

    /// <summary>
    /// Holds the rows for ranked and for chronicle play alike, and their tweens decide which one
    /// shows. The gap of zero still counts as a child of the column, so the description stands two
    /// small spaces above the rows and not one.
    /// </summary>
    static SceneObject Place(LocationDrawerViewModel view)
    {
        return Column(
                Row(
                    view.locationSelectorViewModel = Selector.Build().Width(0).Grow(),
                    view.closeButton = CloseButton().Named("CloseDrawer")
                ),
                view.locationDescriptionViewModel = Description.Build().Height(PictureSide),
                Gap(0),
                RankedRow(view),
                ChronicleRow(view)
            )
            .Spaced(Space.Small);
    }

    static SceneObject RankedRow(LocationDrawerViewModel view)
    {
        var row = Row(
                view.rankedButton = RankedButton.Build(),
                view.leaderboardButton = IconButton(Icons.Podium).Named("Leaderboard").Tagged(Tags.Ranked),
                view.switchToChroniclesButton = SecondaryButton(Strings.LocationChronicle, Icons.Book)
                    .Small()
                    .Height(Sizes.Touch)
                    .Grow(),
                SecondaryButton(Strings.LobbyShort, Icons.People)
                    .Small()
                    .Height(Sizes.Touch)
                    .Grow()
                    .With(new NavigationButton { url = Routes.PrivateGame })
            )
            .Spaced(Space.Small)
            .Height(Sizes.Button);
        // The row joins the ranked list and ChronicleRow's the chronicle list, both with shownWhen
        // true, so a row follows the state of its own list.
        view.rankedTweens.Add(row.As(new TweenActive(shownWhen: true)));
        return row;
    }

    /// <summary>
    /// Has the same spacing and height as RankedRow, so the drawer's layout does not jump when one
    /// takes the other's place. The button at its end leads back to ranked play, as the ranked row
    /// has one for the chronicle.
    /// </summary>
    static SceneObject ChronicleRow(LocationDrawerViewModel view)
    {
        var row = Row(
                Column(
                        view.livesContainer = ChronicleScreens.Lives.Build().Hug(),
                        view.livesRegenTimer = Widgets
                            .Countdown.Build()
                            .Also(timer => timer.timeString = Strings.ChronicleLivesRefill)
                    )
                    .Spaced(0)
                    .Align(Anchor.Left)
                    .Grow(),
                view.infoButton = IconButton(Icons.Info).Named("ChronicleInfo").Tagged(Tags.LocationInfoButton),
                view.switchToRankedButton = SecondaryButton(Strings.LocationRanked, Icons.Swords)
                    .Small()
                    .Height(Sizes.Touch)
            )
            .Spaced(Space.Small)
            .Height(Sizes.Button);
        view.chronicleTweens.Add(row.As(new TweenActive(shownWhen: true)));
        return row;
    }

    static SceneObject PlayRow(LocationDrawerViewModel view, DeckSelectionDrawerViewModel decks)
    {
        // A play area separate from the hub's, which is hidden while the drawer is open. Its
        // wording is replaced after Build, since the template sets the hub's words. The tile gets
        // the deck drawer that Screen puts on this canvas, so it opens that one and not the hub's.
        view.playArea = HubScreen.PlayButton.Build().Grow();
        view.playArea.playLocString = Strings.LocationPlay;
        view.deckSelectionButton = view.playArea.deckInvalidButton;
        return Row(view.frontendDeckSelection = DeckChoice.Current(decks), view.playArea);
    }

    static Button Side(Words words, Sprite icon)
    {
        // The plate is the button's target graphic, so the button's colour tints the plate and not
        // the tab under it. With the colours given in Lobby, white shows the plate and clear
        // leaves the plain tab.
        var plate = Surface(Surfaces.ChosenTab).Fill().Solid();
        return Stack(plate, Row(Icon(icon).Tint(Palette.BrassLight), Figure(words)).Align(Anchor.Centre))
            .On(Surfaces.Tab)
            .Size(0, Sizes.Touch)
            .Grow()
            .As(new Button { TargetGraphic = plate });
    }
}
