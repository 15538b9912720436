using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>The server's catalogues, as the developers' scenes offer them.</summary>
public static class ToolCatalogue
{
    const string DraftMark = "temp";

    public static OrderedDictionary<string, T> WithoutDrafts<T>(IEnumerable<KeyValuePair<string, T>>? catalogue) =>
        new((catalogue ?? []).Where(entry => !entry.Key.Contains(DraftMark, StringComparison.Ordinal)));

    /// <summary>Each card's id, followed by its name.</summary>
    public static string[] FriendlyIds(OrderedDictionary<string, CardData> cards, IServerLocalisationService texts) =>
        [.. cards.Select(card => $"{card.Key} - {texts.GetString(card.Value.Name)}")];
}
