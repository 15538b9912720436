/*
 * Layers one JSON document over another without touching either input. Merge settles the cases
 * where nothing can be combined, then clones the base and hands the clone to MergeInto. That
 * method and its two helpers call each other down the tree, writing into the clone in place.
 */
using Newtonsoft.Json.Linq;

namespace Games.Quillmoor.Config;

/// <summary>Selects from and merges configuration documents.</summary>
public static partial class JSONConfig
{
    /// <summary>
    /// Lays one document over another, changing neither. Objects merge by member and arrays by index;
    /// a null in the override erases nothing.
    /// </summary>
    public static JToken Merge(JToken? baseToken, JToken overrideToken)
    {
        // Without a base object or array of the same kind, the override wins whole. The caller
        // then gets the override instance itself, not a copy.
        if (baseToken is not JContainer || baseToken.Type != overrideToken.Type)
            return overrideToken;

        var merged = baseToken.DeepClone();
        MergeInto(merged, overrideToken);
        return merged;
    }

    static void MergeInto(JToken target, JToken source)
    {
        if (target is JObject targetObject && source is JObject sourceObject)
            MergeMembers(targetObject, sourceObject);
        else if (target is JArray targetArray && source is JArray sourceArray)
            MergeElements(targetArray, sourceArray);
    }

    static void MergeMembers(JObject target, JObject source)
    {
        foreach (var member in source.Properties())
        {
            var existing = target[member.Name];
            // A null only fills a name the base lacks: {"a":1} under {"a":null,"b":null} gives
            // {"a":1,"b":null}.
            if (existing is JContainer && existing.Type == member.Value.Type)
                MergeInto(existing, member.Value);
            else if (existing is null || member.Value.Type != JTokenType.Null)
                target[member.Name] = member.Value.DeepClone();
        }
    }

    static void MergeElements(JArray target, JArray source)
    {
        // Elements past the end of the source stay, so [1,2,3] under [null,5] becomes [1,5,3].
        for (var i = 0; i < source.Count; i++)
        {
            if (i >= target.Count)
                target.Add(source[i].DeepClone());
            else if (target[i] is JContainer)
                MergeInto(target[i], source[i]);
            else if (source[i].Type != JTokenType.Null)
                target[i] = source[i].DeepClone();
        }
    }
}
