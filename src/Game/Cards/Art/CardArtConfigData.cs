using MessagePack;
using MessagePack.Formatters;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The contents of an art file: the art of each card, by card id.</summary>
[MessagePackFormatter(typeof(CardArtConfigDataFormatter))]
public sealed class CardArtConfigData : Dictionary<string, CardArtConfigCharacterData>
{
    public CardArtConfigData() { }

    public CardArtConfigData(CardArtConfigData other)
        : base(other) { }
}

/// <summary>The art of one card, by variant id.</summary>
[MessagePackFormatter(typeof(CardArtConfigCharacterDataFormatter))]
public sealed class CardArtConfigCharacterData : Dictionary<string, CardArtConfig>;

/// <summary>Reads the outer map of an art file; a repeated card makes the file unreadable.</summary>
public sealed class CardArtConfigDataFormatter
    : DictionaryFormatterBase<string, CardArtConfigCharacterData, CardArtConfigData>
{
    protected override CardArtConfigData Create(int count, MessagePackSerializerOptions options) => [];

    protected override void Add(
        CardArtConfigData collection,
        int index,
        string key,
        CardArtConfigCharacterData value,
        MessagePackSerializerOptions options
    ) => collection.Add(key, value);
}

/// <summary>Reads one card's map of variants; a repeated variant makes the file unreadable.</summary>
public sealed class CardArtConfigCharacterDataFormatter
    : DictionaryFormatterBase<string, CardArtConfig, CardArtConfigCharacterData>
{
    protected override CardArtConfigCharacterData Create(int count, MessagePackSerializerOptions options) => [];

    protected override void Add(
        CardArtConfigCharacterData collection,
        int index,
        string key,
        CardArtConfig value,
        MessagePackSerializerOptions options
    ) => collection.Add(key, value);
}
