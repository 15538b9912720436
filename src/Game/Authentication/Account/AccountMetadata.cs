using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cosmetics;

namespace QuillmoorGames.Velk.Game.Account;

/// <summary>What the server keeps in the metadata text of a player's account.</summary>
public sealed class AccountMetadata
{
    [JsonProperty("equipped_cosmetics")]
    public EquippedCosmetics? EquippedCosmetics { get; set; }
}
