namespace QuillmoorGames.Velk.Game.Attributes;

/// <summary>Tells tools that inspect authored data that a text is the tag of scene objects.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ObjectTagAttribute : Attribute;
