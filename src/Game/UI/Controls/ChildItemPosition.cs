using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Where a container puts one of its children.</summary>
public struct ChildItemPosition
{
    [JsonConverter(typeof(Vec2Conv))]
    public Vector2 Position { get; set; }

    /// <summary>Degrees about the view axis.</summary>
    public float Rotation { get; set; }
    public float Scale { get; set; }

    public readonly ChildItemPosition Clone() => this;
}
