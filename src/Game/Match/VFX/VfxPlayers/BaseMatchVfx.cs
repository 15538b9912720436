using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>A whole effect, which the service takes from a pool and gets back when it is disposed.</summary>
public abstract class BaseMatchVfx : IndexedBaseMatchVfx
{
    /// <summary>A formula for the speed, in which {0} is the number of repeats.</summary>
    public string? speedBasedOnRepeatsExpression;

    /// <summary>Leaves the effect out once it has been repeated this often; zero is never.</summary>
    public int skipAfterRepeats;

    /// <summary>Also finds cards that are neither on the board nor in a hand.</summary>
    public bool includeOutOfPlayCards;

    readonly SerialDisposable pendingDisposal = new();

    public float Speed { get; private set; } = 1;

    public bool Skip { get; private set; }

    /// <summary>Whether this play is left out and nothing else will dispose the effect.</summary>
    protected virtual bool EndsWhenShown => Skip && CanSkip;

    protected virtual bool CanSkip => true;

    /// <summary>Shows the effect once its handlers have loaded.</summary>
    public async Task Play(Parameters parameters)
    {
        await Wait.All(PropertyTableHandlers.Select(handler => handler.WaitForFinishedLoading()));
        if (IsDestroyed)
            return;

        if (EndsWhenShown)
        {
            Dispose();
            return;
        }

        this.SetActive(true);
        await PlayNow(parameters);
    }

    public override PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director) =>
        Skip && CanSkip
            ? null
            : director.MakePlayableGraphEntry(PlayableDirector, new() { DisposeAction = Dispose, Speed = Speed });

    public override void Dispose()
    {
        pendingDisposal.Disposable = null;
        Release();
        MatchVfxService?.DisposeVfx(this);
    }

    protected override Task SetupAsIndex(Parameters parameters, int index)
    {
        pendingDisposal.Disposable = null;
        if (includeOutOfPlayCards)
            parameters[VFXParameters.IncludeOutOfPlayCards] = true;

        Speed = parameters.GetSpeed(speedBasedOnRepeatsExpression);
        Skip = skipAfterRepeats > 0 && parameters.GetParam<int>(VFXParameters.RepeatCount) >= skipAfterRepeats;
        return Task.CompletedTask;
    }

    protected virtual Task PlayNow(Parameters parameters) => Task.CompletedTask;

    /// <summary>Disposes the effect on the first frame on which a condition holds.</summary>
    protected void DisposeWhen(Func<bool> isDone) => pendingDisposal.Disposable = Watcher.When(isDone, Dispose);

    protected override void OnDestroyed() => pendingDisposal.Dispose();
}
