namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>The blur settings for each quality level. The first entry serves levels that have none.</summary>
public sealed class TranslucentImageDeviceScaling
{
    public List<QualityEntry> qualityEntries = [];

    public static void SelectQuality(BlurSource? translucentImageSource, QualityEntry qualityEntry)
    {
        if (!translucentImageSource.Exists())
        {
            EngineLog.Error("Missing TranslucentImageSource!");
            return;
        }

        translucentImageSource.BlurConfig = qualityEntry.BlurConfig;
        translucentImageSource.Downsample = qualityEntry.Downsample;
        translucentImageSource.MaxUpdateRate = MathF.Max(qualityEntry.MaxUpdateRate, 0);
        translucentImageSource.ForceOneUpdate |= qualityEntry.MaxUpdateRate <= 0;
    }

    public void UpdateBasedOnQuality(BlurSource? translucentImageSource, int qualityLevel)
    {
        if (qualityEntries.Count == 0)
            return;

        var name = QualitySettings.Names.ElementAtOrDefault(qualityLevel);
        SelectQuality(translucentImageSource, qualityEntries.Find(entry => entry.Quality == name) ?? qualityEntries[0]);
    }

    /// <summary>The settings of one named level. A rate of zero blurs once and keeps that picture.</summary>
    public sealed record QualityEntry(
        string Quality,
        BlurConfig BlurConfig,
        float MaxUpdateRate = float.PositiveInfinity,
        int Downsample = 1
    );
}
