/*
 * Replaces the step after a successful rename: it goes back as the base class does, then opens
 * matchmaking with the selected deck.
 */
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Metrics;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The tutorial's name step, which goes on to matchmaking as the play button would have.</summary>
public sealed class FtueNameChangeLocationLoader : NameChangeLocationLoader
{
    [Inject]
    IDeckService deckService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    protected override void Continue()
    {
        var options = new GameModeInfo().CreateMatchMakingOptions(
            deckService.SelectedDeck.Current(),
            deckService.GameModeList.Current() ?? []
        );
        base.Continue();
        // Without options the player stays where going back has led, and no matchmaking timer is
        // started.
        if (options is null)
            return;

        metricsService.StartMatchmakingTimer(GameMode.Ranked);
        NavigationService.OpenMatchmaking(options);
    }
}
