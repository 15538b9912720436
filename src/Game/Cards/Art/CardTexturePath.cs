/*
 * Carries three ids whose order in Args must match the order in which AssetPathFormatter passes
 * parts to the constructor, or stored paths would read back mixed up.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Names one texture of a card variant's art.</summary>
public sealed class CardTexturePath(string? cardId, string? variantId, string? textureId)
    : TexturePath(AssetType.CardTexture)
{
    public string? CardID { get; } = cardId;
    public string? VariantID { get; } = variantId;
    public string? TextureID { get; } = textureId;

    [JsonIgnore]
    public override string?[] Args => [CardID, VariantID, TextureID];
}
