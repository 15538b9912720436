using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>An effect, or one numbered part of an effect, that is set up from parameters and queues its own plays.</summary>
public abstract class IndexedBaseMatchVfx : BaseVfxOverlayUser, INotificationReceiver
{
    /// <summary>Turns true when the timeline passes a forget-me marker.</summary>
    readonly BehaviorSubject<bool> forgetMeSubject = new(false);
    readonly ExposedPropertyDictionary exposed = [];
    bool isStandalone;

    /// <summary>Runs first in every set-up.</summary>
    public event Func<Parameters, Task>? OnSetup;

    public int CurrentIndex { get; private set; } = -1;

    /// <summary>The effect's own timeline player; one that is made of parts has none.</summary>
    public virtual TimelinePlayer? PlayableDirector => this.GetComponent<TimelinePlayer>();

    protected IReadOnlyList<BasePropertyTableHandler> PropertyTableHandlers { get; private set; } = [];

    public async Task Setup(Parameters parameters, int index)
    {
        isStandalone = parameters.GetParam<bool>(VFXParameters.Standalone);
        if (OnSetup is not null)
            await OnSetup(parameters);

        PropertyTableHandlers = this.GetComponentsInChildren<BasePropertyTableHandler>(includeInactive: true);
        forgetMeSubject.OnNext(false);

        // Tracks read the index when a set-up shows the first frame.
        var previousIndex = CurrentIndex;
        CurrentIndex = index;
        try
        {
            await SetupAsIndex(parameters, index);
        }
        catch
        {
            CurrentIndex = previousIndex;
            throw;
        }
    }

    public virtual void AddToDirector(IScenePlayableDirector director)
    {
        if (MakePlayableGraphEntry(director) is not { } entry)
            return;

        foreach (var handler in PropertyTableHandlers)
            handler.RegisterPlayableGraphEntry(entry);
        entry.Options.ForgetMeObservable ??= forgetMeSubject;
        entry.Options.Standalone = isStandalone;
        director.AddPlayableGraphEntry(entry);
    }

    /// <summary>The play of the effect's own timeline, not yet queued.</summary>
    public virtual PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director) => null;

    /// <summary>Gives a lasting effect the parameters of a later state.</summary>
    public virtual void UpdateParameters(Parameters parameters) { }

    /// <summary>Ends a lasting effect.</summary>
    public virtual void AddRemovalToDirector(IScenePlayableDirector director) { }

    public virtual void Dispose()
    {
        Release();
        this.SetActive(false);
    }

    public virtual void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (notification is ForgetMeMarker)
            forgetMeSubject.OnNext(true);
    }

    protected abstract Task SetupAsIndex(Parameters parameters, int index);

    /// <summary>Names the play's cards and slots to the timeline and the handlers, in place of the last play's.</summary>
    protected IReferenceTable Expose(Parameters parameters, int index)
    {
        var player = this.GetComponent<TimelinePlayer>();
        foreach (var name in exposed.Keys)
            player?.ClearReference(name);
        exposed.Clear();
        exposed[ExposedPropertyKeys.Property.IndexedMatchVfx.ToPropertyName()] = this;
        ExposeMore(parameters, index);
        return exposed;
    }

    /// <summary>Names what later parameters hold, keeping the rest.</summary>
    protected void ExposeMore(Parameters parameters, int index = -1)
    {
        parameters.AddToExposedPropertyTable(exposed);
        this.GetComponent<TimelinePlayer>()?.AddFromDictionary(exposed);
        if (this is not IPropertyTableSetter setter)
            return;

        foreach (var handler in PropertyTableHandlers)
            handler.SetPropertiesAndParameters(setter, parameters, exposed, index);
    }

    protected void ShowFirstFrame()
    {
        PlayableDirector?.Time = 0;
        PlayableDirector?.Evaluate();
    }

    protected void Release()
    {
        foreach (var handler in PropertyTableHandlers)
            handler.Dispose();
        PlayableDirector.OrNull()?.Stop();
    }
}
