using System.Globalization;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Match.Diffing;

/// <summary>Applies a batch of deltas as the server means them, and can take it back.</summary>
/// <remarks>
/// This is not standard JSON Patch: an add at an array position overwrites, a missing member on the way to
/// the target becomes an empty array, and paths have no escapes.
/// </remarks>
sealed class DeltaApplication(JObject document)
{
    const string EndOfArray = "-";

    /// <summary>What each changed node held before.</summary>
    readonly Stack<(JContainer Node, JToken[] Children)> changes = [];

    /// <summary>The delta's value becomes part of the document, where later deltas may change it.</summary>
    public void Apply(Delta delta)
    {
        if (delta.OpType is not (DeltaOperationType.Add or DeltaOperationType.Replace or DeltaOperationType.Remove))
            throw new NotSupportedException($"Unexpected Delta Type '{delta.OpType}'");
        if (delta.Value?.Parent is not null)
            throw new InvalidOperationException("The delta has been applied before");

        var path = (delta.RawPath ?? throw new InvalidDataException("The delta has no path")).TrimStart('/').Split('/');
        var parent = path[..^1].Aggregate((JToken)document, Child);
        var value = delta.Value ?? JValue.CreateNull();
        if (parent is JContainer container)
            Note(container);

        if (delta.OpType == DeltaOperationType.Remove)
            Remove(parent, path[^1]);
        else if (delta.OpType == DeltaOperationType.Add && path[^1] == EndOfArray)
            (parent as JArray)?.Add(value);
        else
            Write(parent, path[^1], value);
    }

    public void Undo()
    {
        while (changes.TryPop(out var change))
        {
            change.Node.ReplaceAll(change.Children);
            ConvertedOnce.Forget(change.Node);
        }
    }

    /// <summary>To be called before any change of a node's children.</summary>
    void Note(JContainer node)
    {
        changes.Push((node, [.. node]));
        ConvertedOnce.Forget(node);
    }

    JToken Child(JToken node, string segment)
    {
        if (node is JArray array)
            return array[Index(segment)];

        var members = AsObject(node);
        if (!members.ContainsKey(segment))
        {
            Note(members);
            members[segment] = new JArray();
        }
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
            // Not written into the old member, which an undo brings back.
            var member = new JProperty(segment, value);
            if (members.Property(segment) is { } old)
                old.Replace(member);
            else
                members.Add(member);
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
