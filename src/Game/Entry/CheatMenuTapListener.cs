/*
 * Refills the cheat registry on injection, then merges a key stream and a touch stream into one
 * subscription that flips the menu's Enabled, until Dispose ends it.
 */
using QuillmoorGames.Velk.Game.Debug;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>Fills the cheat registry. While debugging is on, F12 or a touch held in the top left corner toggles the menu.</summary>
public sealed class CheatMenuTapListener(CheatMenu cheatMenu, IDebugService debugService) : IDisposable
{
    static readonly TimeSpan OpenMenuHoldTime = TimeSpan.FromSeconds(2);
    static readonly TimeSpan KeyQuietTime = TimeSpan.FromMilliseconds(250);

    readonly CompositeDisposable disposables = [];

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise()
    {
        CheatCollection.Clear();
        CheatCollection.PopulateFrom(typeof(CheatMenuTapListener).Assembly);
        CheatCollection.PopulateFrom(typeof(CheatMenu).Assembly);

        // Passes a press on once 250 milliseconds have gone by without another, so a quick double
        // press toggles once.
        var keyPresses = Streams
            .EveryFrame()
            .Where(_ => debugService.IsDebugEnabled && Keyboard.WasPressed(Key.F12))
            .Debounce(KeyQuietTime);
        // Each change of the held state replaces the running timer, so letting go after 1.9
        // seconds swaps it for an empty stream and nothing toggles.
        var longTouches = Streams
            .Watch(IsCornerHeld)
            .Select(held => held ? Streams.Timer(OpenMenuHoldTime) : Observable.Empty<long>())
            .Switch();
        keyPresses.Merge(longTouches).Subscribe(_ => cheatMenu.Enabled = !cheatMenu.Enabled).AddTo(disposables);
    }

    bool IsCornerHeld() =>
        debugService.IsDebugEnabled && Pointers.IsPressed && debugService.TouchPositionIsValid(Pointers.Position);
}
