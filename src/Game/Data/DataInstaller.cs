using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.Data;

/// <summary>Binds the files, the local save and the account's own flags.</summary>
/// <param name="cluster">The cluster to play on, in place of the saved one.</param>
public sealed class DataInstaller(string? cluster = null) : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<FullDiskNotice>();
        bindings.Single<LocalFileFileIoHandler>();
        bindings.Single<JSONService>();
        bindings.Single<MemorySecureStore>();
        bindings.Single<LocalGameDataService>().OnCreated<LocalGameDataService>(ChooseCluster);
        bindings.Single<MiscAccountDataService>();
        bindings.Single<ServerLocalisationService>();
    }

    // The first to hear of the load, before anything turns to the saved cluster.
    void ChooseCluster(LocalGameDataService save)
    {
        if (cluster is not null)
            save.OnChanged.WhereNotNull().Take(1).Subscribe(_ => save.SetCluster(cluster));
    }
}
