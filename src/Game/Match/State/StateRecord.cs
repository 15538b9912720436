using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>
/// A record of the match state. Wire names are the members' names in snake case unless a member says
/// otherwise, and a member that is null or missing on the wire keeps its initial value.
/// </summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemNullValueHandling = NullValueHandling.Ignore)]
public abstract class StateRecord;

/// <summary>A record of the match state that can be copied.</summary>
public abstract class StateRecord<TSelf> : StateRecord
    where TSelf : StateRecord<TSelf>
{
    /// <summary>A copy that owns whatever may be changed on it, and shares the rest.</summary>
    public TSelf Clone()
    {
        var copy = (TSelf)MemberwiseClone();
        copy.Detach();
        return copy;
    }

    /// <summary>Runs on a fresh copy, to replace the parts that it must not share with its source.</summary>
    protected virtual void Detach() { }
}

static class StateRecordCopies
{
    // The wire may hold null in place of any element, and a copy must not fail on it.
    public static List<T> CloneEach<T>(this List<T> records)
        where T : StateRecord<T> => records.ConvertAll(record => record?.Clone()!);

    public static Dictionary<TKey, T> CloneEach<TKey, T>(this Dictionary<TKey, T> records)
        where TKey : notnull
        where T : StateRecord<T> => records.ToDictionary(entry => entry.Key, entry => entry.Value?.Clone()!);
}
