using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Shows lines that stay a moment, and then fade. Each takes the place of the one before it.</summary>
public sealed class Notices
{
    readonly LatestRun latest = new();

    public void Show(BaseTween? notice)
    {
        if (notice is not null)
            Play(notice, latest.Begin()).Forget();
    }

    static async Task Play(BaseTween notice, CancellationToken token)
    {
        notice.SetActive(true);
        await notice.Play(true).WaitAsync(token).SuppressCancellation();
        notice.OrNull()?.SetActive(false);
    }
}
