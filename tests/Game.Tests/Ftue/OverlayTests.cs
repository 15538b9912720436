/*
 * Exercises the tutorial overlays together: darkening, highlights, popups, hand prompts and match
 * speech. Each test builds an OverlayRig, adds the screen objects it needs, then enters a stage or
 * calls a controller directly. Time is advanced by hand, so many checks sit just before or just
 * after a delay.
 */
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Ftue;

public class OverlayTests
{
    static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    [Fact]
    public void OnlyALiftedButtonCanBePressedThroughTheDarkening()
    {
        using var rig = new OverlayRig();
        var (wanted, other) = (PrimaryButton("1"), PrimaryButton("2"));
        var column = Column(wanted.With(new FtueDarkenMoveInHierarchy { Id = "wanted" }), other);
        rig.Add(Layer(Layers.Screen, column));
        rig.Step();
        // Places are taken before the darkening and compared during it, since lifting a button
        // must not shift it on screen. Rounding to whole units keeps tiny float differences from
        // failing the test.
        var places = Places();

        rig.Enter(
            new()
            {
                ButtonId = "wanted",
                Darkening = new() { Enabled = true },
            }
        );
        rig.Advance(0.5);
        Assert.True(rig.CanClick(wanted));
        Assert.False(rig.CanClick(other));
        Assert.Equal(places, Places());

        rig.Enter(null);
        rig.Advance(0.5);
        Assert.True(rig.CanClick(other));
        // The lifted button must return to its old slot as first child. Appending it on return
        // would swap the two buttons in the column.
        Assert.Equal([wanted.Transform, other.Transform], column.Transform.Children);

        int[] Places() =>
            [.. new[] { wanted, other }.Select(button => (int)MathF.Round(button.RectTransform.ScreenRect().Y))];
    }

    [Fact]
    public void ADelayedStageKeepsOnlyWhatItSharesWhileSomeoneElseHoldsTheDarkening()
    {
        using var rig = new OverlayRig();
        var overlay = rig.Get<IFtueDarkenOverlay>();
        IReadOnlyList<string> visible = [];
        using var watching = overlay.VisibleMeshIds.Subscribe(ids => visible = ids);
        // This request stands for another user of the darkening and keeps it on while the second
        // stage is still waiting.
        var request = overlay.SetActive();

        rig.Enter(
            new()
            {
                Darkening = new() { Enabled = true, ObjectsToIgnore = ["a", "b"] },
            }
        );
        rig.Enter(
            new()
            {
                Delay = 2,
                Darkening = new() { Enabled = true, ObjectsToIgnore = ["b", "c"] },
            }
        );
        // The first stage shows a and b, the waiting one b and c. Until the delay is over just the
        // shared b may stay visible: a is no longer wanted and c is not due yet.
        Assert.Equal(["b"], visible);

        // At 2.1 s the delay of 2 has passed, so the full list of the second stage applies even
        // after the other request is released.
        rig.Advance(2.1);
        request.Dispose();
        Assert.Equal(["b", "c"], visible);
    }

    [Fact]
    public void TheDarkeningCopiesTheCameraOfAVisibleIdBeforeTheOneForAll()
    {
        using var rig = new OverlayRig();
        var overlay = (FtueDarkenOverlay)rig.Get<IFtueDarkenOverlay>();
        var usual = overlay.SourceCamera;
        // The first camera serves the ids x and y. The second names no ids and so serves any id.
        var (special, general) = (Register("x", "y"), Register());

        // Although z comes first and the general camera would accept it, the specific match on y
        // wins. With z alone the general camera is used, and once that is inactive the overlay
        // falls back to its usual one.
        overlay.SetVisibleObjects(["z", "y"]);
        Assert.Same(special, overlay.SourceCamera);
        overlay.SetVisibleObjects(["z"]);
        Assert.Same(general, overlay.SourceCamera);
        general.SetActive(false);
        Assert.Same(usual, overlay.SourceCamera);

        Camera Register(params List<string> ids) =>
            rig.Add(new SceneObject("Source", new SetAsDarkeningCamera { specificIds = ids }).Add<Camera>());
    }

