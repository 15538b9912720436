using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.Data;

/// <summary>Binds the files, the local save and the account's own flags.</summary>
public sealed class DataInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<LocalFileFileIoHandler>();
        bindings.Single<JSONService>();
        bindings.Single<MemorySecureStore>();
        bindings.Single<LocalGameDataService>();
        bindings.Single<MiscAccountDataService>();
        bindings.Single<ServerLocalisationService>();
    }
}
