using QuillmoorGames.Velk.Game.UI;

namespace QuillmoorGames.Velk.Game.Match.VFX.Scripts;

/// <summary>Tells its image's material how high on the screen it is, so that the picture shifts as it scrolls.</summary>
public sealed class ParralaxDepthController : Component
{
    const float DepthAtEdge = 50;
    const float RotationPerDepth = 0.33f;

    protected override void OnUpdate()
    {
        if (Camera.Main is not { } camera)
            return;

        var height = Maths.Clamp(camera.WorldToViewportPoint(Transform.Position).Y * 2 - 1, -1, 1);
        this.GetComponent<Image>()
            ?.Material?.SetVector("_GyroRotation", new Vector2(-DepthAtEdge * height * RotationPerDepth, 0));
    }
}

/// <summary>Keeps a piece of interface over one side's score anchor on the board.</summary>
public sealed class ScorePositionHelper : Component
{
    public bool isPlayer;
    public Canvas? canvas;

    [Inject]
    ISlotLocator slotLocator = null!;

    protected override void OnUpdate()
    {
        if (
            Transform is RectTransform rect
            && canvas is not null
            && slotLocator.GetScoreTransform(isPlayer) is { } anchor
        )
            rect.AnchoredPosition = UiUtils.WorldToUISpace(canvas, anchor.Position);
    }
}

/// <summary>Stretches its object sideways by the screen's height over its width.</summary>
public sealed class ScreenRatioScale : Component
{
    protected override void OnStart() => Transform.LocalScale = new((float)Screen.Size.Y / Screen.Size.X, 1, 1);
}

/// <summary>Lets its scroll view scroll only along an axis on which the content overflows.</summary>
public sealed class ScrollRectController : Component
{
    ScrollView? view;
    bool scrollsHorizontally;
    bool scrollsVertically;
    int? childCount;

    protected override void OnStart()
    {
        view = this.GetComponent<ScrollView>();
        (scrollsHorizontally, scrollsVertically) = (view is { Horizontal: true }, view is { Vertical: true });
    }

    protected override void OnUpdate()
    {
        if (view?.Content is not { } content || content.Children.Count == childCount)
            return;

        childCount = content.Children.Count;

        // The content has not yet been laid out for its new children.
        Layout.RebuildNow(view.RectTransform);
        Layout.RebuildNow(content);
        view.Horizontal = scrollsHorizontally && content.Rect.Width > view.Viewport.Rect.Width;
        view.Vertical = scrollsVertically && content.Rect.Height > view.Viewport.Rect.Height;
        if (scrollsHorizontally && !view.Horizontal)
            view.HorizontalNormalisedPosition = 0;
        if (scrollsVertically && !view.Vertical)
            view.VerticalNormalisedPosition = 0;
    }
}
