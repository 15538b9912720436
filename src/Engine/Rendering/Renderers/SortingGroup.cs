namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Makes everything beneath it sort as one thing. Inside, layer and order count first, then the hierarchy's order.</summary>
public sealed class SortingGroup : Component, IDrawScope
{
    public string SortingLayer { get; set; } = SortingLayers.Default;
    public int SortingOrder { get; set; }

    /// <summary>Whether distance from the camera outranks the hierarchy's order inside the group.</summary>
    public bool SortsByDepth { get; set; }
}
