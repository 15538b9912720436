namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>On whatever lies over the map. While it is there, it hides each name of a place that it would cut off.</summary>
sealed class MapCover : Component
{
    static readonly List<MapCover> Present = [];

    /// <summary>On the screen. Worked out once a frame, whatever the number of names.</summary>
    Rect area;

    /// <summary>Whether nothing lies over the name.</summary>
    public static bool Clears(Rect name)
    {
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
