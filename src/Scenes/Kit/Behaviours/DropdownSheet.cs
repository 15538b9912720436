namespace QuillmoorGames.Velk.Scenes;

/// <summary>Sizes a dropdown's open list to its items, and hangs it below the dropdown or, near the bottom of the screen, above.</summary>
sealed class DropdownSheet(RectTransform items, float tallest) : Component
{
    bool placed;

    protected override void OnEnabled() => placed = false;

    protected override void OnLateUpdate()
    {
        if (!placed)
            Place();
        placed = true;
    }

    void Place()
    {
        Layout.RebuildNow(items);
        var height = MathF.Min(tallest, items.Rect.Height) + 2 * Space.Small;
        var field = (RectTransform)Transform.Parent!;
        var screen = this.GetComponentInParent<Canvas>()!.Root.RectTransform;
        var fitsBelow = field.BoundsIn(screen).YMin - height > screen.Rect.YMin + Space.Margin;

        RectTransform.SetSize(Axis.Vertical, height);
        RectTransform.AnchoredPosition = new Vector2(
            0,
            fitsBelow ? -field.Rect.Height - Space.Small : height + Space.Small
        );
    }
}
