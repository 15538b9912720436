namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Binds the catalogue, the collection and the first sight of a card.</summary>
public sealed class CardsInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<CardDataService>();
        bindings.Single<CardCollectionService>();
        bindings.Single<NeverBeforeSeenService>();
    }
}
