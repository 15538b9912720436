namespace Games.Quillmoor.UIFramework.Responsive;

/// <summary>The shapes of screen that a layout can tell apart.</summary>
public enum ScreenType
{
    Any,
    Portrait,
    Landscape,
}

/// <summary>Tells the shape of the screen from the window's aspect.</summary>
public static class ScreenDetector
{
    public static ScreenType Current => Screen.Size.X > Screen.Size.Y ? ScreenType.Landscape : ScreenType.Portrait;

    /// <summary>The current type, then each change.</summary>
    public static IObservable<ScreenType> Types => Streams.Watch(() => Current);
}
