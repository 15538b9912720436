namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The model of a stand-in that has nothing to show.</summary>
public sealed record DummyCardModel;
