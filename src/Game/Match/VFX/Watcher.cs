namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Polls for the moments that effects wait on.</summary>
static class Watcher
{
    /// <summary>Acts once, on the first frame on which the condition holds.</summary>
    public static IDisposable When(Func<bool> condition, Action action) =>
        Streams.EveryFrame().Where(_ => condition()).Take(1).Subscribe(_ => action());
}
