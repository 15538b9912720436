namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>On whatever shows only while the hub's bars have given way to the map, which is then not dark where they were.</summary>
sealed class BarsAway : Component
{
    static int present;

    public static bool Any => present > 0;

    protected override void OnEnabled() => present++;

    protected override void OnDisabled() => present--;
}
