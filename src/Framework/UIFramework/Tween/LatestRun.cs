namespace Games.Quillmoor.UIFramework;

/// <summary>The cancellation of work of which only the latest run matters.</summary>
public sealed class LatestRun
{
    CancellationTokenSource? source;

    /// <summary>Whether a run has begun and was not cancelled. One that ends by itself is to cancel itself for this.</summary>
    public bool IsRunning => source is not null;

    /// <summary>Cancels the run in progress and gives the token of the next.</summary>
    public CancellationToken Begin()
    {
        Cancel();
        source = new();
        return source.Token;
    }

    public void Cancel()
    {
        using var old = source;
        source = null;
        old?.Cancel();
    }
}
