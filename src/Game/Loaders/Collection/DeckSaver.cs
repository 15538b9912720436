using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Stores the decks that the player is done with. No edit is lost meanwhile.</summary>
sealed class DeckSaver(IDeckService deckService, IErrorService errorService)
{
    Type? toldOf;

    /// <summary>Whether analytics have yet to hear that the player edited a deck.</summary>
    public bool HasUnreportedEdits { private get; set; }

    public Task SaveAndReportEdits(string deckId)
    {
        var edited = HasUnreportedEdits;
        HasUnreportedEdits = false;
        return Save(deckId, edited);
    }

    /// <summary>Never fails. The player is told of a failure, and not again of the same until a save has succeeded.</summary>
    public async Task Save(string deckId, bool reportEdits = false)
    {
        if (deckService.GetDeckByKey(deckId) is not null)
            await deckService.SaveDeck(deckId, reportEdits).Follow(leadOn: () => toldOf = null, Report);
    }

    Task Report(Exception exception)
    {
        var failure = SaveDeckFailed.Explain(exception);
        if (toldOf == failure.GetType())
            GameLogger.Exception(failure);
        else
            errorService.ReportException(failure);
        toldOf = failure.GetType();
        return Task.CompletedTask;
    }
}
