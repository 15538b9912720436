/*
 * Draws a trait's reach by matching offsets wired in the template with the entries of a
 * DiagramModel. The diagram switches the panel and hands each wired view its own small model, and
 * the cell and arrow views then switch one icon for each flag.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A small grid around a card. Its template decides which cells it can draw.</summary>
public sealed class DiagramViewModel : ViewModel<DiagramModel>
{
    public SceneObject? panel;
    /// <summary>
    /// Pairs an offset from the card with the view drawn there, where (0, 0) is the card itself. An
    /// offset in the model that has no pair here is not drawn.
    /// </summary>
    public List<(Vector2Int Position, DiagramPositionViewModel View)> positions = [];
    public List<(Vector2Int Position, DiagramArrowViewModel View)> arrows = [];

    public static IReadOnlyDictionary<string, DiagramModel> StaticTestData =>
        new Dictionary<string, DiagramModel>
        {
            ["Example"] = new(
                new()
                {
                    Positions =
                    [
                        new() { Position = "Self" },
                        new() { Position = "L", IsAffected = true },
                        new() { Position = "F", IsAffected = true },
                        new() { Position = "R", IsAffected = true },
                        new() { Position = "B", IsContributing = true },
                    ],
                }
            ),
        };

    protected override void OnModelChanged(DiagramModel model)
    {
        panel?.SetActive(model.Show);
        // A wired cell that the model does not list gets a blank model instead of being skipped.
        // Otherwise it would keep the icons of the trait shown before.
        foreach (var (position, view) in positions)
            view.OrNull()?.Model = model.Positions.GetValueOrDefault(position) ?? new();
        foreach (var (position, view) in arrows)
            view.OrNull()?.Model = model.Arrows.GetValueOrDefault(position) ?? new();
    }
}

/// <summary>One cell of a diagram.</summary>
public sealed class DiagramPositionViewModel : ViewModel<DiagramPositionModel>
{
    public SceneObject? isSelfIcon;
    public SceneObject? isAffectedIcon;
    public SceneObject? isContributingIcon;

    public static IReadOnlyDictionary<string, DiagramPositionModel> StaticTestData =>
        new Dictionary<string, DiagramPositionModel>
        {
            ["Self"] = new(IsSelf: true),
            ["Affected"] = new(IsAffected: true),
            ["Contributing"] = new(IsContributing: true),
        };

    protected override void OnModelChanged(DiagramPositionModel model)
    {
        // The flags can be combined: a card whose trait affects its own cell shows the self and
        // affected icons together.
        isSelfIcon?.SetActive(model.IsSelf);
        isAffectedIcon?.SetActive(model.IsAffected);
        isContributingIcon?.SetActive(model.IsContributing);
    }
}

/// <summary>One arrow of a diagram.</summary>
public sealed class DiagramArrowViewModel : ViewModel<DiagramArrowModel>
{
    public SceneObject? isOutwardIcon;
    public SceneObject? isInwardIcon;
    public SceneObject? isLongIcon;

    public static IReadOnlyDictionary<string, DiagramArrowModel> StaticTestData =>
        new Dictionary<string, DiagramArrowModel>
        {
            ["Outward"] = new(IsOutward: true),
            ["Inward"] = new(IsInward: true),
            ["Long"] = new(IsOutward: true, IsLong: true),
        };

    protected override void OnModelChanged(DiagramArrowModel model)
    {
        // DiagramModel marks an arrow as long when either axis exceeds 1, so an affected cell at
        // (2, 0) shows the outward and long icons together, and one at (1, 1) only the outward
        // one.
        isOutwardIcon?.SetActive(model.IsOutward);
        isInwardIcon?.SetActive(model.IsInward);
        isLongIcon?.SetActive(model.IsLong);
    }
}
