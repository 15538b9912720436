using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Burns a card from the hand.</summary>
public sealed class BurnCardParams(int cardId)
{
    [JsonProperty("card_id")]
    public int CardId { get; } = cardId;
}
