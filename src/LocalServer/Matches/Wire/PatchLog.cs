using System.Text.Json;

namespace QuillmoorGames.Velk.LocalServer.Matches.Wire;

/// <summary>Every state of a match as a patch on the one before, kept for resends, rejoins and the replay.</summary>
public sealed class PatchLog(object staticState)
{
    readonly List<string> patches = [];
    JsonElement last = JsonElement.Parse("{}");

    public int Count => patches.Count;

    public void Append(JsonElement document)
    {
        var deltas = StateDiff.Between(last, document);
        if (Count == 0)
            deltas.Insert(0, Delta.Add("/static_game_state", staticState));

        patches.Add(Json.Write(deltas));
        last = document;
    }

    /// <summary>The message with every patch from an index on. The private deltas, for one player's eyes, join the last of them.</summary>
    public string MessageFrom(int start, IReadOnlyList<Delta>? privateDeltas = null)
    {
        var batches = patches
            .Index()
            .Skip(start)
            .Select(patch =>
            {
                var deltas =
                    patch.Index == Count - 1 && privateDeltas is [_, ..]
                        ? Concatenate(patch.Item, Json.Write(privateDeltas))
                        : patch.Item;
                return $$"""{"update_index":{{patch.Index}},"patch":{{deltas}}}""";
            });

        // The length of a list's texts is known beforehand. For any other sequence, buffers of ever greater size are kept.
        return $$"""{"patches":[{{string.Join(',', batches.ToList())}}]}""";
    }

    static string Concatenate(string array, string other) => array == "[]" ? other : $"{array[..^1]},{other[1..]}";
}
