/*
 * Serialize finds the value's exact type in Kinds and writes its position there, followed by the
 * path's Args; Deserialize uses that position to pick the constructor. Reordering Kinds would
 * therefore give stored paths another type, so a new kind belongs at the end.
 */
using MessagePack;
using MessagePack.Formatters;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>A texture path as nil or the pair [kind, parts]. A kind that is not known reads as no texture.</summary>
public sealed class AssetPathFormatter : IMessagePackFormatter<IAssetPath?>
{
    // The position is the kind's number in the art files.
    static readonly (Type Type, Func<Func<int, string?>, IAssetPath> Create)[] Kinds =
    [
        (typeof(CardTexturePath), part => new CardTexturePath(part(0), part(1), part(2))),
        (typeof(BackgroundTexturePath), part => new BackgroundTexturePath(part(0), part(1))),
        (typeof(ShopBackgroundTexturePath), part => new ShopBackgroundTexturePath(part(0), part(1))),
        (typeof(PackTexturePath), part => new PackTexturePath(part(0))),
    ];

    public IAssetPath? Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options)
    {
        if (reader.TryReadNil())
            return null;

        if (reader.ReadArrayHeader() != 2)
            throw new MessagePackSerializationException("A texture path must be a pair of its kind and its parts");

        var kind = reader.ReadInt32();
        if (kind < 0 || kind >= Kinds.Length || reader.IsNil)
        {
            // The parts, or the nil in their place, must still be consumed, or the next read would
            // start in the middle of this value.
            reader.Skip();
            return null;
        }

        var parts = new string?[reader.ReadArrayHeader()];
        for (var i = 0; i < parts.Length; i++)
        {
            if (reader.NextMessagePackType == MessagePackType.String)
                parts[i] = reader.ReadString();
            else
                reader.Skip();
        }

        // A missing part is passed as null: a card path stored as [0, ["a"]] gets the card id "a"
        // and null for its other two ids.
        return Kinds[kind].Create(parts.ElementAtOrDefault);
    }

    public void Serialize(ref MessagePackWriter writer, IAssetPath? value, MessagePackSerializerOptions options)
    {
        // A null value matches no entry and a type outside Kinds gives -1, so both are written as
        // nil.
        var kind = Array.FindIndex(Kinds, candidate => candidate.Type == value?.GetType());
        if (value is null || kind < 0)
        {
            writer.WriteNil();
            return;
        }

        writer.WriteArrayHeader(2);
        writer.Write(kind);
        writer.WriteArrayHeader(value.Args.Length);
        foreach (var part in value.Args)
            writer.Write(part);
    }
}
