/*
 * Keeps badge counts in two tables: those that subscribers see and those held back. SetCta picks
 * the table through IsHeldBack, and while no table of minimum levels is loaded, that is the second
 * one. The first connection starts LoadConfig, which reads the minimums and then follows the
 * player's level. The config and each new level run ReleaseReached, which puts held counts through
 * SetCta again.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Holds each badge back until the player's collection level reaches the minimum that live operations set for it.</summary>
public sealed class CallToActionService : ICallToActionService, IDisposable
{
    const string ConfigFlag = "CtaConfig";

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    readonly BehaviorSubject<Dictionary<string, int>> visible = new([]);
    readonly Dictionary<string, int> heldBack = [];
    readonly CompositeDisposable disposables = [];
    Dictionary<string, int>? minimumLevels;
    int collectionLevel;

    public IObservable<int> SubscribeToCta(string cta) => visible.Select(counts => counts.GetValueOrDefault(cta));

    public IObservable<bool> SubscribeToShowCta(string cta) => SubscribeToCta(cta).Select(count => count > 0);

    public void SetCta(string cta, int amount)
    {
        if (IsHeldBack(cta))
        {
            Store(heldBack, cta, amount);
            return;
        }

        heldBack.Remove(cta);
        if (Store(visible.Value, cta, amount))
            visible.OnNext(visible.Value);
    }

    public void RemoveCta(string cta) => SetCta(cta, 0);

    public void Dispose() => disposables.Dispose();

    /// <summary>True when the table changed.</summary>
    static bool Store(Dictionary<string, int> counts, string cta, int amount)
    {
        // Readers get 0 for an id without an entry, so a count below 1 is dropped, not stored.
        // Removing an absent id reports no change, and SetCta then publishes nothing.
        if (amount < 1)
            return counts.Remove(cta);
        // Compared before the write: 3 over 3 gives false, 3 over 2 gives true.
        var changed = counts.GetValueOrDefault(cta) != amount;
        counts[cta] = amount;
        return changed;
    }

    /// <summary>
    /// Take(1) keeps a reconnection from loading the config again and adding a second subscription
    /// to the level.
    /// </summary>
    [Inject]
    void Initialise() =>
        nakamaConnection
            .Connected.Where(connected => connected)
            .Take(1)
            .Subscribe(_ => LoadConfig().Forget())
            .AddTo(disposables);

    async Task LoadConfig()
    {
        await MainThread.Switch();
        if (await nakamaConnection.GetFlag(ConfigFlag) is { Value: { } json })
        {
            minimumLevels = JsonConvert.DeserializeObject<Dictionary<string, int>>(json);
            ReleaseReached();
        }

        collectionLevelService
            .GetPlayerCollectionLevel()
            .Subscribe(level =>
            {
                collectionLevel = level.Score;
                ReleaseReached();
            })
            .AddTo(disposables);
    }

    /// <summary>
    /// With a minimum of 50, a score of 49 holds the badge back and 50 lets it through. Once the
    /// table is loaded, an id that it does not list passes at any level.
    /// </summary>
    bool IsHeldBack(string cta) =>
        minimumLevels is null || (minimumLevels.TryGetValue(cta, out var minimum) && collectionLevel < minimum);

    void ReleaseReached()
    {
        // Loops over a copy, because SetCta writes to heldBack as it goes.
        foreach (var (cta, amount) in heldBack.ToList())
        {
            if (minimumLevels?.ContainsKey(cta) == true)
                SetCta(cta, amount);
        }
    }
}
