using System.Globalization;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Match.Diffing;

/// <summary>Applies deltas as the server means them.</summary>
/// <remarks>
/// This is not standard JSON Patch: an add at an array position overwrites, a missing member on the way to
/// the target becomes an empty array, and paths have no escapes.
/// </remarks>
static class DeltaApplication
{
    const string EndOfArray = "-";

    public static void ApplyTo(this Delta delta, JObject document)
    {
        if (delta.OpType is not (DeltaOperationType.Add or DeltaOperationType.Replace or DeltaOperationType.Remove))
            throw new NotSupportedException($"Unexpected Delta Type '{delta.OpType}'");

        var path = (delta.RawPath ?? throw new InvalidDataException("The delta has no path")).TrimStart('/').Split('/');
        var parent = path[..^1].Aggregate((JToken)document, Child);
        for (var node = parent; node is not null; node = node.Parent)
            ConvertedOnce.Forget(node);

        // Copied, or later deltas would change the cached batch through the document.
        var value = delta.Value?.DeepClone() ?? JValue.CreateNull();

        if (delta.OpType == DeltaOperationType.Remove)
            Remove(parent, path[^1]);
        else if (delta.OpType == DeltaOperationType.Add && path[^1] == EndOfArray)
            (parent as JArray)?.Add(value);
        else
            Write(parent, path[^1], value);
    }

    static JToken Child(JToken node, string segment)
    {
        if (node is JArray array)
            return array[Index(segment)];

        var members = AsObject(node);
        if (!members.ContainsKey(segment))
            members[segment] = new JArray();
        return members[segment]!;
    }

    static void Remove(JToken parent, string segment)
    {
        if (parent is JArray array)
            array.RemoveAt(Index(segment));
        else
            AsObject(parent).Remove(segment);
    }

    static void Write(JToken parent, string segment, JToken value)
    {
        if (parent is JObject members)
        {
            members[segment] = value;
            return;
        }

        var index = Index(segment);
        if (parent is not JArray array)
            GameLogger.Warning(
                $"Unable to set property. Field cannot be cast to an array nor an object./nfield: {parent.Root}/ntype: {parent.GetType().Name}/nvalue: {value}"
            );
        else if (index >= array.Count)
            GameLogger.Warning(
                $"Unable to set [{index}] on {array}, because the array only has {array.Count} elements"
            );
        else
            array[index] = value;
    }

    static JObject AsObject(JToken node) => node as JObject ?? throw new InvalidDataException("Unknown type");

    static int Index(string segment) => int.Parse(segment, CultureInfo.InvariantCulture);
}
