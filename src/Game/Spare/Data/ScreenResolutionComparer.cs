/*
 * Treats display modes of equal width and height as one, ignoring their other properties.
 */
namespace QuillmoorGames.Velk.Game.Settings;

/// <summary>Compares display modes by size alone.</summary>
public sealed class ScreenResolutionComparer : IEqualityComparer<ScreenResolution>
{
    public bool Equals(ScreenResolution x, ScreenResolution y) => x.Height == y.Height && x.Width == y.Width;

    /// <summary>
    /// 1920x1080 and 1080x1920 share a hash; Equals tells them apart.
    /// </summary>
    public int GetHashCode(ScreenResolution resolution) => resolution.Height ^ resolution.Width;
}
