namespace QuillmoorGames.Velk.Game.Data;

public sealed partial class LocalGameDataService
{
    readonly CompositeDisposable settingsDisposables = [];

    /// <summary>Stops saving what the settings service changes, until the record is next published.</summary>
    public void DisposeSettings() => settingsDisposables.Clear();

    // The settings are not followed while they are being filled. They may adopt device defaults meanwhile,
    // which the record then picks up one by one; each of those publishes it again and comes back here.
    void BindSettings(LocalGameData save)
    {
        DisposeSettings();
        foreach (var setting in RememberedSetting.All)
            setting.Restore(settingsService, save);

        if (!loaded)
            return;

        var adopted = false;
        var following = false;
        foreach (var setting in RememberedSetting.All)
            setting.Follow(settingsService, save).Subscribe(_ => OnStored()).AddTo(settingsDisposables);

        following = true;
        if (adopted)
            Changed();

        void OnStored()
        {
            adopted = true;
            if (following)
                Changed();
        }
    }
}
