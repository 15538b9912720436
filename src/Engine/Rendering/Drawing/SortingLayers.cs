namespace Games.Quillmoor.Engine.Rendering;

/// <summary>The named layers that things are drawn in, back to front. A layer outranks any order within a layer.</summary>
public static class SortingLayers
{
    public const string Default = "Default";

    static string[] names = [Default];

    public static IReadOnlyList<string> Names => names;

    /// <summary>Sets the layers. The default layer is the rearmost unless it is listed.</summary>
    public static void Define(params string[] backToFront) =>
        names = backToFront.Contains(Default) ? [.. backToFront] : [Default, .. backToFront];

    public static bool Contains(string? name) => Array.IndexOf(names, name) >= 0;

    /// <summary>The place of a layer; an unknown name counts as the default layer.</summary>
    public static int IndexOf(string? name) =>
        Array.IndexOf(names, name) is >= 0 and var index ? index : Array.IndexOf(names, Default);
}
