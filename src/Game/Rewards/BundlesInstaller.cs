namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Binds the bundle catalogue and the showing of awarded bundles.</summary>
public sealed class BundlesInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<BundleService>();
        bindings.Single<AwardedBundleService>();
    }
}
