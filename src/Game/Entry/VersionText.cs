using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>Shows the cluster and the version of the game in the label on or below its object.</summary>
public sealed class VersionText : Component
{
    [Inject]
    void Initialise(ILocalGameDataService localGameDataService) =>
        localGameDataService.GetCluster().StartWith("").Subscribe(UpdateText).AddTo(this);

    // Until the cluster is known there is only half a line to read.
    void UpdateText(string? cluster)
    {
        if (this.GetComponentInChildren<Label>() is not { } label)
            return;

        label.Text = $"{cluster} - v{Device.AppVersion}";
        label.Enabled = !string.IsNullOrEmpty(cluster);
    }
}
