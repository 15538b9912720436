using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>Shows the cluster and the version of the game in the label on or below its object.</summary>
public sealed class VersionText : Component
{
    [Inject]
    void Initialise(ILocalGameDataService localGameDataService) =>
        localGameDataService
            .GetCluster()
            .Where(cluster => !string.IsNullOrEmpty(cluster))
            .Subscribe(UpdateText)
            .AddTo(this);

    void UpdateText(string? cluster) =>
        this.GetComponentInChildren<Label>()?.Text = $"{cluster} - v{Device.AppVersion}";
}
