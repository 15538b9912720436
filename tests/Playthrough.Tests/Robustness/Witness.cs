/*
 * Judges a running game from outside by looking at it after each step of a TestGame. Look keeps
 * the frame counts of input and loading, records routes in the trail and subscribes Follow to the
 * navigation of each new application. Follow weighs a change of location against recent input and
 * the ways in WaysOn, while FollowWallet weighs a fall in the server's wallet against the figures
 * that ReadFigures saw when a final button was clicked. Both report through Complain, which keeps
 * the first complaint only. A test creates the witness before it plays and reads Complaint and
 * PricesPaid afterwards.
 */
using System.Text.RegularExpressions;
using Games.Quillmoor.Navigation;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>Watches a game that is played without a plan, and notes each screen that nobody asked for, and each price that nobody saw.</summary>
sealed partial class Witness
{
    /// <summary>
    /// Added to a route that opens as a dialog, so that the trail and WaysOn tell it from the same
    /// route opened as a screen.
    /// </summary>
    const string Dialog = " dialog";
    const int FramesBetweenLooks = 10;

    /// <summary>What a press does at once has happened by then.</summary>
    const int FramesToAnswer = 3;

    /// <summary>
    /// By the game's clock, a press older than this no longer accounts for a price.
    /// </summary>
    static readonly TimeSpan LongestPurchase = TimeSpan.FromMinutes(1);

    /// <summary>They remember a press that comes while the screens are changing.</summary>
    static readonly string[] Tabs =
    [
        Routes.Frontend,
        Routes.CardCollection,
        Routes.Shop,
        Routes.News,
        Routes.SeasonPass,
    ];

    /// <summary>Where a screen leads by itself, or once the server has answered.</summary>
    static readonly ILookup<string, string> WaysOn = new (string From, string To)[]
    {
        ("", Routes.Init),
        (Routes.Init, Routes.Frontend),
        (Routes.Init, Routes.Match),
        (Routes.Init, Routes.PostMatch),
        (Routes.Frontend, Routes.Match),
        (Routes.Frontend, Routes.PostMatch),
        (Routes.Frontend, Routes.RateGame + Dialog),
        (Routes.ChangeName + Dialog, Routes.Settings + Dialog),
        (Routes.Chronicles, Routes.Match),
        (Routes.Matchmaking, Routes.Match),
        (Routes.Matchmaking, Routes.Frontend),
        (Routes.Matchmaking, Routes.PrivateGame),
        (Routes.Match, Routes.PostMatch),
        (Routes.Match, Routes.Frontend),
        (Routes.Match, Routes.Chronicles),
    }.ToLookup(way => way.From, way => way.To);

    readonly TestGame game;
    /// <summary>
    /// Buttons that already have a subscription; a second one would count a single click as two
    /// presses.
    /// </summary>
    readonly HashSet<Button> finalButtons = [];
    /// <summary>
    /// Oldest first, each with the figures of its moment. A price uses one up.
    /// </summary>
    readonly List<(DateTimeOffset Time, HashSet<int> Figures)> finalPresses = [];
    readonly List<string> trail = [];
    Application? application;
    ISceneNavigator? navigator;
    /// <summary>
    /// Replaced as a whole by each reading and never changed in place, so the presses that hold an
    /// earlier set keep it.
    /// </summary>
    HashSet<int> figures = [];
    string player = "";
    Dictionary<string, int> wallet = [];
    int frame;
    int lastInput;
    /// <summary>
    /// First frame of the latest unbroken run of busy frames, as lastBusy is its last.
    /// </summary>
    int busySince;
    int lastBusy;

    public Witness(TestGame game)
    {
        this.game = game;
        game.Stepped += _ => Look();
    }

    /// <summary>What was seen first, and the screens that led to it.</summary>
    public string? Complaint { get; private set; }

    public int PricesPaid { get; private set; }

    static bool IsInput =>
        Pointers.WasPressed
        || Pointers.IsPressed
        || Pointers.WasReleased
        || Array.Exists(Monkey.Keys, Keyboard.WasPressed);

    void Look()
    {
        frame++;
        // A restart brings another application, whose navigation needs a subscription of its own,
        // so the navigator is looked up again.
        if (game.Application != application)
            (application, navigator) = (game.Application, null);
        if (navigator is null && application.Scenes.Services is { } services)
        {
            navigator = services.Resolve<ISceneNavigator>();
            services.Resolve<INavigationService>().OnLocationChanged += Follow;
            // From here on the trail has a last entry, which Follow and the check below rely on.
            trail.Add("");
        }

        // A screen that has closed a part of itself says so without a word.
        if (navigator is not null && game.Route is var route && trail[^1] != route && trail[^1] != route + Dialog)
            trail.Add(route);

        if (IsInput)
            lastInput = frame;
        if (navigator is { IsBusy: true })
        {
            // Busy in frames 40 to 42, the run keeps 40; after a pause in 43, frame 44 begins a
            // new one.
            busySince = lastBusy == frame - 1 ? busySince : frame;
            lastBusy = frame;
        }

        // A press reads at once, since the last regular look may be nine frames old and the price
        // may have changed.
        if (frame % FramesBetweenLooks == 0 || Pointers.WasPressed)
            ReadFigures();
        FollowWallet();
    }

