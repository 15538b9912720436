/*
 * Gathers the transforms that the reference table holds under one property and sets its object's
 * position from them, axis by axis. SetExposedPropertyTable refills the shared source list and
 * places the object at once; after that, OnUpdate places it again only while updateEveryFrame is
 * set.
 */
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Puts its object amid, or at the edge of, all the play's transforms of one kind.</summary>
public sealed class VfxAveragePosition : BasePropertyTableHandler
{
    public bool updateEveryFrame;
    public TransformProperty property;
    public UseType xType = UseType.Average;
    public UseType yType = UseType.Average;
    public UseType zType = UseType.Average;

    readonly List<Transform> sources = [];

    public enum UseType
    {
        None,
        Average,
        Min,
        Max,
    }

    public override void Dispose()
    {
        sources.Clear();
        base.Dispose();
    }

    protected internal override void SetExposedPropertyTable(IReferenceTable table, int index)
    {
        sources.Clear();
        // The list's own count is the next index to ask for, so reading stops at the first index
        // without a transform.
        while (table.GetTransform(property, sources.Count) is { } source)
            sources.Add(source);

        if (sources.Count == 0 && property != TransformProperty.None)
            GameLogger.Error($"Failed to get transform property {property.ToPropertyName()}", this);
        Place();
    }

    protected override void OnUpdate()
    {
        if (updateEveryFrame)
            Place();
    }

    void Place()
    {
        // Destroyed sources must go before sources[0] is read and before the sum is divided by the
        // count.
        sources.RemoveAll(source => source.IsDestroyed);
        if (sources.Count == 0)
            return;

        var (sum, min, max) = (Vector3.Zero, sources[0].Position, sources[0].Position);
        foreach (var source in sources)
            (sum, min, max) = (
                sum + source.Position,
                Vector3.Min(min, source.Position),
                Vector3.Max(max, source.Position)
            );
        // Sources at X 1, 2 and 6 give 3 for Average, 1 for Min and 6 for Max; None keeps the
        // present X.
        Transform.Position = new(Pick(xType).X, Pick(yType).Y, Pick(zType).Z);

        Vector3 Pick(UseType use) =>
            use switch
            {
                UseType.Average => sum / sources.Count,
                UseType.Min => min,
                UseType.Max => max,
                _ => Transform.Position,
            };
    }
}
