using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public sealed class FittingTests : IDisposable
{
    readonly TestEngine engine = Studio.Open();

    public void Dispose() => engine.Dispose();

    [Theory]
    [InlineData(7, 200)]
    [InlineData(2, 400)]
    public void A_grids_cells_share_out_its_size_however_few_they_are(int children, float height)
    {
        var grid = new GridLayoutGroup { Constraint = GridConstraint.FixedColumnCount, ConstraintCount = 3 };
        Show(Sized(600, 400, grid, new GridLayoutGroupMaximiseCellSize()).WithChildren(Cells(children)));

        Assert.Equal(new(200, height), grid.CellSize);
    }

    [Fact]
    public void A_responsive_grid_follows_the_window_round()
    {
        var grid = new ResponsiveGridLayoutGroup
        {
            overridenCellSizePortrait = new(0.5f, 100),
            overridenCellSizeLandscape = new(0.25f, 100),
            usePercentageWidth = true,
        };
        Show(Sized(800, 400, grid).WithChildren(Cells(4)));
        Assert.Equal(new(400, 100), grid.Transform.Children[0].RectTransform.Rect.Size);

        engine.Platform.Size = new(960, 540);
        engine.Step(3);
        Assert.Equal(new(200, 100), grid.Transform.Children[0].RectTransform.Rect.Size);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 4)]
    public void A_part_is_scaled_to_fit_or_to_cover_its_parent(bool cover, float scale)
    {
        var part = Sized(200, 100, new ScaleTransformToFitParent { expandToFill = cover });
        Show(Sized(400, 400).WithChildren(part));

        Assert.Equal(scale, part.Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public void Followers_keep_up_with_what_they_follow()
    {
        var leader = Sized(300, 50).RectTransform;
        var copy = Sized(10, 10, new CopyRectTransformSize { other = leader, copyWidth = true }).RectTransform;
        var filler = Sized(10, 10, new ExpandRectTransform { maxSize = new(350, float.PositiveInfinity) });
        var rest = Sized(0, 0, new MirrorRectTransformAnchor { other = leader }).RectTransform;
        Show(Sized(400, 400).WithChildren(leader, copy, filler, rest));

        (leader.SizeDelta, leader.AnchorMin) = (new(120, 50), new(0.3f, 0.5f));
        engine.Step(2);

        Assert.Equal(new(120, 10), copy.SizeDelta);
        Assert.Equal(new(350, 400), filler.RectTransform.Rect.Size);
        Assert.Equal((0, 0.3f), (rest.AnchorMin.X, rest.AnchorMax.X));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(130, 1)]
    [InlineData(260, 2)]
    public void A_dragged_pager_comes_to_rest_on_a_page(float pixels, int page)
    {
        var pages = Enumerable.Range(0, 5).Select(_ => Box().Size(600, 300).Solid()).ToList();
        var pager = Scrolling(new PaginatedScroller(), Row(pages).Spaced(0), Axis.Horizontal);
        Show(Sized(600, 300).WithChildren(pager));
        pager.ScrollTo(pages[1], instant: true);
        engine.Step(2);

        engine.Hover(Screen.Size / 2 + new Vector2(140, 0));
        engine.Press();
        engine.Glide(engine.PointerPosition - new Vector2(pixels, 0));
        engine.Advance(1);
        engine.Lift();
        engine.Advance(6);

        Assert.Equal(pages[page], engine.Run(pager.FocusedChild.FirstValue()));
        Assert.Equal(Screen.Size.X / 2, pages[page].RectTransform.ScreenRect().Centre.X, 1f);
    }

    static SceneObject Sized(float width, float height, params Component[] components) =>
        SceneObject.CreateRect("Part", components).Also(part => part.RectTransform.SizeDelta = new(width, height));

    static IEnumerable<SceneObject> Cells(int count) => Enumerable.Range(0, count).Select(_ => Sized(1, 1));

    void Show(SceneObject part)
    {
        engine.Add(Layer(Layers.Screen, part));
        engine.Step(3);
    }
}
