/*
 * Plays the city map: dragging and zooming, pins and their drawer, the chronicle, private lobbies,
 * and the layout in windows of different shapes. Each test starts at the hub and moves between
 * screens, because many of the checks are about what the camera does when the map is left and
 * shown again. The camera is read in two ways: CameraOf gives the map service's data, while the
 * position of the Map camera object tells where the view actually stands. AssertClear, PinWhere
 * and ShowsName look through the pins in the open scenes.
 */
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Frontend.Map;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class MapTests
{
    /// <summary>
    /// A point 60 percent across and 30 percent up the screen's extent, used where a press should
    /// meet the map and no pin. It is worked out at each use, since tests resize the window: 540 by
    /// 960 gives (324, 288).
    /// </summary>
    static Vector2 OpenWater => Screen.Size * new Vector2(0.6f, 0.3f);

    [Fact]
    public void TheCityIsDraggedAndZoomedAndKeepsItsViewAcrossScreens()
    {
        using var game = TestGame.AtHub();
        game.Advance(1);
        game.Screenshot("map/hub");
        var start = CameraOf(game);

        game.DragBy(OpenWater, new Vector2(-60, 120));
        game.Advance(2);
        var dragged = CameraOf(game).Position;
        // The map follows the pointer, so the camera goes the other way: a drag to the left raises
        // X, and a drag with positive Y lowers Z.
        Assert.True(dragged.X > start.Position.X && dragged.Z < start.Position.Z, $"The map moved to {dragged}.");

        game.Wheel(OpenWater, 10);
        game.Advance(1);
        game.Screenshot("map/near");
        // Wheeling forward brings the map nearer, which is a smaller Zoom value.
        Assert.True(CameraOf(game).Zoom < start.Zoom);

        game.Wheel(OpenWater, -30);
        game.Advance(1);
        game.Screenshot("map/far");
        AssertKept("far");
        Assert.True(game.Shows("Up next"));

        // From far away, the bounds have moved the view, and it stays there.
        game.Wheel(OpenWater, 30);
        game.Advance(1);
        AssertKept("near again");

        game.DragBy(OpenWater, new Vector2(-60, 120));
        game.Click("Play");
        game.UntilRoute(Routes.Matchmaking);
        game.Advance(1);
        game.Click("Cancel");
        game.UntilShown("Places");
        game.Advance(1);
        AssertKept("after a cancelled search");

        // Compares the view before and after a visit to the leaderboard. The map scene must be
        // gone in between; otherwise the view would merely have stayed in place, and nothing would
        // show that it can be restored. A difference of less than one unit is accepted.
        void AssertKept(string when)
        {
            var view = game.Find("Map camera").Transform.Position;
            game.Open(Routes.Leaderboard);
            Assert.Null(Application.Current.Scenes.Find(SceneNames.Map));
            game.Open(Routes.Frontend);
            game.Advance(1);
            var shown = game.Find("Map camera").Transform.Position;
            Assert.True(Vector3.Distance(view, shown) < 1, $"The map moved from {view} to {shown}, {when}.");
        }
    }

    [Fact]
    public void APinOpensItsStoryAndDrawerFromWhichAMatchIsSought()
    {
        using var game = TestGame.AtHub();
        var view = CameraOf(game);
        List<SoundEvent> posted = [];
        // The subscription has to exist before the drawer opens, or the sound of the place would
        // be missed. It is disposed before the game, as using declarations end in reverse order.
        using var listening = SoundEngine.Current.Posted.Subscribe(posted.Add);
        game.OpenLocationDrawer("The Exchange");
        game.Screenshot("map/drawer");
        Assert.Contains(Sounds.ClanPlaces.GetDataForId("gilt"), posted);
        Assert.Equal(view, CameraOf(game));
        // One play area must serve the hub and the drawer together; a second one would mean that
        // both show theirs.
        Assert.Single(Application.Current.Scenes.FindAll<LocationPlayAreaViewModel>());
        game.Click("NextPlace");
        game.UntilShown("The Wild Gardens");
        game.Advance(1);
        game.Screenshot("map/next");
        Assert.True(ShowsName(PinWhere(pin => pin.Selected)));
        game.Click("PreviousPlace");
        game.UntilShown("The Exchange");

        game.PressKey(Key.Escape);
        game.Until(() => !game.ShowsDrawer);

        game.Click("Places");
        game.Advance(1);
        game.Screenshot("map/places");
        Assert.All(
            Application.Current.Scenes.FindAll<LocationContentViewModel>(),
            place => Assert.NotNull(place.Model!.LocationDescription)
        );
        game.Click("ClosePlaces");

        // A panel that a dialog has covered still closes by the back key.
        game.Click("Places");
        // Settings open as a popup over the places panel and return to the hub, so the panel is
        // still open when Escape is pressed below.
        game.Open(
            Routes.Settings,
            new() { [NavigationParams.IsPopup] = true, [NavigationParams.ReturnURL] = Routes.Frontend }
        );
        game.Click("Close");
        game.UntilRoute(Routes.Frontend);
        game.PressKey(Key.Escape);
        game.Until(() => !game.Shows("Places of Velk"), seconds: 2);

        game.OpenLocationDrawer("The Great Forge");
        // This point near the right edge lies outside the drawer, and a press there must close it.
        game.Click(Screen.Size * new Vector2(0.95f, 0.6f));
        game.Until(() => !game.ShowsDrawer);

        game.OpenLocationDrawer("The Great Forge");
        // The label is matched with its line break.
        game.Click("Play ranked\nat any open place");
        game.UntilRoute(Routes.Matchmaking);
        game.Advance(1);
        game.Screenshot("map/search");
        // The search goes on until the camera for a found match takes over; only then does the
        // second picture show something new.
        game.Until(() => game.View<FrontendMapCameraMatched>().Active == true);
        game.Advance(1);
        game.Screenshot("map/matched");
    }

    [Fact]
    public void TheDrawerSwitchesToTheChronicleWhichTheHubThenPlaysAndBack()
    {
        using var game = TestGame.AtHub();
        var city = CameraOf(game);
        game.OpenLocationDrawer("The Exchange");
        var drawer = game.View<LocationDrawerViewModel>();
        game.Click(drawer.switchToChroniclesButton);
        game.UntilShown("The Drowned Bells");
        game.Advance(2);
        game.Screenshot("map/chronicle");
        // In the chronicle the camera stands exactly on the selected marker.
        Assert.Equal(game.Get<IMapService>().GetSelectedMarker()!.LocationData.Position, CameraOf(game).Position);
        Assert.False(drawer.livesRegenTimer!.IsActiveAndEnabled, "No life is missing.");
        // All three lives are there at this point, which is why the timer for their renewal is
        // hidden.
        Assert.Equal([3], game.Get<IChronicleService>().LastViewedLives.Current()!.Values);

        game.PressKey(Key.Escape);
        game.Until(() => !drawer.content!.ActiveSelf);
        // A strike at the present time costs a life, so the chronicle has a renewal to announce
        // after the restart.
        game.ChangePlayer(player => player.Profile.Chronicle.Strikes.Add(player.Now));
        game.RestartToHub();
        game.Screenshot("map/chronicle-selected");
        // The chronicle is still the hub's choice after the restart, as its button shows, but the
        // camera must be back over the city.
        Assert.Equal(city, CameraOf(game));
        game.Click("Enter chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.UntilShown("Lives are renewed");
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);

        // Opening the drawer of a city place is enough to switch the hub back: Play then leads to
        // matchmaking again.
        game.OpenLocationDrawer("The Lamp Market");
        game.PressKey(Key.Escape);
        game.UntilShown("Play");
        game.Click("Play");
        game.UntilRoute(Routes.Matchmaking);
    }

    [Fact]
    public void TheCityIsBackInViewAfterTheChronicleAndOnceAPlacesDrawerHasClosed()
    {
        using var game = TestGame.AtHub();
        // The map is first moved far out, so that the view to come back to differs from the one at
        // the start.
        game.Wheel(OpenWater, -30);
        game.Advance(1);
        var city = View();

        game.Click("Chronicle");
        game.UntilRoute(Routes.Chronicles);
        game.Advance(1);
        game.Screenshot("map/island");
        Assert.True(Vector3.Distance(city, View()) > 100);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
        game.Advance(1);
        Assert.True(Vector3.Distance(city, View()) < 1);
        Assert.True(game.CanClick("Play"));

        // The arrows move the map only while the drawer is open, whether the player closes it, leaves, or does both at once.
        foreach (var (closes, leaves) in ((bool, bool)[])[(true, false), (false, true), (true, true)])
        {
            game.OpenLocationDrawer("The Exchange");
            game.Click("NextPlace");
            game.Advance(1);
            // The arrow must have carried the map well away first; otherwise the check for its
            // return would pass without any return.
            Assert.True(Vector3.Distance(city, View()) > 100);
            if (closes)
                game.PressKey(Key.Escape);
            if (leaves)
            {
                game.Open(Routes.Leaderboard);
                game.Open(Routes.Frontend);
            }
            game.Advance(1);
            Assert.True(Vector3.Distance(city, View()) < 1, $"The map stays away: {closes}, {leaves}.");
        }

        Vector3 View() => game.Find("Map camera").Transform.Position;
    }

    [Fact]
    public void ATallWindowShowsTheCityAcrossItsWholeWidth()
    {
        using var game = TestGame.AtHub();
        game.Platform.Size = new(400, 960);
        game.Advance(1);
        game.Screenshot("map/tall");
        // Only the pins of ranked places are checked; the names of other places may reach past the
        // edge.
        var open = Application.Current.Scenes.FindAll<LocationMarkerViewModel>().Where(pin => pin.Model!.IsRanked);
        Assert.All(
            open.Select(pin => pin.nameLocText!.RectTransform.ScreenRect()),
            name =>
                Assert.True(
                    name.XMin > 0 && name.XMax < Screen.Width,
                    $"A name reaches from {name.XMin} to {name.XMax}."
                )
        );
    }

    [Fact]
    public void AWideWindowReachesTheShoresAndHasRoomBesideTheBars()
    {
        using var game = TestGame.AtHub();
        game.Platform.Size = new(1600, 900);
        game.Advance(1);
        var tasks = Application
            .Current.Scenes.FindAll<NavigationButton>()
            .Single(link => link.url == Routes.DailyTasks);
        Assert.True(BesideTheColumn());

        // The map is brought near before the long drag, so that the camera can travel as far as
        // the shore.
        game.Wheel(OpenWater, 20);
        game.Advance(1);
        game.DragBy(OpenWater, new Vector2(-900, 0));
        game.Advance(2);
        game.Screenshot("map/shore");
        var shore = CameraOf(game).Position.X;
        Assert.True(shore > 200, $"The map moved to {shore}.");

        game.Platform.Size = new(540, 960);
        game.Advance(1);
        game.Screenshot("map/made-narrow");
        // The narrower window must pull the camera back from the shore without any drag.
        Assert.True(CameraOf(game).Position.X < shore);
        Assert.False(BesideTheColumn());

        // Takes the middle column to be half as wide as the window is high. At 1600 by 900 its
        // left edge lies at 800 - 225 = 575, and the button must end before that; at 540 by 960
        // the edge lies at 270 - 240 = 30, which leaves no room for the button.
        bool BesideTheColumn() => tasks.RectTransform.ScreenRect().XMax < Screen.Width / 2 - Screen.Height / 4;
    }

    [Fact]
    public void OnAnyDayThePinsStandClearOfEachOtherAndOfTheHub()
    {
        using var game = TestGame.AtHub();
        foreach (var lastPlace in (string[])["The Exchange", "Smugglers' Quay", "The Wild Gardens"])
        {
            game.OpenLocationDrawer(lastPlace);
            // The clock moves on from where it stands, so the three rounds play on three
            // successive days, each after a visit to a different last place.
            game.Clock.Set(game.Clock.GetUtcNow().AddDays(1));
            game.RestartToHub();
            foreach (var size in (Vector2Int[])[new(2560, 1080), new(1024, 768), new(540, 960)])
            {
                game.Platform.Size = size;
                game.Advance(1);
                game.Screenshot($"map/last-at-{lastPlace}-{size.X}");
                AssertClear(game);
            }

            // The zoomed-out check runs in the last size of the list, 540 by 960, where there is
            // the least width for the pins.
            game.Wheel(OpenWater, -30);
            game.Advance(1);
            AssertClear(game);
        }
    }

    [Fact]
    public void TheStoryOfAClosedPlaceStandsClearOfTheDrawer()
    {
        using var game = TestGame.AtHub();
        game.Advance(1);
        // A place that is yet to be featured is closed today, which the text below confirms.
        var pin = PinWhere(pin => pin.WillBeFeatured);
        game.Click(pin.selectButton!);
        game.Advance(3);
        game.Screenshot("map/closed-place");
        Assert.True(game.Shows("This place is closed today"));
        var drawer = game.View<LocationDrawerViewModel>().content!.RectTransform.ScreenRect();
        Assert.False(pin.smallTooltip!.RectTransform.ScreenRect().Overlaps(drawer));
    }

    [Fact]
    public void AClickOnTheMapClearsTheViewOfTheCityAndTheNextBringsTheHubBack()
    {
        using var game = TestGame.AtHub();
        game.Advance(1);
        // A place is selected when the hub opens, so the first click only deselects it and the
        // second clears the view. Later on nothing is selected, and each single click shows or
        // hides the hub.
        game.Click(OpenWater);
        game.Advance(1);
        Assert.True(game.Shows("Places"), "The first click only lets go of the selected place.");
        game.Click(OpenWater);
        game.Until(() => !game.Shows("Play") && !game.Shows("Places"));
        game.Screenshot("map/clear");

        game.Click(OpenWater);
        game.UntilShown("Places");
        game.Advance(1);
        game.Click(OpenWater);
        game.Until(() => !game.Shows("Places"));

        // The drag puts the pin low on the screen, where the deck will cover its name once the hub
        // is back.
        game.DragBy(OpenWater, new Vector2(0, -50));
        game.Advance(2);
        game.Screenshot("map/low");
        var pin = PinWhere(pin => pin.WillBeFeatured);
        Assert.True(ShowsName(pin), "A name is hidden, though nothing covers it.");
        // Escape brings the hub back just as a click on the map does.
        game.PressKey(Key.Escape);
        game.UntilShown("Places");
        game.Advance(1);
        Assert.False(ShowsName(pin), "The deck cuts off a name.");

        game.Click("Play");
        game.UntilRoute(Routes.Matchmaking);
        game.Advance(1);
        game.Click("Cancel");
        game.UntilShown("Places");
    }

    [Fact]
    public void ALobbyIsJoinedOnlyWithAWellFormedCode()
    {
        using var game = TestGame.AtHub();
        game.Click("Duel");
        game.UntilRoute(Routes.PrivateGame);
        game.Advance(0.5);
        game.Screenshot("map/host");
        game.PressKey(Key.Escape);
        // The assertion sits inside the condition, so it is repeated each time the condition is
        // tried. It catches a drawer that shows for a moment during the closing, which a check
        // afterwards would miss.
        game.Until(() =>
        {
            Assert.False(game.ShowsDrawer, "The lobby turns into a place as it closes.");
            return !game.Shows(Strings.LobbyTitle.GetText());
        });
        game.UntilRoute(Routes.Frontend);
        game.Click("Duel");

        game.Click("Join");
        // The length is right, but the exclamation mark is neither a letter nor a digit.
        game.Fill("LobbyCode", "ab!d");
        game.UntilShown("A code is four letters or digits.");
        game.Screenshot("map/join");
        var play = Application.Current.Scenes.FindAll<LocationPlayAreaViewModel>().Single().button!;
        Assert.False(play.Interactable);

        // Spaces around the code must not count: these six characters hold the four valid ones,
        // ab1d.
        game.Fill("LobbyCode", " ab1d ");
        game.Until(() => play.Interactable);
        game.Click(play);
        game.UntilRoute(Routes.Matchmaking);
        game.Advance(1);
        game.Click("Cancel");
        // The search began in the lobby, so cancelling must return there directly; the assertion
        // is again repeated during the wait to catch a brief sight of the hub.
        game.Until(() =>
        {
            Assert.False(game.Shows("Places"), "The hub flashes up before the lobby.");
            return game.Route == Routes.PrivateGame && game.Shows(Strings.LobbyTitle.GetText());
        });
        game.Click(game.View<LocationDrawerViewModel>().privateGameButton!);
        game.UntilRoute(Routes.Frontend);
        game.Advance(1);
        game.Screenshot("map/cancelled");
    }

    /// <summary>
    /// Gathers the screen areas of the pins and of the hub's controls and fails if two with
    /// different owners overlap.
    /// </summary>
    static void AssertClear(TestGame game)
    {
        var hub = game.View<FrontendScreenViewModel>();
        var shortcuts = Application
            .Current.Scenes.FindAll<NavigationButton>()
            .Where(button => button.url is Routes.DailyTasks or Routes.PrivateGame or Routes.Chronicles);
        // Each pin gives three parts under its own name, and the hub's controls share one owner.
        // Parts that are inactive or at most one unit wide are dropped, as they take up no visible
        // room.
        var parts = Application
            .Current.Scenes.FindAll<LocationMarkerViewModel>()
            .SelectMany(
                pin => new Component?[] { pin.selectButton, pin.nameLocText, pin.featuredContainer!.RectTransform },
                (pin, part) => (Owner: pin.Model!.Name, Part: part!)
            )
            .Concat(
                shortcuts
                    .Append<Component>(hub.locationSelectionBtn!)
                    .Append(hub.frontendDeckSelection!)
                    .Append(hub.playArea!)
                    .Select(part => (Owner: (string?)"The hub", Part: part))
            )
            .Where(part => part.Part.SceneObject.ActiveInHierarchy)
            .Select(part => (part.Owner, Area: part.Part.RectTransform.ScreenRect()))
            .Where(part => part.Area.Width > 1)
            .ToList();
        // Parts of one owner may overlap, such as a pin's button and its name. Each clash is
        // listed twice, once from either side, and the names in the failure message tell which
        // places collide.
        Assert.Empty(
            from one in parts
            from other in parts
            where one.Owner != other.Owner && one.Area.Overlaps(other.Area)
            select $"{one.Owner} and {other.Owner}"
        );
    }

    /// <summary>
    /// Returns the first match in scene order and throws when no pin fits, so a test cannot go on
    /// without its pin.
    /// </summary>
    static LocationMarkerViewModel PinWhere(Func<LocationMarkerModel, bool> isWanted) =>
        Application.Current.Scenes.FindAll<LocationMarkerViewModel>().First(pin => isWanted(pin.Model!));

    /// <summary>
    /// Only full opacity counts as shown; a name that is still fading in at 0.9 is reported as
    /// hidden.
    /// </summary>
    static bool ShowsName(LocationMarkerViewModel pin) => CanvasGroup.AlphaOf(pin.nameLocText!.Transform) == 1;

    static CameraData CameraOf(TestGame game) => game.Get<IMapService>().CameraData;
}
