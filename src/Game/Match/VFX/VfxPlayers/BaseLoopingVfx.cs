/*
 * Plays a timeline whose channelling section repeats until removal is asked for. Starting the
 * queued play turns channelling on, and while it is on each notification is checked for a jump
 * back. Removal turns it off, so the timeline runs on to its end, and a watch then disposes the
 * effect.
 */
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>An effect that repeats the section between its channelling markers until it is ended. It never holds back the match.</summary>
public abstract class BaseLoopingVfx : BaseMatchVfx, IPropertyTableSetter
{
    public bool evaluateAtStart;

    bool isChannelling;
    /// <summary>
    /// Set by removal and cleared by the next set-up. A play that starts after its removal
    /// therefore never begins to channel and runs straight through.
    /// </summary>
    bool isEnding;

    /// <summary>Whether the effect is disposed when its timeline ends, even if nobody has ended it.</summary>
    protected virtual bool EndsWithTimeline => false;

    protected override bool EndsWhenShown => false;

    /// <summary>
    /// A skipped play queues nothing. Otherwise the effect stays after its timeline ends, unless
    /// EndsWithTimeline gives the entry a dispose action.
    /// </summary>
    public override PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director) =>
        Skip
            ? null
            : director.MakePlayableGraphEntry(
                PlayableDirector,
                new()
                {
                    BeforeStartAction = () => isChannelling = !isEnding,
                    DisposeAction = EndsWithTimeline ? Dispose : null,
                    ForgetMeObservable = Observable.Return(true),
                }
            );

    public override void UpdateParameters(Parameters parameters) => ExposeMore(parameters);

    public override void AddRemovalToDirector(IScenePlayableDirector director)
    {
        (isChannelling, isEnding) = (false, true);
        // Holds when there is no player, when it has stopped or when its graph is done.
        DisposeWhen(() => PlayableDirector is not { State: not PlayState.Stopped, IsGraphDone: false });
    }

    public override void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        base.OnNotify(origin, notification);
        if (isChannelling)
            ChannellingJumpMarker.Check(origin, notification);
    }

    protected override async Task SetupAsIndex(Parameters parameters, int index)
    {
        await base.SetupAsIndex(parameters, index);
        isEnding = false;
        // The earlier play is stopped before Expose clears the references it used.
        PlayableDirector?.Stop();
        Prepare(parameters, Expose(parameters, index));
        if (evaluateAtStart)
            ShowFirstFrame();
    }

    protected virtual void Prepare(Parameters parameters, IReferenceTable table) { }
}
