/*
 * Recomputes the grid's cell size each frame from the rect's size, its padding and the number of
 * rows and columns. A flexible grid fixes no count to divide by, so it is left alone with a
 * warning.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Stretches the cells of the fixed-count grid on its object until they fill it.</summary>
public sealed class GridLayoutGroupMaximiseCellSize : Component
{
    protected override void OnUpdate()
    {
        if (!this.TryGetComponent(out GridLayoutGroup? grid))
            return;

        if (grid.Constraint == GridConstraint.Flexible)
        {
            GameLogger.WarningFormat(
                "GridLayoutGroupMaximiseCellSize does not work with {0} constraint!",
                grid.Constraint
            );
            return;
        }

        var lines = Math.Max(1, Transform.Children.Count / grid.ConstraintCount);
        // Twelve children in 3 fixed columns make 4 lines, so cells is (3, 4); with 3 fixed rows
        // it is (4, 3).
        Vector2 cells =
            grid.Constraint == GridConstraint.FixedColumnCount
                ? new(grid.ConstraintCount, lines)
                : new(lines, grid.ConstraintCount);
        grid.CellSize =
            (RectTransform.SizeDelta - new Vector2(grid.Padding.Horizontal, grid.Padding.Vertical)) / cells
            - grid.Spacing;
    }
}
