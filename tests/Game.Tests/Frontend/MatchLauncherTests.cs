/*
 * Checks where the play button leads: a forced tutorial step comes first, then a tutorial match
 * that is due, then the place selected on the map. The only test connects MatchLauncher to stubs
 * whose answers read the locals step and isMatchDue at the time of the call. It presses play four
 * times, changing the step, the launcher or the due match in between, and compares the routes
 * pushed on the navigation stub.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Frontend;

public class MatchLauncherTests
{
    [Fact]
    public void PlayFollowsTheTutorialBeforeTheSelectedPlace()
    {
        // Both locals are captured by the stub answers below, so assigning them later changes what
        // the launcher sees without any new stubbing.
        var (step, isMatchDue) = (
            new ReactiveProperty<FtueStep?>(
                new()
                {
                    FtueForceNavigation = new() { FromPath = Routes.Frontend, ToPath = Routes.FtueName },
                }
            ),
            true
        );
        var tutorial = Stub.Of<IFtueService>();
        Stub.For(tutorial).Answer(nameof(tutorial.IsMatchAwaited), _ => Observable.Return(false));
        // HasFtueMatch must fill its out argument when it returns true. While a match is due, the
        // assignment to args[0] does that and the null check yields true; otherwise the && stops
        // early, leaves the argument alone and gives false.
        Stub.For(tutorial)
            .Answer(nameof(tutorial.CurrentFtueStep), _ => step)
            .Answer(nameof(tutorial.HasFtueMatch), args => isMatchDue && (args[0] = "lesson") is not null)
            .Answer(nameof(tutorial.GetFtueMatchFromStepId), _ => new FtueMatch())
            .Answer(nameof(tutorial.PlayFtueMatchFromStepId), _ => Task.FromResult<OpponentInfo?>(null));
        var navigation = Stub.Of<INavigationService>();
        // The player stands on the frontend, which is where the forced step starts from.
        Stub.For(navigation)
            .Answer(nameof(navigation.GetCurrentHistoryState), _ => new HistoryState(new("velk://game/frontend")));
        // Index 0 selects the only marker, a chronicle already started, so a press with no
        // tutorial in the way must lead to the chronicles.
        var map = Stub.Of<IMapService>();
        Stub.For(map)
            .Answer(nameof(map.HardSelectedLocationIndex), _ => Observable.Return(0))
            .Answer(
                nameof(map.LocationMarkerData),
                _ =>
                    Observable.Return<List<BaseLocationMarkerData>>([
                        new ChronicleLocationMarkerData(new(), started: true),
                    ])
            );
        var decks = Stub.Of<IDeckService>();
        // The selected deck is for Ranked, the one mode on the list.
        Stub.For(decks)
            .Answer(nameof(decks.SelectedDeck), _ => Observable.Return<DeckInfo?>(new("deck", GameMode.Ranked)))
            .Answer(nameof(decks.GameModeList), _ => Observable.Return<List<GameMode>>([new(GameMode.Ranked, new())]));
        // The player is online and in no match throughout, which leaves the tutorial and the map
        // to decide.
        var connection = Stub.Of<INakamaConnection>();
        Stub.For(connection)
            .Answer(nameof(connection.Connected), _ => Observable.Return(true))
            .Answer(nameof(connection.UserMatchState), _ => Observable.Return(UserMatchStates.NotInMatch));
        using var engine = new TestEngine(bindings =>
        {
            bindings.Instance(tutorial).As<IFtueService>();
            bindings.Instance(navigation).As<INavigationService>();
            bindings.Instance(Stub.Of<ISceneNavigator>()).As<ISceneNavigator>();
            bindings.Instance(Stub.Of<IMetricsService>()).As<IMetricsService>();
            bindings.Instance(map).As<IMapService>();
            bindings.Instance(decks).As<IDeckService>();
            bindings.Instance(connection).As<INakamaConnection>();
            bindings.Instance(Stub.Of<IMatchService>()).As<IMatchService>();
            bindings.Instance(Stub.Of<IChronicleService>()).As<IChronicleService>();
            bindings.Instance(Stub.Of<IErrorService>()).As<IErrorService>();
            bindings.Transient(typeof(ButtonRequests));
            bindings.Instance(new LoadingSpinnerOverlay()).As<ILoadingSpinnerOverlay>();
        });
        using var launcher = engine.Services.Create<MatchLauncher>();

        Play(launcher);
        // The step is gone, but this launcher has already met it and still leads to the tutorial
        // on the second press.
        step.Value = null;
        Play(launcher);
        // A fresh launcher has not seen the forced step, so the match that is due decides and the
        // third press opens it. Once that is no longer due, the fourth press falls through to the
        // map.
        using var nextVisit = engine.Services.Create<MatchLauncher>();
        Play(nextVisit);
        isMatchDue = false;
        Play(nextVisit);

        Assert.Equal(
            [Routes.FtueName, Routes.FtueName, Routes.Match, Routes.Chronicles],
            Stub.For(navigation).CallsTo(nameof(navigation.PushState)).Select(call => call[0])
        );

        // The play areas are asked for again at each press, so they reflect the present inputs.
        // The test relies on an area and its handler being there: a null would throw here. The
        // step lets the press take effect before the next input changes.
        void Play(MatchLauncher button)
        {
            button.PlayAreas(new()).Current()!.OnPlayPressed!();
            engine.Step();
        }
    }
}
