namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Collects what the features expect the player to see soon, and steers the background download by it.</summary>
public interface IAssetPrioritisationService
{
    /// <summary>Follows a feature's wishes until disposed. Nothing is applied while any feature's are still null.</summary>
    IDisposable RegisterPrioritisationObservable(IObservable<AssetPrioritisationDefinition?> observable);
}
