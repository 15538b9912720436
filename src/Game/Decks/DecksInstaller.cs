namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>Binds the player's decks.</summary>
public sealed class DecksInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<DeckService>();
}
