namespace QuillmoorGames.Velk.Scenes;

/// <summary>Keeps what the player looks at in a scrolled column where it is, when that becomes another number of columns.</summary>
sealed class ReadingPlace(SideBySide column) : Component
{
    /// <summary>The child that begins nearest to the view's top, and how far above that.</summary>
    (int Child, float Passed) place;
    int columns;

    protected override void OnStart()
    {
        if (this.GetComponentInParent<ScrollView>() is { } list)
            list.ValueChanged.Subscribe(_ => Follow(list)).AddTo(this);
    }

    void Follow(ScrollView list)
    {
        var children = Transform
            .Children.OfType<RectTransform>()
            .Where(child => child.SceneObject.ActiveSelf && child.Rect.Height > 0)
            .ToList();
        if (children is [])
            return;

        if (columns > 0 && columns != column.Columns && place.Child < children.Count)
        {
            list.Content!.AnchoredPosition += new Vector2(0, place.Passed - Passed(children[place.Child]));
            list.VerticalNormalisedPosition = Maths.Clamp01(list.VerticalNormalisedPosition);
        }

        columns = column.Columns;
        place = children.Select(Passed).Index().MinBy(child => MathF.Abs(child.Item));

        float Passed(RectTransform child) => child.BoundsIn(list.Viewport).Max.Y - list.Viewport.Rect.Max.Y;
    }
}
