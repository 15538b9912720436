using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.UI.Tooltips;

/// <summary>Whether a tooltip is to open, close or toggle, and what it points at.</summary>
public class TooltipModel
{
    public bool? Show { get; set; }

    /// <summary>Toggles the tooltip when <see cref="Show"/> is null.</summary>
    public bool SwitchShow { get; set; }
    public RectTransform? Source { get; set; }
}

public enum TooltipPosition
{
    Above,
    Below,
    Left,
    Right,
}

/// <summary>A panel that opens on the first side of its source where it fits. It is a loader only to learn when its scene has the focus.</summary>
public abstract class TooltipViewModel<T> : ViewModel<T>, ILocationLoader, ITooltipViewModel
    where T : TooltipModel
{
    public TooltipOpener tooltipOpener = null!;
    public RectTransform? pointer;
    public Vector2 positionBuffer;
    public List<TooltipPosition> preferredPositions =
    [
        TooltipPosition.Below,
        TooltipPosition.Above,
        TooltipPosition.Left,
        TooltipPosition.Right,
    ];

    [Inject]
    ITooltipService tooltipService = null!;

    public IObservable<float?>? LoadingProgress => null;
    public IObservable<LocalisedString?>? LoadingText => null;

    public Task NavigateTo(Uri url, Parameters? parameters) => Task.CompletedTask;

    public Task NavigateAway(Uri url, Parameters? parameters, bool isDialog) => Task.CompletedTask;

    public void OnLoaded(Uri url, Parameters? parameters) { }

    public void OnFocusGained() => tooltipService.RegisterTooltip(this);

    public void OnFocusLost() => tooltipService.UnregisterTooltip(this);

    public void OnError(Exception exception) => GameLogger.WarningFormat("Error loading tooltip!\n{0}", exception);

    protected virtual void AfterModelChanged(T model) { }

    protected override void OnModelChanged(T model)
    {
        if (model.Show is { } show)
            (show ? tooltipOpener.Open() : tooltipOpener.Close()).Forget();
        else if (model.SwitchShow)
            tooltipOpener.OpenClose().Forget();
        AfterModelChanged(model);

        // Last, because a tooltip has its size only once it is shown and filled.
        if (tooltipOpener.IsOpen && (model.Show ?? model.SwitchShow))
            UpdatePosition(model.Source);
    }

    protected override void OnDestroyed() => tooltipService.UnregisterTooltip(this);

    /// <summary>The direction in which the tooltip extends from its source, and the turn of its arrow.</summary>
    static (Vector2 Outwards, float ArrowAngle) Geometry(TooltipPosition tooltipPosition) =>
        tooltipPosition switch
        {
            TooltipPosition.Above => (Vector2.Up, 180),
            TooltipPosition.Below => (Vector2.Down, 0),
            TooltipPosition.Left => (Vector2.Left, -90),
            TooltipPosition.Right => (Vector2.Right, 90),
            _ => throw new ArgumentOutOfRangeException(nameof(tooltipPosition)),
        };

    [Inject]
    void Initialise() => tooltipService.OnForceCloseCalled.Subscribe(_ => tooltipOpener.Close().Forget()).AddTo(this);

    void UpdatePosition(RectTransform? source)
    {
        if (!source.Exists() || Transform.Parent is not RectTransform parent)
            return;

        Layout.Flush();
        var area = source.BoundsIn(parent);
        var side = preferredPositions.FirstOrDefault(
            side => Fits(PointBeside(area, side), parent),
            TooltipPosition.Below
        );
        var (outwards, arrowAngle) = Geometry(side);
        RectTransform.AnchoredPosition = PointBeside(area, side);
        RectTransform.Pivot = Vector2.Half - outwards / 2;
        if (pointer is not null)
            (pointer.AnchorMin, pointer.AnchorMax, pointer.LocalEulerAngles) = (
                RectTransform.Pivot,
                RectTransform.Pivot,
                new(0, 0, arrowAngle)
            );
    }

    Vector2 PointBeside(Rect area, TooltipPosition side) =>
        area.Centre + Geometry(side).Outwards * (area.Size / 2 + positionBuffer);

    // The point must lie a whole tooltip's size inside every edge.
    bool Fits(Vector2 point, RectTransform parent) =>
        Vector2.LessThanOrEqualAll(Vector2.Abs(point) + RectTransform.Rect.Size, parent.Rect.Size / 2);
}
