using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Game.Data;

/// <summary>What the top bar shows on a screen.</summary>
public sealed class TopBarConfig
{
    public IReadOnlyList<CurrencyEntry> Currencies { get; init; } = [];
    public bool ShowSettingsButton { get; init; } = true;

    /// <summary>One counter, and the icons that fly to it when its currency is awarded.</summary>
    public sealed record CurrencyEntry(string CurrencyId, FlyingObjectsConfig? FlyingObjectsConfig = null);
}
