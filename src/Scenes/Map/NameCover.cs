namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>On a part that comes and goes over the map. No name of a place shows beside it that it would cut off.</summary>
sealed class NameCover : Component
{
    static readonly List<NameCover> Present = [];

    public static bool Touches(Rect name)
    {
        foreach (var cover in Present)
        {
            if (cover.SceneObject.RectTransform.ScreenRect().Overlaps(name))
                return true;
        }
        return false;
    }

    protected override void OnEnabled() => Present.Add(this);

    protected override void OnDisabled() => Present.Remove(this);
}
