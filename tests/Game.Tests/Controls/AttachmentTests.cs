using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

/// <summary>The small components that tie one object to another.</summary>
public sealed class AttachmentTests : IDisposable
{
    readonly TestEngine engine = Studio.Open();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void A_press_that_is_passed_on_fills_a_buttons_hold_and_clicks_it()
    {
        var button = PrimaryButton("Hold").Size(300, 120).At(Anchor.Top);
        var hold = button.As(new ButtonHoldInput { button = button, HoldDuration = 2 });
        var standIn = Box()
            .Size(300)
            .At(Anchor.Centre)
            .Solid()
            .With(new ButtonOnClickPasser { buttonToPassTo = button });
        engine.Add(Layer(Layers.Screen, button, standIn));
        engine.Step(2);
        var (amount, clicks) = (0f, 0);
        hold.HoldAmount.Subscribe(value => amount = value);
        button.Clicked.Subscribe(_ => clicks++);

        engine.Hold(Screen.Size / 2, 1);
        Assert.Equal(0.5f, amount, 0.05f);

        engine.Advance(1.1);
        Assert.Equal((0, 1), (amount, clicks));
    }

    [Fact]
    public void Nested_parts_sort_with_their_canvas_wherever_it_goes()
    {
        var canvas = Part(new Canvas())
            .With(new CanvasOverrideButInheritSorting { takeSortingOrder = true, addSortingOrder = 2 });
        var group = Part(new SortingGroup())
            .With(new SortingGroupInheritFromCanvas { takeSortingOrder = true, addSortingOrder = 1 });
        var outer = engine.Add(Layer(Layers.Screen, canvas.WithChildren(group)));
        engine.Step();

        outer.OnLayer(Layers.Bars, order: 10);
        engine.Step(3);

        Assert.Equal((Layers.Bars, 12), (canvas.SortingLayer, canvas.SortingOrder));
        Assert.Equal((Layers.Bars, 13), (group.SortingLayer, group.SortingOrder));
    }

    [Fact]
    public void A_companion_cannot_be_active_without_its_leader()
    {
        var companion = engine.Add(new SceneObject("Companion"));
        var leader = engine.Add(new SceneObject("Leader", new SetObjectActivenessOnEnable { other = [companion] }));

        leader.SetActive(false);
        companion.SetActive(true);
        Assert.False(companion.ActiveSelf);

        leader.SetActive(true);
        Assert.True(companion.ActiveSelf);
    }

    [Fact]
    public void A_panel_and_a_shade_leave_the_focused_element_clear_from_the_bottom()
    {
        var focus = new UIFocusService();
        using var services = Container.Build(bindings => bindings.Instance(focus), engine.Services);
        var panel = Part(new AdjustRectTransformForFocusUI { id = "hand" }).Hidden();
        var shade = Part(new Image())
            .As(
                new FtuePopupBackgroundController
                {
                    id = "hand",
                    cutoutType = CutoutType.FromBottom,
                    material = new(),
                }
            )
            .Hidden();
        engine.Add(Layer(Layers.Screen, panel, shade));
        foreach (var part in new Component[] { panel, shade })
        {
            services.Inject(part);
            part.SetActive(true);
        }

        focus.Add("hand", new(0.2f, 0.25f, 0.1f, 0.25f));

        var material = shade.GetComponent<Image>()!.Material!;
        Assert.Equal(new(0, 0.5f), panel.RectTransform.AnchorMin);
        Assert.Equal(
            (0, 1, 0.5f),
            (material.GetFloat("_MinY"), material.GetFloat("_MaxX"), material.GetFloat("_MaxY"))
        );
    }
}
