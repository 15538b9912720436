/*
 * Looks for memory that stays behind after screens are left. Run lists the visits as named
 * actions, and for each one warms up, measures the managed heap, repeats the visit and measures
 * again. Repeat returns to the hub after every visit, so both measurements are taken in the same
 * place. The growths are judged as one sum and then noted one by one, largest first.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>What each screen, dialog, drawer and large card leaves behind once it has been left.</summary>
static class Visits
{
    /// <summary>
    /// Growth is the total over this many visits, not for each: 1 MB here means about 50 kB left by
    /// every visit.
    /// </summary>
    const int Times = 20;

    static readonly string[] Screens =
    [
        Routes.SeasonPass,
        Routes.CollectionRewards,
        Routes.RankedRewards,
        Routes.Leaderboard,
        Routes.Chronicles,
        Routes.ChroniclesInfo,
        Routes.CardCollection,
        Routes.Shop,
        Routes.News,
        Routes.Customisation,
        Routes.DailyTasks,
    ];

    /// <summary>
    /// Opened with the popup parameter set, unlike the screens above.
    /// </summary>
    static readonly string[] Dialogs =
    [
        Routes.Settings,
        Routes.Quit,
        Routes.ChangeName,
        Routes.SwitchAccount,
        Routes.DeleteAccount,
        Routes.PrivateGame,
    ];

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        var game = drawn.Game;
        game.TakeWelcomeGift();
        List<(string Name, Action Visit)> visits =
        [
            .. Screens.Select(route => (route, new Action(() => game.Open(route)))),
            .. Dialogs.Select(route =>
                (route, new Action(() => game.Open(route, new() { [Consts.NavigationParams.IsPopup] = true })))
            ),
            ("the places' drawer", OpenDrawer),
            ("the deck editor", () => game.Open(Routes.DeckEdit + game.Get<IDeckService>().GetSelectedDeckId())),
            ("a large card", OpenCard),
            ("an offer in the shop", OpenOffer),
        ];

        var growths = visits.ConvertAll(entry =>
        {
            // Fills the caches, which may since have let go of what an earlier visit brought.
            Repeat(entry.Visit, 5);
            var before = Held();
            Repeat(entry.Visit, Times);
            return (entry.Name, Megabytes: (Held() - before) / 1e6);
        });
        // A visit after which the heap has shrunk counts as 0, so it cannot hide another's growth:
        // -0.5 MB and 0.3 MB sum to 0.3 MB.
        report.Under(
            $"growth after {Times} visits to each screen",
            growths.Sum(growth => Math.Max(0, growth.Megabytes)),
            2,
            "MB"
        );
        foreach (var (name, megabytes) in growths.OrderByDescending(growth => growth.Megabytes))
            Report.Note($"{name}: {megabytes:F2} MB");

        void Repeat(Action visit, int times)
        {
            for (var time = 0; time < times; time++)
            {
                visit();
                // Drawn both when open and after leaving, so that what drawing creates or lets go
                // of is part of the visit. The log is cleared each time, or its entries would
                // count as growth.
                drawn.Draw();
                game.Open(Routes.Frontend);
                drawn.Draw();
                game.ForgetLog();
            }
        }

        // It stays open on the map, over the name by which the next visit finds the place.
        void OpenDrawer()
        {
            game.OpenLocationDrawer("The Exchange");
            // The drawer is closed again before Repeat draws, so it has to be drawn here to be
            // seen at all.
            drawn.Draw();
            game.PressKey(Key.Escape);
            game.Until(() => !game.ShowsDrawer);
        }

        // A card's own path leads on to that of the player's copy.
        void OpenCard()
        {
            game.Get<INavigationService>().PushState(Routes.Card + "Card_00001");
            game.Until(() => game.Route.StartsWith(Routes.CardInstance, StringComparison.Ordinal));
            game.UntilRoute(game.Route);
        }

        // Opens the shop first, since the offer is clicked there, and waits for the offer's text
        // so that the draw which follows shows its contents.
        void OpenOffer()
        {
            game.Open(Routes.Shop);
            game.Click("Offer");
            game.Until(() => game.Shows("Everything in this offer"));
        }
    }

    static long Held()
    {
        // Objects with finalizers survive the first collection. Once their finalizers have run,
        // the forced collection can reclaim them, so that only what is still referenced should be
        // counted.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
