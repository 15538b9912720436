using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>A deck that the server may not hold as the player left it.</summary>
/// <param name="Sent">What was sent since its version was last known. The server may hold any of it.</param>
sealed record DeckDraft(string Id, Deck Deck, string Version, DateTime CreateTime, List<string> Sent)
{
    public DeckInfo ToEntry() =>
        new(Id, Deck.GameMode)
        {
            Deck = Deck,
            Version = Version,
            CreateTime = CreateTime,
        };
}

/// <summary>Keeps the drafts of the signed-in player on this device, so that the game may end at any moment.</summary>
sealed class DeckDrafts(INakamaConnection connection)
{
    static Preferences Preferences => Application.Current.Preferences;

    string Key => $"deck_drafts_{connection.UserId.Current()}";

    public void Keep(IReadOnlyCollection<DeckDraft> drafts)
    {
        if (drafts.Count > 0)
            Preferences.SetString(Key, JsonConvert.SerializeObject(drafts));
        else
            Preferences.Delete(Key);
    }

    public IReadOnlyList<DeckDraft> Read()
    {
        try
        {
            return WireJson.Read<List<DeckDraft>>(Preferences.GetString(Key)) ?? [];
        }
        catch (JsonException damage)
        {
            GameLogger.Exception(damage);
            return [];
        }
    }
}
