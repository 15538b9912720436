using QuillmoorGames.Velk.Game.Decks;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Stores the decks that the player is done with. No edit is lost meanwhile.</summary>
sealed class DeckSaver(IDeckService deckService, IErrorService errorService)
{
    bool toldOfFailure;

    /// <summary>Whether analytics have yet to hear that the player edited a deck.</summary>
    public bool HasUnreportedEdits { private get; set; }

    public Task SaveAndReportEdits(string deckId)
    {
        var edited = HasUnreportedEdits;
        HasUnreportedEdits = false;
        return Save(deckId, edited);
    }

    /// <summary>Never fails. The player is told of the first failure, and not again until a save has succeeded.</summary>
    public async Task Save(string deckId, bool reportEdits = false)
    {
        try
        {
            if (deckService.GetDeckByKey(deckId) is null)
                return;

            await deckService.SaveDeck(deckId, reportEdits);
            toldOfFailure = false;
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Report(SaveDeckFailed.Explain(exception));
        }
    }

    void Report(Exception failure)
    {
        if (toldOfFailure)
            GameLogger.Exception(failure);
        else
            errorService.ReportException(failure);
        toldOfFailure = true;
    }
}
