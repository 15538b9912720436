/*
 * Plays an ability as up to three queued entries: a lead-in, a group of parts that run together,
 * and a closing part. Set-up prepares the outer two, counts the cards and sets up one part for
 * each. AddToDirector then builds the entries, queues them in that order and waits for all of them
 * to finish before it disposes the whole effect. If there is nothing to queue, Play disposes it
 * instead.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Containers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>An ability at work: a lead-in, one part for each card it touches, played as a group, and a closing part.</summary>
public sealed class VfxActiveAbilityContainer : BaseMatchVfx, IPropertyTableSetter
{
    public IndexedBaseMatchVfx? beforeVfx;
    public SoundEvent? onBeforeStartAudio;
    public ContainerPlayableDirector? containerPlayableDirector;
    public Transform? multiVfxContainer;

    /// <summary>The templates of the parts, used in turn.</summary>
    public ITemplate<IndexedBaseMatchVfx>[] multiVfxList = [];
    public IndexedBaseMatchVfx? afterVfx;
    public SoundEvent? onAfterStartAudio;

    /// <summary>One part for each card that multiplies the ability, in place of one for each start card.</summary>
    public bool useMultiplierForCount;
    public bool multiVfxContainerControlActivation = true;

    readonly SerialDisposable release = new();
    List<IndexedBaseMatchVfx> parts = [];
    /// <summary>
    /// Written by AddToDirector and read by Play through EndsWhenShown. With no entries, no finish
    /// signal would ever dispose the effect.
    /// </summary>
    bool queuedNothing;

    public override TimelinePlayer? PlayableDirector => null;

    protected override bool EndsWhenShown => queuedNothing;

    public override void AddToDirector(IScenePlayableDirector director)
    {
        // Drops the subscription of an earlier play, which could otherwise dispose the effect
        // during this one.
        release.Disposable = null;
        var entries = new[] { MakeLeadIn(director), MakeGroup(director), MakeClosing(director) }
            .OfType<PlayableGraphEntry>()
            .ToList();
        foreach (var entry in entries)
        {
            // Replaces the speed that a part gave its own entry, so that all three run at the
            // container's speed.
            entry.Options.Speed = Speed;
            director.AddPlayableGraphEntry(entry);
        }

        queuedNothing = entries.Count == 0;
        if (queuedNothing)
            return;

        // Fires once each entry has reported true and the director has finished playing. If the
        // lead-in is done but the closing part still reports false, it goes on waiting; Take(1)
        // makes it dispose only once.
        release.Disposable = entries
            .Select(entry => entry.IsFinishedSubject.AsObservable())
            .Append(director.OnFinishedPlaying.Select(_ => true))
            .CombineLatest()
            .Where(flags => !flags.Contains(false))
            .Take(1)
            .Subscribe(_ => Dispose());
    }

    protected override async Task SetupAsIndex(Parameters parameters, int index)
    {
        await base.SetupAsIndex(parameters, index);
        if (beforeVfx.Exists())
            await beforeVfx.ShowAndSetup(parameters);
        if (afterVfx.Exists())
            await afterVfx.ShowAndSetup(parameters);
        if (multiVfxList.Length == 0 || multiVfxContainer is null)
            return;

        parameters.Require<ActiveAbility>(VFXParameters.ActiveAbility);
        var counted = useMultiplierForCount
            ? ExposedPropertyKeys.CardProperty.MultiplierCard
            : ExposedPropertyKeys.CardProperty.StartCard;
        // Expose comes first because the cards are counted from the table it fills with this
        // play's names.
        parts = VfxParts.Show(multiVfxContainer, Expose(parameters, index).GetCardMaxCount(counted), multiVfxList);
        // Parts are set up one after another, and each gets its place in the list as its index:
        // three cards give 0, 1 and 2.
        foreach (var (i, part) in parts.Index())
            await part.Setup(parameters, i);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        release.Dispose();
    }

    PlayableGraphEntry? MakeLeadIn(IScenePlayableDirector director)
    {
        var entry = beforeVfx.OrNull()?.MakePlayableGraphEntry(director);
        entry?.PostOnStart(onBeforeStartAudio, this);
        return entry;
    }

    PlayableGraphEntry? MakeGroup(IScenePlayableDirector director)
    {
        if (containerPlayableDirector is not { } group)
            return null;

        // The group is kept between plays, so the last play's directors are removed before this
        // play's parts are added.
        group.ClearDirectors();
        foreach (var part in parts)
            group.Add(part.PlayableDirector, multiVfxContainerControlActivation, waits: false);
        group.PopulatePlayableDirector();
        return group.MakePlayableGraphEntry(director);
    }

    PlayableGraphEntry? MakeClosing(IScenePlayableDirector director)
    {
        var entry = afterVfx.OrNull()?.MakePlayableGraphEntry(director);
        // The closing part waits until the queue is empty, also when there is no group; only a
        // group with forgetMe set lets it start without that wait.
        entry?.Options.WaitUntilEmpty = containerPlayableDirector is not { forgetMe: true };
        entry?.PostOnStart(onAfterStartAudio, this);
        return entry;
    }
}
