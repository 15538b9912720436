namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>On whatever lies over the map. While it is there, it hides each name of a place that it would cut off.</summary>
sealed class NameCover : Component
{
    static readonly List<NameCover> Present = [];

    /// <summary>On the screen. Worked out once a frame, whatever the number of names.</summary>
    Rect area;

    /// <summary>Whether the screen's edge cuts nothing off.</summary>
    public static bool IsOnScreen(Rect area)
    {
        var screen = new Rect(Vector2.Zero, Screen.Size);
        return screen.Contains(area.Min) && screen.Contains(area.Max);
    }

    /// <summary>Whether the whole name can be seen.</summary>
    public static bool Clears(Rect name)
    {
        if (!IsOnScreen(name))
            return false;

        foreach (var cover in Present)
        {
            if (cover.area.Overlaps(name))
                return false;
        }
        return true;
    }

    protected override void OnEnabled() => Present.Add(this);

    protected override void OnDisabled() => Present.Remove(this);

    protected override void OnLateUpdate() => area = SceneObject.RectTransform.ScreenRect();
}
