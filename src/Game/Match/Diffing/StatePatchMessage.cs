using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Match.Diffing;

/// <summary>Batches of changes to the game state, in any order. A whole match's worth is a replay.</summary>
public sealed record StatePatchMessage([property: JsonProperty("patches")] StatePatch?[]? Patches)
{
    public override string ToString() => JsonConvert.SerializeObject(this);
}

/// <summary>The changes that lead from one game state to the next. A match's batches are numbered from 0.</summary>
public sealed record StatePatch(
    [property: JsonProperty("update_index")] int UpdateIndex,
    [property: JsonProperty("patch")] Delta[]? Patch
);

/// <summary>One change to a JSON document, in the notation of JSON Patch.</summary>
public readonly record struct Delta(
    [property: JsonProperty("value")] JToken? Value,
    [property: JsonProperty("op")] DeltaOperationType OpType,
    [property: JsonProperty("from")] JToken? From,
    [property: JsonProperty("path")] string? RawPath
);

/// <summary>The operations of JSON Patch. The server uses only the first three.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum DeltaOperationType
{
    [EnumMember(Value = "add")]
    Add,

    [EnumMember(Value = "replace")]
    Replace,

    [EnumMember(Value = "remove")]
    Remove,

    [EnumMember(Value = "move")]
    Move,

    [EnumMember(Value = "copy")]
    Copy,

    [EnumMember(Value = "test")]
    Test,
}