    [Fact]
    public void TheDarkeningIsScaledLikeTheCanvasThatRegistered()
    {
        using var rig = new OverlayRig();
        var overlay = (FtueDarkenOverlay)rig.Get<IFtueDarkenOverlay>();
        var scaler = new CanvasScaler { ReferenceResolution = new(640, 480) };

        rig.Add(Box().With(new Canvas(), scaler, new SetAsDarkeningScaler()));

        // The test steps no frame of its own before this check, so the scaler has to register as
        // its object is added.
        Assert.Equal(scaler.ReferenceResolution, overlay.canvasScaler.ReferenceResolution);
    }

    [Fact]
    public void AHighlightComesAfterItsStagesDelayUnlessTheStageHasPassed()
    {
        using var rig = new OverlayRig();
        var glow = Box().Hidden();
        rig.Add(new FtueHighlight { id = "purse", highlights = [glow] });
        var stage = new FtueUiSequenceStage { HighlightId = "purse", Delay = 1 };

        // The stage is left at 0.5 s, half way through its delay. The clock then runs to 1.5 s,
        // past the moment when the highlight was due, to show that the pending one was dropped.
        rig.Enter(stage);
        rig.Advance(0.5);
        rig.Enter(null);
        rig.Advance(1);
        Assert.False(glow.ActiveSelf);

        rig.Enter(stage);
        rig.Advance(1.1);
        Assert.True(glow.ActiveSelf);
        // A stage without a highlight id puts the glow out at once, with no frame or delay in
        // between.
        rig.Enter(new());
        Assert.False(glow.ActiveSelf);
    }

    [Fact]
    public void APopupOnStandbyIsReusedAndNeverLeftBehind()
    {
        using var rig = new OverlayRig();
        var popups = rig.Get<IFtuePopupController>();
        var first = popups.ShowPopup(new() { StayUntilNextPopup = true }, out _);
        var second = popups.ShowPopup(new() { StayUntilNextPopup = true }, out var newer);

        // Both popups have been told to stay, so disposing of them does not clear the screen. The
        // older one gives way to the newer, which remains on standby.
        first.Dispose();
        second.Dispose();
        rig.Advance(1);
        Assert.Equal(newer, Assert.Single(rig.Popups));

        // The next popup takes over the view on standby. Its model does not ask to stay, so
        // disposing of it leaves no popup at all.
        popups.ShowPopup(new(), out var reused).Dispose();
        rig.Advance(1);
        Assert.Same(newer, reused);
        Assert.Empty(rig.Popups);
    }

    [Fact]
    public void APopupFollowsOnlyTheLatestAnchorOfItsId()
    {
        using var rig = new OverlayRig();
        // Both anchors use the id "spot", and the one added later must win.
        var (old, latest) = (Anchor(y: 200), Anchor(y: 960));
        rig.Add(Layer(Layers.Screen, old, latest));
        rig.Enter(new() { Popup = new() { AnchorId = "spot" } });
        rig.Step(2);

        old.RectTransform.AnchoredPosition += new Vector2(0, 100);
        rig.Step(2);

        // The height is a fraction of the screen: 960 gives 0.5, so the old anchor would give
        // about 0.1 before its move and 0.16 after it. The tolerance of 0.01 is far too small to
        // confuse the two.
        Assert.Equal(0.5f, Assert.Single(rig.Popups).Model!.Anchor!.Value.Y, 0.01f);

        // The local function takes the short name Anchor, so the layout value has to be written
        // with its full name.
        static FtuePopupAnchor Anchor(float y) =>
            Part(new FtuePopupAnchor { Id = "spot" }).Size(2).At(Games.Quillmoor.Engine.UI.Anchor.Bottom, y: y);
    }

