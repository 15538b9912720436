namespace QuillmoorGames.Velk.Scenes;

/// <summary>Has a scrolled column show what it was last scrolled to whenever its view gets another size.</summary>
sealed class ReadingPlace : Component
{
    /// <summary>The child that begins nearest to the view's top, and how far above that.</summary>
    (int Child, float Passed)? place;

    /// <summary>Where that put the content, in a view of this size. Anywhere else, it has been scrolled since.</summary>
    (Vector2 View, Vector2 Position) shown;

    protected override void OnStart()
    {
        if (this.GetComponentInParent<ScrollView>() is { Content: { } content } list)
            list.ValueChanged.Subscribe(_ => Follow(list, content)).AddTo(this);
    }

    void Follow(ScrollView list, RectTransform content)
    {
        var (view, children) = (
            list.Viewport.Rect,
            Transform
                .Children.OfType<RectTransform>()
                .Where(child => child.SceneObject.ActiveInHierarchy && child.Rect.Height > 0)
                .ToList()
        );
        if (view.Size != shown.View && place is { } kept && kept.Child < children.Count)
        {
            // The content may be springing back from where the other size left it.
            list.StopMovement();
            content.AnchoredPosition += new Vector2(0, kept.Passed - Passed(children[kept.Child]));
            list.VerticalNormalisedPosition = Maths.Clamp01(list.VerticalNormalisedPosition);
        }
        else if (place is null || content.AnchoredPosition != shown.Position)
            place = children is [] ? null : children.Select(Passed).Index().MinBy(child => MathF.Abs(child.Item));

        shown = (view.Size, content.AnchoredPosition);

        float Passed(RectTransform child) => child.BoundsIn(list.Viewport).Max.Y - view.Max.Y;
    }
}
