/*
 * Puts the kit's controls on the test engine's screen, works them by pointer and clock, and checks
 * their values, their events and in one case their pixels. Show adds a root and lets its entrance
 * pass, and Picture waits for changes to settle before it takes a screenshot. Both move the clock,
 * so their waits count towards the timing of whatever is running. The engine is shared by
 * everything within a test, and what was shown earlier stays there unless the test hides it.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

public sealed class KitTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each case, so no case sees what another has
    /// shown.
    /// </summary>
    readonly TestEngine engine = Studio.Open();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void SceneryMovesUnlessTheQualityIsLowest()
    {
        // The spin covers 90 degrees in 10 seconds, 9 a second, and starts 2 seconds in, at 18
        // degrees. With the 0.4 seconds of Show and the second below it should be near 18 + 1.4 *
        // 9 = 30.6, well inside the range.
        var boat = Icon(Icons.Help).With(new Life(Animate.Spin.From(0).To(90, 10, Ease.Linear)) { Start = 2 });
        Show(boat);
        engine.Advance(1);
        Assert.InRange(boat.Transform.LocalEulerAngles.Z, 19, 45);

        // At the lowest level the scenery must go back to its starting pose of 18 degrees and stay
        // there, however much time passes.
        engine.Application.Quality.Level = 0;
        engine.Advance(3);
        Assert.Equal(18, boat.Transform.LocalEulerAngles.Z, 0.01f);
    }

    [Fact]
    public void AButtonThatGivesWayKeepsItsEdge()
    {
        // Three kinds of button must agree: a plain one, a state button, and a state button with
        // feedback added to it.
        var (plain, state, price) = (PrimaryButton("Play"), StateButton("Choose"), StateButton("Buy"));
        price.GetOrAdd<ButtonFeedback>();
        Show(WidePage(Column(plain, state, price).Spaced(Space.Large).Pad(Space.Large)));
        foreach (var button in new[] { plain, state.button!, price.button! })
        {
            var clicks = 0;
            button.Clicked.Subscribe(_ => clicks++);
            // Measured before any press, so it is the edge at rest that counts.
            var edge = button.RectTransform.ScreenRect();
            // One unit inside the edge, where a button that shrinks when pressed would slip away
            // from under the pointer. The press must still end in a click.
            engine.MovePointer(new(edge.XMin + 1, edge.Centre.Y));
            // The taps follow each other quickly, so a later one may find the button still on its
            // way back.
            for (var i = 0; i < 4; i++)
            {
                engine.Press();
                engine.Advance(0.15);
                engine.Lift();
                engine.Advance(0.15);
            }
            Assert.Equal(4, clicks);

            // Two units outside the edge must do nothing, so the count stays at 4; keeping the
            // edge may not mean reaching past it.
            engine.MovePointer(new(edge.XMin - 2, edge.Centre.Y));
            engine.Press();
            engine.Lift();
            engine.Advance(0.5);
            Assert.Equal(4, clicks);
        }
    }

    /// <summary>The figure is told from what touches it: the button's face, or its own edge.</summary>
    [Theory]
    [InlineData(ButtonState.Active, 4.5f)]
    [InlineData(ButtonState.Default, 4.5f)]
    [InlineData(ButtonState.Inactive, 3.5f)]
    public void APriceBeyondThePlayersMeansIsReadableOnEveryButton(ButtonState state, float leastContrast)
    {
        // A balance of 0 against a cost of 800 puts the price out of reach, which is the colouring
        // under test.
        var figure = PriceText(Prices.Word(cost: 800, balance: 0));
        var visual = StateButton(figure);
        Show(WidePage(visual));
        if (state == ButtonState.Active)
            visual.SetButtonActive();
        else if (state == ButtonState.Inactive)
            visual.SetButtonInactive();
        // The fill is part of the ground behind the figure, so each state is judged with a fixed
        // one: none when active, full otherwise.
        visual.SetFillAmount(state == ButtonState.Active ? 0 : 1);
        engine.Advance(0.3);
        // The upper bound of 21 is the greatest contrast there is, white on black: 1.05 / 0.05.
        // The same limits hold at rest, under the pointer and while pressed.
        Assert.InRange(Contrast(), leastContrast, 21);

        engine.Hover(visual);
        engine.Advance(0.3);
        Assert.InRange(Contrast(), leastContrast, 21);

        engine.Press();
        engine.Advance(0.3);
        Assert.InRange(Contrast(), leastContrast, 21);

        // Reads the contrast from the screen itself, so that colours, fill and edge count as they
        // are drawn.
        float Contrast()
        {
            // The line of pixels covers the middle half of the figure: for one 80 wide it runs
            // from 20 left of the centre to 20 right of it.
            var (width, middle) = (figure.PreferredWidth / 4, figure.RectTransform.ScreenRect().Centre);
            var picture = ScreenCapture.Capture();
            var light = Enumerable
                .Range((int)(middle.X - width), (int)(2 * width))
                .Select(x => LightOf(picture.GetPixel(x, (int)middle.Y)))
                .ToList();
            picture.Destroy();
            // The contrast ratio of WCAG, between the lightest and the darkest pixel on the line.
            // It is 1 when all are alike, so a figure that vanished into its ground would fail.
            return (light.Max() + 0.05f) / (light.Min() + 0.05f);
        }

        // Relative luminance: the weights add up to 1, so white gives 1 and black 0, and green
        // counts for most.
        static float LightOf(Colour colour) =>
            0.2126f * Linear(colour.R) + 0.7152f * Linear(colour.G) + 0.0722f * Linear(colour.B);

        // Undoes the sRGB curve, since light adds up only in linear values: a part of 0.5 becomes
        // about 0.214. Very dark parts follow a straight line.
        static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
    }

    [Fact]
    public void EveryControlWorksByPointer()
    {
        var (sound, volume, picker, name) = (Switch(), SliderBar(), Picker(), TextInput("Search cards", Icons.Search));
        // "Low" comes first and "Absurd" last, at index 6, the value expected at the end.
        picker.Options = ["Low", "Medium", "High", "Higher", "Highest", "Beyond", "Absurd"];
        Show(
            WidePage(
                Header("Settings", BackButton(), IconButton(Icons.Help).WithChildren(Badge(BadgeText("3")))),
                Scroll(
                    Column(
                        Panel(
                                Setting("Sound", sound),
                                Setting("Haptics", Switch()),
                                Setting("Music", volume),
                                Setting("Quality", picker),
                                Divider(),
                                Checkbox("Show unowned cards")
                            )
                            .Spaced(Space.Small),
                        name,
                        SectionTitle("Account"),
                        MenuButton("Change name", Icons.Person),
                        ListRow(
                            Medallion(Icon(Icons.Swords), 108),
                            Column(
                                    Heading("Win three matches"),
                                    ProgressBar(Palette.Experience, BarText("2 / 3")).Also(bar => bar.Size = 0.66f)
                                )
                                .Spaced(Space.Small)
                                .Grow(),
                            PrimaryButton("Claim").Small()
                        ),
                        ListRow(
                                Body("A row that stands out, with a text long enough to wrap").Grow(),
                                Amount(Emblems.Gem, Figure("1,200"))
                            )
                            .On(Surfaces.Featured),
                        MenuButton("Legal")
                    )
                ),
                Footer(SecondaryButton("Cancel"), PrimaryButton("Play", Icons.Play))
            )
        );

        engine.Click(sound);
        engine.Click("Show unowned cards");
        // How far 40 units move the value depends on the width of the bar, so the check below
        // allows a range.
        engine.DragBy(volume, new Vector2(40, 0));
        engine.Fill(name, "Lamplighter");
        Picture("kit-controls");
        // The picker shows its current choice, so a click on that text opens the list.
        engine.Click("Low");
        Picture("kit-picker");
        // Choosing the last option must also close the list, which is checked below. The click on
        // the menu row after it then goes to the page.
        engine.Click("Absurd");
        engine.Click("Legal");

        Assert.True(sound.IsOn);
        Assert.InRange(volume.Value, 0.6f, 0.9f);
        Assert.Equal((6, false, "Lamplighter"), (picker.Value, picker.IsOpen, name.Text));
    }

    [Fact]
    public void ADialogCoversThePageAndStaysCentredInAWideWindow()
    {
        Show(
            WidePage(
                Header("Decks", BackButton()),
                EmptyState(Icons.Deck, "No decks yet", "Build a deck of twelve cards to take to the table."),
                Footer(PrimaryButton("New deck"))
            )
        );
        Picture("kit-empty");
        // Kept in a variable because it has to be hidden again later. Its paragraph has both a
        // style and a sprite in the text, so the picture shows these too.
        var dialog = Show(
            Dialog(
                Header("Delete deck", right: CloseButton()),
                Paragraph(
                    "Do you want to delete <style=\"Name In Paragraph\">Night Watch</style>? You get 50 <sprite name=\"sprite_Coin\"> back."
                ),
                Row(SecondaryButton("Keep"), DangerButton("Delete", Icons.Bin))
            )
        );
        Picture("kit-dialog");
        // The button is still on the page under the dialog, so only the dialog can be what keeps
        // the pointer from it.
        Assert.False(engine.CanClick("New deck"));

        // The window changes while the dialog is open, and after one step its panel must be
        // centred anew: half of 1400 is 700.
        engine.Platform.Size = new Vector2Int(1400, 800);
        engine.Step();
        Assert.Equal(700, engine.Find("DialogPanel").RectTransform.ScreenRect().Centre.X, tolerance: 1);
        // The dialog is let out completely before the drawer comes, so that it is neither in the
        // next picture nor in the way of the click.
        engine.Run(dialog.DoTweenSetActive(false));
        Show(Drawer(Scrim(), Header("Sort by"), Row(StateToggle("Name"), StateToggle("Blood")), PrimaryButton("Done")));
        Picture("kit-wide");
        engine.Click("Done");
    }

    [Fact]
    public void TheThemeCanBePainted()
    {
        var states = new[]
        {
            StateButton("Active"),
            StateButton("Default"),
            StateButton("Inactive"),
            StateButton("Red").Dangerous(),
        };
        // Read by reflection, so an icon added to the class joins the picture by itself. Every
        // public property there must be static and hold a sprite, or the read or the cast throws;
        // the same goes for the emblems.
        var icons = typeof(Icons).GetProperties().Select(icon => Icon((Sprite)icon.GetValue(null)!));
        var emblems = typeof(Emblems).GetProperties().Select(emblem => Icon((Sprite)emblem.GetValue(null)!, 96));
        Show(
            WidePage(
                Stack(Sunburst(Palette.Lamp.WithAlpha(0.3f), 500), Display("Victory")),
                Panel(Grid(11, 60, 60, icons)),
                Row([.. emblems, Spinner(96), ProgressRing().Also(ring => ring.FillAmount = 0.7f).Size(108)])
                    .Align(Anchor.Centre),
                Row(ClanLook.All.Select(clan => Chip(clan.Id, clan.Colour, clan.Icon)))
                    .Spaced(Space.Tiny)
                    .Align(Anchor.Centre),
                Row(states),
                Row(
                    PrimaryButton("Off").Also(button => button.Interactable = false),
                    SecondaryButton(Amount(Emblems.Coin, ButtonText("250"))),
                    LinkButton("Skip")
                ),
                Row(
                        Panel(Heading("Tinted"), Caption("A caption")).On(Surfaces.Tinted(Palette.Veil)).Grow(),
                        Well(Heading("Chosen"), Caption("In a well"), Highlight()).Grow()
                    )
                    .Stretching()
            )
        );
        // The states are given once the buttons are shown. The second keeps the state it was built
        // with and gets only a part of its fill, to show how the two halves look.
        states[0].SetButtonActive();
        states[1].SetFillAmount(0.4f);
        states[2].SetButtonInactive();
        states[3].SetButtonActive();
        Picture("kit-theme");

        // The picture is for the eye; this is the part that can fail by itself, when any visible
        // text outgrows its label.
        Assert.DoesNotContain(Sight.VisibleLabels(), label => label.TextLayout.IsOverflowing);
    }

    /// <summary>
    /// The time needed to confirm lies between the two: 0.9 seconds is letting go too early, 2
    /// seconds is enough and must count once, not again and again.
    /// </summary>
    [Theory]
    [InlineData(0.9, 0)]
    [InlineData(2, 1)]
    public void AHoldConfirmsOnlyWhenItIsSeenThrough(double seconds, int expectedClicks)
    {
        var (visual, clicks) = (StateButton("Hold"), 0);
        visual.UseHoldTap = true;
        visual.button!.Clicked.Subscribe(_ => clicks++);
        Show(WidePage(visual));
        // Listening starts after the button is shown, so only the sounds of the hold itself are
        // collected.
        List<SoundEvent> heard = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(heard.Add);

        engine.Hold("Hold", seconds);
        // Time for the button to return to its full size, which is checked last, and for any late
        // click or sound to turn up.
        engine.Advance(2);

        Assert.Equal(expectedClicks, clicks);
        // The whole list is compared, so each sound must come exactly once and in this order,
        // whether or not the hold was seen through.
        Assert.Equal([Sounds.Hold, Sounds.LetGo], heard);
        Assert.Equal(Vector3.One, visual.Transform.LocalScale);
    }

    [Fact]
    public void AWrappingFillRunsThroughFullAndStartsAgain()
    {
        var visual = StateButton("Upgrade");
        Show(WidePage(visual));
        visual.SetFillAmount(0.8f);
        List<float> seen = [];

        // Wrapping from 0.8 to 0.3 goes up through 1 and on from 0, a way of 0.5 in all, where a
        // plain tween would simply fall.
        visual.TweenFillAmount(0.3f, wrapAround: true);
        // The step comes after each reading, so the first reading is from before any step and the
        // last from after 29. The amount is taken from the material, which is what gets drawn.
        for (var frame = 0; frame < 30; frame++, engine.Step())
            seen.Add(visual.Material!.GetFloat(ButtonVisualBase.FillInput));

        // A plain fall from 0.8 to 0.3 would never come above 0.85 or below 0.15, so these two
        // together prove the way round.
        Assert.Contains(seen, amount => amount > 0.85f);
        Assert.Contains(seen, amount => amount < 0.15f);
        Assert.Equal(0.3f, seen[^1], tolerance: 0.001);
    }

    [Fact]
    public void AMultipliedScrollViewOutrunsThePointerUntilItsGroupIsLocked()
    {
        // Far taller than the view, so that the drags cannot reach the end of the content and be
        // cut short.
        var content = Box().Size(9000);
        // Without inertia the content stops with the pointer, so the distance can be checked
        // exactly.
        var view = Scrolling(
                new ScrollRectDragMultiplied { ScrollFactor = new Vector2(1, 2), Inertia = false },
                content,
                Axis.Vertical
            )
            .With(new ScrollRectInteractable());
        var group = Show(Layer(Layers.Screen, view)).As<CanvasGroup>();

        engine.DragBy(view, new Vector2(0, 120));
        // Locked only for the second drag. The group is open again before the check, so the view
        // is also seen after unlocking.
        group.Interactable = false;
        engine.DragBy(view, new Vector2(0, 120));
        group.Interactable = true;

        // A total of 440, read once after both drags.
        Assert.Equal(110 * 2 * 2, content.RectTransform.AnchoredPosition.Y, tolerance: 1);
        // Only the vertical axis was asked for, and the horizontal one must stay off although it
        // has a factor of its own.
        Assert.Equal((false, true), (view.Horizontal, view.Vertical));
    }

    /// <summary>
    /// Returns the root so that a caller can keep hold of it. The 0.4 seconds belong to the time of
    /// the test, as in the sum for the spinning icon.
    /// </summary>
    T Show<T>(T root)
        where T : ISceneNode
    {
        engine.Add(root);
        engine.Advance(0.4);
        return root;
    }

    /// <summary>
    /// The wait lets presses, openings and fades finish, so that the picture does not catch them
    /// halfway.
    /// </summary>
    void Picture(string name)
    {
        engine.Advance(0.3);
        engine.Screenshot(name);
    }
}
