using QuillmoorGames.Velk.Game.Decks;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// Stores the decks that the player is done with. A save reloads every deck from storage, which drops whatever else is
/// unsaved, so the last one is awaited before another deck is opened or created.
/// </summary>
sealed class DeckSaver(IDeckService deckService, IErrorService errorService)
{
    public Task LastSave { get; private set; } = Task.CompletedTask;

    /// <summary>Whether the player has edited a deck since the last save that told analytics so.</summary>
    public bool HasEdits { private get; set; }

    public Task SaveWithEdits(string deckId)
    {
        var edited = HasEdits;
        HasEdits = false;
        return Save(deckId, edited);
    }

    /// <summary>Never fails: a failure is shown to the player, unless something else is to be done with it.</summary>
    public Task Save(string deckId, bool edited = false, Action<Exception>? onFailure = null)
    {
        return LastSave = Run();

        async Task Run()
        {
            try
            {
                if (deckService.GetDeckByKey(deckId) is not null)
                    await deckService.SaveDeck(deckId, edited);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                (onFailure ?? Report)(SaveDeckFailed.Explain(exception));
            }
        }
    }

    void Report(Exception exception) => _ = errorService.ReportException(exception);
}
