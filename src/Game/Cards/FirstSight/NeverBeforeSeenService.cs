/*
 * Turns a card coming into view into a request on OnRequestReceived, or silently marks it as seen.
 * Owned cards are registered as seen through a subscription to the collection, so RequestNewCard
 * needs to ask only the account data. The configuration starts with its defaults until
 * UpdateConfig has read the flag.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Asks for a card's first-sight screen, unless the player owns it or has met it before.</summary>
public sealed class NeverBeforeSeenService : INeverBeforeSeenService, IDisposable
{
    const string ForceShowKey = "show_never_seen_before";

    readonly Subject<string> requests = new();
    readonly CompositeDisposable disposables = [];

    [Inject]
    IMiscAccountDataService accountData = null!;

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    /// <summary>A developer's override, kept on the device: -1 follows the configuration, 0 is off and 1 is on.</summary>
    public static int ForceShow
    {
        get => Application.Current.Preferences.GetInt(ForceShowKey, -1);
        set
        {
            if (value == ForceShow)
                return;

            // With the key deleted, the getter falls back to -1.
            if (value < 0)
                Application.Current.Preferences.Delete(ForceShowKey);
            else
                Application.Current.Preferences.SetInt(ForceShowKey, value);
        }
    }

    public IObservable<string> OnRequestReceived => requests;
    public NeverBeforeSeenConfig Config { get; private set; } = new();

    bool IsEnabled => ForceShow < 0 ? Config.Enabled : ForceShow > 0;

    public void UpdateConfig() => ReadConfig().Forget();

    public void RequestNewCard(string cardId)
    {
        if (accountData.HasSeenCard(cardId))
            return;

        // An unknown id is logged and not registered, so it can still be presented once the
        // catalogue has it.
        if (cardDataService.FindCard(cardId) is null)
            GameLogger.Exception(new CardNotFound(cardId));
        else if (IsEnabled && !Config.IgnoredCardIds.Contains(cardId))
            Present(cardId);
        else
            RegisterCardAsSeen(cardId);
    }

    public void RegisterCardAsSeen(string cardId) => accountData.SeeCard(cardId);

    public void Dispose()
    {
        requests.OnCompleted();
        disposables.Dispose();
    }

    internal void Present(string cardId) => requests.OnNext(cardId);

    [Inject]
    void Initialise(ICardCollectionService collection) =>
        collection.OwnedCards.Subscribe(cardIds => cardIds.ForEach(RegisterCardAsSeen)).AddTo(disposables);

    async Task ReadConfig()
    {
        if (await connection.GetFlag("NeverBeforeSeenConfig") is { } flag)
            Config = WireJson.Require<NeverBeforeSeenConfig>(flag.Value);
    }
}
