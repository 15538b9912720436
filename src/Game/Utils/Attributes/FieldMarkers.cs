namespace QuillmoorGames.Velk.Game.Attributes;

/// <summary>Tells tools that inspect authored data that a list holds routes.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SceneRouteInfoArrayAttribute : Attribute;