    void Follow(Uri url, Parameters? parameters)
    {
        var isDialog = parameters?.GetParam<bool?>(Consts.NavigationParams.IsPopup) == true;
        var (from, to) = (trail[^1], url.AbsolutePath + (isDialog ? Dialog : ""));
        // The screen beneath the dialogs: with a settings dialog and a rename dialog opened over
        // the hub, this is still the hub.
        var screen = trail.FindLast(place => !place.EndsWith(Dialog, StringComparison.Ordinal)) ?? "";
        trail.Add(to);

        // Input in frame 100 accounts for a change up to frame 102. A tab may come later: if
        // loading lasts from 40 to 90 and the press falls in 50, the tab may open until 92.
        var isAsked =
            IsInput
            || frame - lastInput < FramesToAnswer
            || (Tabs.Contains(to) && frame - lastBusy < FramesToAnswer && lastInput >= busySince);

        // Whoever has opened dialogs over a screen is still there.
        var leadsOn = LeadsOn(from, to) || LeadsOn(screen, to);

        // A lesson takes the place of the one before.
        var isReplaced = parameters?.GetParam<bool?>(Consts.NavigationParams.ForceReload) == true;
        // A match is judged more strictly: unless the reload is forced, input is no excuse there,
        // and only the ways listed for it will do.
        if (to == from && !isReplaced)
            Complain("Opened twice");
        else if (from == Routes.Match && !isReplaced ? !WaysOn[from].Contains(to) : !isAsked && !leadsOn)
            Complain("Opened unasked");
    }

    /// <summary>
    /// A lookup gives an empty sequence for a place without an entry, so such a place leads nowhere
    /// but to the rewards.
    /// </summary>
    static bool LeadsOn(string from, string to) => to == Routes.GachaRewards || WaysOn[from].Contains(to);

    /// <summary>Remembers what is on screen for a press that cannot be taken back.</summary>
    void ReadFigures()
    {
        Button[] shown =
        [
            .. Sight
                .ActiveObjects()
                .Select(node => node.GetComponent<FinalPress>()?.GetComponent<Button>())
                .OfType<Button>(),
        ];
        if (shown is [])
            return;

        // Without its comma "1,250" is one figure, 1250, and not 1 and 250.
        figures =
        [
            .. Sight
                .VisibleTexts()
                .SelectMany(text => Figure().Matches(text.Replace(",", "")))
                .Select(figure => int.Parse(figure.Value)),
        ];
        // Add is true only for a button not seen before. The handler reads the figures when the
        // click comes, not when it subscribes.
        foreach (var button in shown.Where(finalButtons.Add))
            button.Clicked.Subscribe(_ => finalPresses.Add((game.Clock.GetUtcNow(), figures)));
    }

    /// <summary>Each price that the server takes needs a press of its own.</summary>
    void FollowWallet()
    {
        var profiles = game.Server.Backend.Database.Query(
            row => (Player: row.GetString(0), Wallet: row.GetString(1)),
            "SELECT user_id, json_extract(value, '$.wallet') FROM profiles"
        );
        if (profiles is not [.., var current])
            return;

        // Another player's wallet is no earlier state of this one, so a change of account compares
        // nothing and costs nothing.
        var former = current.Player == player ? wallet : [];
        (player, wallet) = (current.Player, JsonConvert.DeserializeObject<Dictionary<string, int>>(current.Wallet)!);
        finalPresses.RemoveAll(press => game.Clock.GetUtcNow() - press.Time > LongestPurchase);
        foreach (var (currency, balance) in former)
        {
            // A currency that is gone counts as zero. From 500 to 380 the price is 120, and a
            // press must have had 120 on screen; a gain is negative and is skipped.
            var price = balance - wallet.GetValueOrDefault(currency);
            if (price <= 0)
                continue;

            PricesPaid++;
            var press = finalPresses.FindIndex(press => press.Figures.Contains(price));
            if (press < 0)
                Complain($"Took {price} {currency} unseen");
            else
                finalPresses.RemoveAt(press);
        }
    }

    void Complain(string what) => Complaint ??= $"{what}: {string.Join(" > ", trail.TakeLast(8))}";

    /// <summary>
    /// Nine digits at most, since 999,999,999 still fits an int; a longer run is split into several
    /// figures.
    /// </summary>
    [GeneratedRegex(@"\d{1,9}")]
    private static partial Regex Figure();
}
