namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>Binds the settings and the choice of their defaults.</summary>
public sealed class SettingsInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<SettingsService>();
        bindings.Single<DeviceScalingService>();
    }
}
