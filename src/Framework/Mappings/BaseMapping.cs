namespace Games.Quillmoor.Mappings;

/// <summary>One row of a <see cref="BaseMapping{TId,TData}"/>.</summary>
public record BaseIdDataPair<TId, TData>(TId Id, TData Data);

/// <summary>A small, ordered, read-only table of designer data with a fallback for keys that have no row.</summary>
/// <example><code>new IdToColourMapping { FallbackData = grey, ["ember"] = orange, ["tide"] = teal }</code></example>
public abstract class BaseMapping<TId, TData>
{
    readonly List<BaseIdDataPair<TId, TData>> data = [];

    /// <summary>The key that stands for any other in the index and reverse look-ups.</summary>
    public TId? FallbackId { get; init; }

    public TData? FallbackData { get; set; }

    public IReadOnlyList<BaseIdDataPair<TId, TData>> Data => data;

    /// <summary>Appends computed rows while the table is being written.</summary>
    public IEnumerable<(TId Id, TData Data)> Rows
    {
        init => data.AddRange(value.Select(row => MakeRow(row.Id, row.Data)));
    }

    /// <summary>Appends a row while the table is being written.</summary>
    public TData this[TId id]
    {
        init => data.Add(MakeRow(id, value));
    }

    /// <summary>The value of the first row with this key, or the fallback.</summary>
    public TData? GetDataForId(TId? id) => GetDataForIndex(IndexOf(id));

    /// <summary>The position of the key's row, else of the fallback key's row, else 0.</summary>
    public int GetIndexForId(TId? id) => IndexOf(id) is >= 0 and var index ? index : Math.Max(IndexOf(FallbackId), 0);

    public TData? GetDataForIndex(int index) => HasRow(index) ? data[index].Data : FallbackData;

    public TId? GetIdForIndex(int index) => HasRow(index) ? data[index].Id : FallbackId;

    public TId? GetIdForData(TData value) =>
        GetIdForIndex(data.FindIndex(row => EqualityComparer<TData>.Default.Equals(value, row.Data)));

    public TId[] GetKeys() => [.. data.Select(row => row.Id)];

    protected virtual BaseIdDataPair<TId, TData> MakeRow(TId id, TData value) => new(id, value);

    bool HasRow(int index) => index >= 0 && index < data.Count;

    int IndexOf(TId? id)
    {
        for (var i = 0; i < data.Count; i++)
            if (EqualityComparer<TId>.Default.Equals(data[i].Id, id))
                return i;
        return -1;
    }
}
