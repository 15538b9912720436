/*
 * Computes the operations that turn one JSON document into another. Compare walks both in step,
 * sending objects to CompareMembers and arrays to CompareElements, which call it back with a
 * longer path. They share one list, so the operations must be applied in its order. PatchLog uses
 * it to store each state as a patch on the one before.
 */
using System.Runtime.InteropServices;
using System.Text.Json;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

/// <summary>One operation of a state patch.</summary>
public sealed record Delta(string Op, string Path, object? Value = null)
{
    public static Delta Add(string path, object value) => new("add", path, value);
}

/// <summary>
/// Works out patches in the client's dialect: members are added, replaced and removed, but an array can only have an element
/// overwritten or appended, and a path knows no escapes.
/// </summary>
public static class StateDiff
{
    public static List<Delta> Between(JsonElement before, JsonElement after)
    {
        List<Delta> deltas = [];
        Compare(before, after, "", deltas);
        return deltas;
    }

    static void Compare(JsonElement before, JsonElement after, string path, List<Delta> deltas)
    {
        // Identical text ends the walk for a whole subtree. Objects that differ only in member
        // order go on, but yield no deltas.
        if (JsonMarshal.GetRawUtf8Value(before).SequenceEqual(JsonMarshal.GetRawUtf8Value(after)))
            return;

        switch (before.ValueKind, after.ValueKind)
        {
            case (JsonValueKind.Object, JsonValueKind.Object):
                CompareMembers(before, after, path, deltas);
                break;
            // A shorter array cannot be reached by overwriting or appending, so it falls through
            // to a full replacement: [1,2,3] to [1,2] gives one "replace" holding [1,2].
            case (JsonValueKind.Array, JsonValueKind.Array) when before.GetArrayLength() <= after.GetArrayLength():
                CompareElements(before, after, path, deltas);
                break;
            default:
                deltas.Add(new("replace", path, after));
                break;
        }
    }

    static void CompareMembers(JsonElement before, JsonElement after, string path, List<Delta> deltas)
    {
        foreach (var member in before.EnumerateObject().Where(member => !after.TryGetProperty(member.Name, out _)))
            deltas.Add(new("remove", $"{path}/{member.Name}"));

        foreach (var member in after.EnumerateObject())
        {
            if (before.TryGetProperty(member.Name, out var old))
                Compare(old, member.Value, $"{path}/{member.Name}", deltas);
            else
                deltas.Add(Delta.Add($"{path}/{member.Name}", member.Value));
        }
    }

    static void CompareElements(JsonElement before, JsonElement after, string path, List<Delta> deltas)
    {
        var old = before.EnumerateArray();
        foreach (var (index, element) in after.EnumerateArray().Index())
        {
            // From [1] to [1,2], index 0 compares equal and index 1 is appended at "/-".
            if (old.MoveNext())
                Compare(old.Current, element, $"{path}/{index}", deltas);
            else
                deltas.Add(Delta.Add($"{path}/-", element));
        }
    }
}
