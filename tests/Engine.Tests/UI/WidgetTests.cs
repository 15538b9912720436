/*
 * Checks scroll views, text fields, sliders, toggles and the panels of Gui by working them as a
 * player would and reading their state back. The tests put their widgets on an overlay canvas, or
 * show a panel, in an engine of their own, and advance time where something moves by itself, such
 * as a list that coasts or springs back.
 */
using static Games.Quillmoor.Engine.Tests.UI.Stage;

namespace Games.Quillmoor.Engine.Tests.UI;

public sealed class WidgetTests : IDisposable
{
    readonly TestEngine engine = new();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void DraggingAListByAButtonScrollsItWithoutAClickAndItSpringsBack()
    {
        var clicks = 0;
        var row = Node(new Button(), new Image()).Sized(400, 1000);
        row.Clicked.Subscribe(_ => clicks++);
        var view = Node(new ScrollView { Content = row.RectTransform, Horizontal = false }, new RectMask())
            .Sized(400, 400)
            .WithChildren(row);
        engine.Add(Overlay(view));
        view.VerticalNormalisedPosition = 1;

        engine.Hover(view);
        engine.Press();
        engine.Glide(engine.PointerPosition - new Vector2(0, 150));
        // At its top the row, 1000 tall in a view of 400, lies at -300. Pulled down another 150
        // past its end, it gives way by only 55 to 70.
        Assert.InRange(row.RectTransform.AnchoredPosition.Y, -370, -355);
        engine.Lift();
        engine.Advance(1.5);
        Assert.Equal(1, view.VerticalNormalisedPosition, tolerance: 0.001);

        engine.DragBy(view, new Vector2(0, 100));
        var atRelease = view.VerticalNormalisedPosition;
        engine.Advance(0.3);

        Assert.True(view.VerticalNormalisedPosition < atRelease - 0.05f, "The list coasts on.");
        Assert.Equal(0, clicks);

        // The wheel need not be over the list.
        engine.Advance(2);
        var atRest = view.VerticalNormalisedPosition;
        // The list spans 70 to 470 across, so an x of 20 is outside it.
        engine.Wheel(new Vector2(20, 480), 3);
        engine.Advance(0.5);
        Assert.True(view.VerticalNormalisedPosition > atRest);
    }

    [Fact]
    public void AListStaysWhereItIsWhenTheScreenChangesItsSizeDuringADrag()
    {
        var rows = Node(new Image()).Sized(400, 3000);
        var view = Node(new ScrollView { Content = rows.RectTransform, Horizontal = false }).Sized(400, 400);
        engine.Add(Overlay(view.WithChildren(rows)));
        engine.Hover(view);
        engine.Press();
        engine.Glide(engine.PointerPosition + new Vector2(0, 150));
        var before = rows.RectTransform.AnchoredPosition.Y;

        engine.Platform.Size = new(1080, 1920);
        // Doubling the position keeps the pointer at the same place on the doubled screen, and the
        // further 90 are a jump that must not scroll the list. Later moves count again, one unit
        // for each pixel.
        engine.MovePointer(engine.PointerPosition * 2 + new Vector2(0, 90));
        engine.Advance(0.1);
        Assert.Equal(before, rows.RectTransform.AnchoredPosition.Y, tolerance: 0.01);

        engine.MovePointer(engine.PointerPosition + new Vector2(0, 40));
        Assert.Equal(before + 40, rows.RectTransform.AnchoredPosition.Y, tolerance: 0.01);
    }

