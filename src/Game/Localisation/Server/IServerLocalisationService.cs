using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Localisation.Server;

/// <summary>The texts that the server owns, such as card names, in the player's language.</summary>
public interface IServerLocalisationService
{
    string? CurrentLanguageCode { get; }

    /// <summary>The current table at once, then each new one.</summary>
    IObservable<IReadOnlyDictionary<string, string>?> OnUpdated { get; }

    string? GetString(string? key);

    IObservable<string?> GetStringObservable(string? key);

    IEnumerable<string?>? GetStrings(IEnumerable<string?>? keys);

    IObservable<IEnumerable<string?>?> GetStringsObservable(IEnumerable<string?>? keys);

    /// <summary>A copy of the card with its texts looked up; a card already localised comes back as it is.</summary>
    [return: NotNullIfNotNull(nameof(card))]
    CardData? LocaliseCard(CardData? card);
}
