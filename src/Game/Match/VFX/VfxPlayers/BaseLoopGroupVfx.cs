/*
 * Runs several channelling loops as one effect with no timeline of its own. Each set-up empties
 * the list and lets the subclass fill it through AddLoop and AddLoops; queueing, updates and
 * removal are then passed on to each loop in the list. Removal also starts a watch that disposes
 * the group once no loop is shown.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>An effect made of loops, which ends when the last of them has played out.</summary>
public abstract class BaseLoopGroupVfx : BaseMatchVfx
{
    /// <summary>The loops of this play, each with the flag that its parameters carry.</summary>
    readonly List<(VfxChannelling Loop, string? Flag)> loops = [];

    public override TimelinePlayer? PlayableDirector => null;

    /// <summary>
    /// Keeps Play from disposing the group when it counts as skipped; its end comes from the
    /// removal watch.
    /// </summary>
    protected override bool EndsWhenShown => false;

    public override void AddToDirector(IScenePlayableDirector director)
    {
        foreach (var (loop, _) in loops)
            loop.AddToDirector(director);
    }

    public override void UpdateParameters(Parameters parameters)
    {
        foreach (var (loop, flag) in loops)
            loop.UpdateParameters(Flagged(parameters, flag));
    }

    public override void AddRemovalToDirector(IScenePlayableDirector director)
    {
        foreach (var (loop, _) in loops)
            loop.AddRemovalToDirector(director);
        // With no loops the condition holds at once, so an empty group is disposed too.
        DisposeWhen(() => !loops.Exists(part => part.Loop.IsShown()));
    }

    protected sealed override async Task SetupAsIndex(Parameters parameters, int index)
    {
        await base.SetupAsIndex(parameters, index);
        // The effect is reused, so loops of the last play must go before new ones are added.
        loops.Clear();
        await SetupLoops(parameters);
    }

    protected abstract Task SetupLoops(Parameters parameters);

    protected Task AddLoop(VfxChannelling? loop, Parameters parameters, int index = 0, string? flag = null)
    {
        if (loop is null)
            return Task.CompletedTask;

        // Listed before its set-up is awaited, with its flag, so that later updates can carry the
        // same flag.
        loops.Add((loop, flag));
        return loop.ShowAndSetup(Flagged(parameters, flag), index);
    }

    protected Task AddLoops(
        ITemplate<VfxChannelling>? template,
        Transform? container,
        int count,
        Parameters parameters,
        string? flag = null
    ) =>
        template is null || container is null
            ? Task.CompletedTask
            : Wait.All(
                VfxParts.Show(container, count, template).Select((loop, i) => AddLoop(loop, parameters, i, flag))
            );

    static Parameters Flagged(Parameters parameters, string? flag)
    {
        if (flag is null)
            return parameters;

        // The loops share one set of parameters; writing the flag into a copy keeps it from
        // reaching the others.
        var copy = parameters.Clone();
        copy[flag] = true;
        return copy;
    }
}