    [Fact]
    public void AFieldIsEditedByKeysAndKeepsThemFromTheGame()
    {
        var label = Node(new Label());
        var field = Node(new InputField { textLabel = label, CharacterLimit = 8 }, new Image()).WithChildren(label);
        List<string> ended = [];
        field.EditEnded.Subscribe(ended.Add);
        engine.Add(Overlay(field));

        // The tab is dropped. Left and Shift+Left select b, which is cut, and Backspace removes
        // the whole emoji, leaving ac. Six of the typed characters then fit between the two before
        // the limit of 8, giving a<b>123c, with the tag kept as plain text.
        engine.Fill(field, "a😀b\tc");
        engine.PressKey(Key.Left);
        engine.PressKey(Key.Left, KeyModifiers.Shift);
        engine.PressKey(Key.X, KeyModifiers.Control);
        engine.PressKey(Key.Backspace);
        engine.Type("<b>123456");
        // Queued by hand and followed by a single step, so that WasPressed is read in the very
        // frame of the key.
        engine.Platform.Enqueue(new InputEvent(InputEventKind.KeyDown) { Key = Key.Escape });
        engine.Step();

        Assert.Equal(["a<b>123c"], ended);
        Assert.Equal("b", engine.Platform.Clipboard);
        Assert.False(Keyboard.WasPressed(Key.Escape) || engine.Platform.TextEntry);
    }

    [Fact]
    public void AFieldShowsTheWholeOfATextThatHasRoom()
    {
        var label = Node(new Label { Wrap = false }).Sized(200, 50);
        var field = Node(new InputField { textLabel = label }, new Image()).Sized(200, 50).WithChildren(label);
        engine.Add(Overlay(field));

        engine.Fill(field, new string('W', 25));
        engine.Step();
        // The long text pushes the label to the left, and the short one must undo that shift.
        Assert.True(label.RectTransform.AnchoredPosition.X < -100);

        engine.Fill(field, "Anna");
        engine.Step();
        Assert.Equal(0, label.RectTransform.AnchoredPosition.X);
    }

    [Fact]
    public void ASliderTakesItsValueBeforeItsRangeAndAGroupKeepsOneToggleOn()
    {
        // Initialisers run in order, so Value arrives while MaxValue still has its default and
        // must not be cut down to it for good.
        var slider = Node(
                new Slider
                {
                    Value = 7,
                    MaxValue = 10,
                    WholeNumbers = true,
                },
                new Image()
            )
            .Sized(500, 50);
        Toggle[] toggles = [Node(new Toggle { IsOn = true }), Node(new Toggle())];
        engine.Add(Overlay(slider, Node(new ToggleGroup()).WithChildren(toggles)));
        Assert.Equal(7, slider.Value);

        // The pointer ends 160 left of the centre: (250 - 160) / 500 of 10 is 1.8, which rounds to
        // 2.
        engine.DragBy(slider, new Vector2(-160, 0));
        toggles[1].OnSubmit();
        // A second submit would switch the toggle off, but the group keeps it on.
        toggles[1].OnSubmit();

        Assert.Equal(2, slider.Value);
        Assert.Equal([false, true], toggles.Select(toggle => toggle.IsOn));
    }

    [Fact]
    public void ADeveloperPanelAnswersItsCallsAndGoesWithItsOwner()
    {
        var (name, open, wins, speed) = ("Ada", false, 0, 0.2f);
        // The callback runs again and again, and each control returns its current value, so the
        // locals hold the state. Win exists only while open is true, and its click shows in the
        // label on the next run, as the label comes first.
        var panel = Gui.Show(() =>
        {
            Gui.Backdrop(Colour.Black);
            using var scroll = Gui.Scroll();
            name = Gui.TextField(name);
            open = Gui.Toggle(open, "More");
            speed = Gui.Slider(speed, 0, 1);
            using var row = Gui.Row();
            Gui.Label($"Wins: {wins}");
            if (open && Gui.Button("Win"))
                wins++;
        });

        engine.Fill("Ada", "Bo");
        engine.Click("More");
        engine.Click("Win");
        engine.UntilShown("Wins: 1");
        engine.Screenshot("developer-panel");
        panel.Dispose();
        engine.Step();

        Assert.Equal("Bo", name);
        Assert.False(engine.Shows("More"));
    }
}
