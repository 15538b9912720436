/*
 * Checks that list containers reuse their row views and keep the player's place when the list is
 * resized, reflowed or turned. ShortList makes a view per model, while LongList keeps a small
 * window of views and moves them as it scrolls. Tests set a model, step the engine so that layout
 * can settle, then read the visible rows through Shown. The long lists all come from LongListOf,
 * with rows 100 units tall.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public class ContainerTests
{
    static readonly Template<RowView> Row = new(_ => SceneObject.CreateRect("Row"));

    [Fact]
    public void AListReusesItsHiddenViewsBeforeItMakesNewOnes()
    {
        using var engine = new TestEngine();
        // The list starts with a heading, which is no row, and one ready-made row that it can take
        // over.
        var root = SceneObject.CreateRect("List").WithChildren(SceneObject.CreateRect("Heading"), Row.Build());
        var list = engine.Add(root.Add(new ShortList { container = root.Transform, template = Row }));

        list.Model = new() { Models = ["a", "b", "c"] };
        var made = list.ActiveViewModels.ToList();
        list.Model = new() { Models = ["d"] };
        Assert.Equal(["d"], Shown(root));

        engine.Run(list.TransitionToModel(new() { Models = ["e", "f", "g"] }));
        Assert.Equal(["e", "f", "g"], Shown(root));
        Assert.Equal(made, list.ActiveViewModels);
        // The heading and three rows make four, so neither the ready-made row nor the hidden ones
        // were left over beside new views.
        Assert.Equal(4, root.Transform.Children.Count);
    }

    [Fact]
    public void AListOfTwoThousandRowsKeepsOnlyAWindowOfViews()
    {
        using var engine = new TestEngine();
        var list = engine.Add(LongListOf(550));
        list.Model = new() { Models = [.. Enumerable.Range(0, 2000).Select(number => $"{number}")] };
        engine.Step(2);
        Assert.Equal(Enumerable.Range(0, 10).Select(number => $"{number}"), Shown(list));

        list.scrollRect!.VerticalNormalisedPosition = 0;
        engine.Step(2);

        // Eight rows are shown at the very end, though the ten views still exist, because no
        // models follow 1999.
        Assert.Equal(Enumerable.Range(1992, 8).Select(number => $"{number}"), Shown(list));
        Assert.Equal(10, list.contentContainer.Children.Count);
        var last = list.GetOrderedViewModels().Single(view => view.Model == "1999");
        Assert.Equal(list.RectTransform.Rect.YMin, last.RectTransform.BoundsIn(list.Transform).YMin, 0.5f);
    }

    [Fact]
    public void ASingleRowCanBeTheOneToStartAt()
    {
        using var engine = new TestEngine();
        var list = engine.Add(LongListOf(550));

        // One row of 100 in a view of 550 leaves no distance to scroll, so a position worked out
        // as a share of that distance must not become 0/0.
        list.Model = new() { Models = ["only"], StartingModelIndex = 0 };
        engine.Step(2);

        Assert.Equal(["only"], Shown(list));
        Assert.False(float.IsNaN(list.contentContainer.AnchoredPosition.Y));
    }

    [Fact]
    public void AListThatChangesItsSizeStaysWhereThePlayerIs()
    {
        using var engine = new TestEngine();
        var list = engine.Add(LongListOf(550));
        list.Model = new()
        {
            Models = [.. Enumerable.Range(0, 200).Select(number => $"{number}")],
            StartingModelIndex = 199,
        };
        engine.Step(2);
        Assert.Contains("199", Shown(list));

        // This model has no starting index, so the place after resizing must come from the scroll
        // position and not from a second jump to 199.
        list.Model = new() { Models = list.Model.Models };
        list.RectTransform.SizeDelta = new(100, 300);
        engine.Step(3);
        Assert.Equal(0, list.scrollRect!.VerticalNormalisedPosition, 0.001f);

        list.scrollRect.VerticalNormalisedPosition = 1;
        list.RectTransform.SizeDelta = new(100, 700);
        engine.Step(3);

        Assert.Contains("0", Shown(list));
    }

    [Fact]
    public void AListThatFillsItsLinesKeepsWhatIsInViewAtAnyWidth()
    {
        using var engine = new TestEngine();
        var list = engine.Add(LongListOf(550));
        list.fillsLines = true;
        list.Model = new() { Models = [.. Enumerable.Range(0, 201).Select(number => $"{number}")] };
        engine.Step(2);
        // At one row a line, an offset of 6000 shows rows from 60 on, so row 62, at 6200 to 6300,
        // is fully in view.
        list.contentContainer.AnchoredPosition = new(0, 6000);
        engine.Step(2);
        var view = list.GetOrderedViewModels().Single(row => row.Model == "62");

        Resize(300, 400);
        Assert.Equal("62", view.Model);
        var bounds = view.RectTransform.BoundsIn(list.Transform);
        Assert.Equal(bounds, bounds.Intersect(list.RectTransform.Rect));
        Assert.Equal(67 * 100, list.contentContainer.Rect.Height);

        Resize(100, 550);
        Assert.Equal(6000, list.contentContainer.AnchoredPosition.Y, 0.1f);

        // All of it has room for a while.
        list.scrollRect!.VerticalNormalisedPosition = 0;
        engine.Step(2);
        // Thirty rows a line need seven lines, or 700 units, which fit in 800. The position loses
        // its meaning here, yet narrowing must bring back the end of the list.
        Resize(3000, 800);
        Resize(100, 550);
        Assert.Equal(0, list.scrollRect.VerticalNormalisedPosition, 0.001f);

        void Resize(float width, float height)
        {
            list.contentContainer.SetSize(Axis.Horizontal, width);
            list.RectTransform.SizeDelta = new(width, height);
            engine.Step(3);
        }
    }

    [Fact]
    public void AListThatIsTurnedKeepsItsPlace()
    {
        using var engine = new TestEngine();
        var list = engine.Add(LongListOf(400));
        list.Model = new() { Models = [.. Enumerable.Range(0, 201).Select(number => $"{number}")] };
        engine.Step(2);
        // Halfway through 201 rows, the middle of the view falls on row 100, which must stay
        // visible after the turn.
        list.scrollRect!.VerticalNormalisedPosition = 0.5f;
        engine.Step(2);

        list.Turn(ListDirection.Horizontal);
        list.RectTransform.SizeDelta = new(600, 100);
        engine.Step(3);

        Assert.Equal(0.5f, list.scrollRect.HorizontalNormalisedPosition, 0.01f);
        Assert.Contains("100", Shown(list));
    }

    static LongList LongListOf(float height)
    {
        // Content hangs from the top centre, so a growing Y offset scrolls towards later rows.
        var content = SceneObject.CreateRect("Content").RectTransform;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new(0.5f, 1), new(0.5f, 1), new(0.5f, 1));
        var root = SceneObject.CreateRect("List").WithChildren(content);
        root.RectTransform.SizeDelta = new(100, height);
        return root.Add(
            new LongList
            {
                scrollRect = root.Add(new ScrollView { Content = content }),
                contentContainer = content,
                viewportContainer = root.RectTransform,
                template = Row,
                direction = ListDirection.Vertical,
            }
        );
    }

    /// <summary>
    /// Spare views are inactive and so left out, which is why a list that shrank to one model
    /// yields one row.
    /// </summary>
    static IEnumerable<string?> Shown(ISceneNode list) =>
        list.GetComponentsInChildren<RowView>().Select(row => row.Model);

    sealed class RowView : Component, IViewModel<string>
    {
        public string Model { get; set; } = "";
    }

    sealed class ShortList : BaseContainerViewModel<RowView, BaseContainerModel<string>, string>;

    sealed class LongList
        : BaseLargeCapacityContainerViewModel<RowView, BaseLargeCapacityContainerModel<string>, string>;
}
