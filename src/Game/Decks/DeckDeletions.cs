using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>Remembers on this device which decks the signed-in player has deleted, until the server has done so too.</summary>
sealed class DeckDeletions(INakamaConnection connection)
{
    const char Separator = ' ';

    /// <summary>The ids of the decks that the server may still hold.</summary>
    public IReadOnlyList<string> Pending =>
        Preferences.GetString(Key).Split(Separator, StringSplitOptions.RemoveEmptyEntries);

    static Preferences Preferences => Application.Current.Preferences;

    string Key => $"deleted_decks_{connection.UserId.Current()}";

    public void Add(string deckId) => Keep([.. Pending, deckId]);

    public void Settle(string deckId) => Keep([.. Pending.Where(pending => pending != deckId)]);

    void Keep(string[] deckIds)
    {
        if (deckIds.Length > 0)
            Preferences.SetString(Key, string.Join(Separator, deckIds));
        else
            Preferences.Delete(Key);
    }
}
