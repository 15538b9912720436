/*
 * Turns JSON objects into rating definitions whose class is picked from the property names
 * present. ReadJson loads the whole object, asks Create for an empty instance and fills that from
 * the same JSON, so a subclass only has to choose the type.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>Reads an object into whichever subclass its members call for.</summary>
public abstract class JsonCreationConverter<T> : JsonConverter
    where T : class
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type objectType) => typeof(T).IsAssignableFrom(objectType);

    public override object ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        var json = JObject.Load(reader);
        var target = Create(objectType, json);
        // Loading has used up the incoming reader, so the members are replayed from the loaded
        // object. A member that is absent keeps what the constructor set, such as the trigger of
        // WinStreak.
        using var members = json.CreateReader();
        serializer.Populate(members, target);
        return target;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException("This converter only reads");

    protected abstract T Create(Type objectType, JObject json);
}

/// <summary>Tells the kinds of <see cref="RateGameDefinition"/> apart by the member that each adds.</summary>
public sealed class RateGameDefinitionConverter : JsonCreationConverter<RateGameDefinition>
{
    /// <summary>
    /// The first key found wins, so an object with both "rarity" and "wins" becomes a GrantedCard.
    /// The keys must stay equal to the JsonProperty names on the subclasses.
    /// </summary>
    protected override RateGameDefinition Create(Type objectType, JObject json) =>
        json.ContainsKey("rarity") ? new GrantedCard()
        : json.ContainsKey("favour_gained") ? new MaxFavour()
        : json.ContainsKey("wins") ? new WinStreak()
        : json.ContainsKey("minimum_rank") ? new NewRankGroup()
        : json.ContainsKey("task_type") ? new ClearedTasks()
        : new RateGameDefinition();
}
