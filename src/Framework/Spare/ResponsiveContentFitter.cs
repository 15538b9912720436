namespace Games.Quillmoor.UIFramework.Responsive;

/// <summary>A content size fitter that works on one shape of screen only.</summary>
public sealed class ResponsiveContentFitter : ContentSizeFitter
{
    public ScreenType restrictTo;

    public override void ApplyLayout(Axis axis)
    {
        if (restrictTo == ScreenType.Any || restrictTo == ScreenDetector.Current)
            base.ApplyLayout(axis);
    }

    protected override void OnStart() => ScreenDetector.Types.Subscribe(_ => MarkDirty()).AddTo(this);
}
