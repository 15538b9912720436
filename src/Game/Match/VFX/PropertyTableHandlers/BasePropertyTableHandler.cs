namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Marks the component that feeds the handlers beneath it.</summary>
public interface IPropertyTableSetter;

/// <summary>Adapts one object of an effect to the play at hand. It heeds only the nearest setter above it.</summary>
public abstract class BasePropertyTableHandler : Component
{
    protected internal IReferenceTable? ExposedPropertyTable { get; internal set; }

    public virtual void RegisterPlayableGraphEntry(PlayableGraphEntry entry) { }

    public virtual Task WaitForFinishedLoading() => Task.CompletedTask;

    public virtual void Dispose() => ExposedPropertyTable = null;

    protected internal virtual void SetExposedPropertyTable(IReferenceTable table, int index) { }

    protected internal virtual void SetParameters(Parameters parameters, int index) { }
}

/// <summary>A handler that follows one of the play's numbered cards, slots or places.</summary>
public abstract class IndexedPropertyTableHandler : BasePropertyTableHandler
{
    /// <summary>Keeps <see cref="index"/> whatever the play's own index is.</summary>
    public bool useSpecificIndex;
    public int index;

    protected internal sealed override void SetExposedPropertyTable(IReferenceTable table, int playIndex)
    {
        if (playIndex >= 0 && !useSpecificIndex)
            index = playIndex;
        Apply(table);
    }

    protected abstract void Apply(IReferenceTable table);
}