    [Fact]
    public void APopupCanBeClosedOnceAModelWithoutADelayHasReplacedOneWithIt()
    {
        using var rig = new OverlayRig();
        var closings = 0;
        rig.Get<IFtuePopupController>()
            .ShowPopup(
                new()
                {
                    Blocking = true,
                    Delay = 5,
                    OnClosed = () => closings++,
                },
                out var view
            );
        // The text is completed first, so that the ignored press below can be put down to the
        // delay and not to unfinished spelling.
        view!.animatedText!.SkipToEnd();
        view.OnCloseButtonPressed();
        Assert.Equal(0, closings);

        // The new model has no delay, so the five seconds of the old one must not go on blocking
        // the close button. Both callbacks raise the same counter, and the total must be exactly
        // 1.
        view.Model = new() { OnClosed = () => closings++ };
        view.OnCloseButtonPressed();
        Assert.Equal(1, closings);
    }

    [Fact]
    public void APopupSpellsItsTextAndTheFirstTapCompletesIt()
    {
        using var rig = new OverlayRig();
        var closings = 0;
        rig.Get<IFtuePopupController>()
            .ShowPopup(
                new()
                {
                    Blocking = true,
                    ContentLocString = "Drag a card from your hand to a slot on your own back row.",
                    OnClosed = () => closings++,
                },
                out var view
            );
        var text = view!.animatedText!.TextComponent!;
        var last = text.Text.Length - 1;
        // At 0.8 s the spelling is under way: the first character is opaque at 255 and the last is
        // still at 0.
        rig.Advance(0.8);
        rig.Screenshot("tutorial/spelling");
        Assert.Equal((255, 0), (TextFadeIn.GetCharacterAlpha(text, 0), TextFadeIn.GetCharacterAlpha(text, last)));

        // The first click brings the last character to 255 and leaves the popup open; it takes the
        // second click to close it.
        rig.Click(view.closeButton!);
        Assert.Equal((255, 0), (TextFadeIn.GetCharacterAlpha(text, last), closings));
        rig.Click(view.closeButton!);
        Assert.Equal(1, closings);
    }

    [Fact]
    public void RepeatingADelayedDragPromptDoesNotLoseTheHand()
    {
        using var rig = new OverlayRig();
        var prompts = (FtuePromptController)rig.Get<IFtuePromptController>();
        var card = rig.Add(new SceneObject("Card").Add<DraggableElement>());

        prompts.SetDragPrompt("lesson", card, Vector3.Forward, Second);
        rig.Advance(0.6);
        // The repeat comes 0.6 s into a one-second delay. At 1.2 s the hand must be visible, which
        // it would not be if the repeat had started the delay anew, as just 0.6 s would then have
        // passed.
        prompts.SetDragPrompt("lesson", card, Vector3.Forward, Second);
        rig.Advance(0.6);
        // A prompt belongs to the id that set it, so a removal under another id leaves it showing.
        prompts.RemoveDragPrompt("someone else");
        Assert.True(prompts.dragPrompt!.IsActiveAndEnabled);

        prompts.RemoveDragPrompt("lesson");
        Assert.False(prompts.dragPrompt.IsActiveAndEnabled);
    }

    [Fact]
    public void ADismissalDuringALineSkipsNoOther()
    {
        using var rig = new OverlayRig();
        var dialogue = new MatchDialogueSystem { speechTimingConfig = Speeches.Unhurried };
        var bubble = new MatchSpeechViewModel { text = Paragraph() };
        rig.Add(Layer(Layers.Screen, Part(bubble, bubble.text)).With(dialogue));
        dialogue.AssignSpeaker("guide", bubble);
        var script = new DynamicDialogueScript();
        // The speaker and the script are both in place before any line is posted, so the first
        // line can begin within the next frames.
        dialogue.UseScript(script);
        foreach (var line in new[] { "one", "two", "three" })
            script.PostFtueSpeech(new() { SpeakerId = "guide", ContentLocString = line }, false, forceShow: true);

        rig.Step(5);
        // One dismissal during "one" must end that line and no more. If it were still in force
        // when "two" began, the bubble would already have moved on to "three".
        BaseDialogueSystem.GlobalDismiss();
        rig.Step(5);

        Assert.Equal("two", bubble.text.Text);
    }
}
