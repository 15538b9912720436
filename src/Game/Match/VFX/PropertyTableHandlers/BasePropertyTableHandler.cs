using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Marks the component that feeds the handlers beneath it.</summary>
public interface IPropertyTableSetter;

/// <summary>Adapts one object of an effect to the play at hand. It heeds only the nearest setter above it.</summary>
public abstract class BasePropertyTableHandler : Component, INotificationReceiver
{
    protected IReferenceTable? ExposedPropertyTable { get; private set; }

    /// <summary>Hands over a play's table and then its parameters. A negative index marks an update of a running play.</summary>
    public void SetPropertiesAndParameters(
        IPropertyTableSetter setter,
        Parameters? parameters,
        IReferenceTable? table,
        int index
    )
    {
        if (!CheckSetter(setter))
            return;

        if (table is not null)
        {
            ExposedPropertyTable = table;
            SetExposedPropertyTable(table, index);
        }

        if (parameters is not null)
            SetParameters(parameters, index);
    }

    public virtual void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (notification is not DisposeVfxMarker)
            return;

        // The player's own markers also reach a handler that shares its object; only a track's markers are meant for it.
        if (origin.Timeline?.Markers.Contains(notification) == true)
        {
            GameLogger.Warning("No parent on DisposeVfxMarker", this);
            return;
        }

        Dispose();
        GameLogger.Info("DisposeVfxMarker disposed successfully!", this);
    }

    public virtual void RegisterPlayableGraphEntry(PlayableGraphEntry entry) { }

    public virtual Task WaitForFinishedLoading() => Task.CompletedTask;

    public virtual void Dispose() => ExposedPropertyTable = null;

    protected virtual void SetExposedPropertyTable(IReferenceTable table, int index) { }

    protected virtual void SetParameters(Parameters parameters, int index) { }

    bool CheckSetter(IPropertyTableSetter setter) => this.GetComponentInParent<IPropertyTableSetter>() == setter;
}

/// <summary>A handler that follows one of the play's numbered cards, slots or places.</summary>
public abstract class IndexedPropertyTableHandler : BasePropertyTableHandler
{
    /// <summary>Keeps <see cref="index"/> whatever the play's own index is.</summary>
    public bool useSpecificIndex;
    public int index;

    protected sealed override void SetExposedPropertyTable(IReferenceTable table, int playIndex)
    {
        if (playIndex >= 0 && !useSpecificIndex)
            index = playIndex;
        Apply(table);
    }

    protected abstract void Apply(IReferenceTable table);
}
