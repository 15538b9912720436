using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Frontend;

public class MatchLauncherTests
{
    [Fact]
    public void TheTutorialRedirectsPlayOnlyWhileItsStepLasts()
    {
        var step = new ReactiveProperty<FtueStep?>(
            new()
            {
                FtueForceNavigation = new() { FromPath = Routes.Frontend, ToPath = Routes.FtueName },
            }
        );
        var (tutorial, navigation) = (Stub.Of<IFtueService>(), Stub.Of<INavigationService>());
        Stub.For(tutorial).Answer(nameof(tutorial.CurrentFtueStep), _ => step);
        Stub.For(navigation)
            .Answer(nameof(navigation.GetCurrentHistoryState), _ => new HistoryState(new("velk://game/frontend")));
        using var engine = new TestEngine(bindings =>
        {
            bindings.Instance(tutorial).As<IFtueService>();
            bindings.Instance(navigation).As<INavigationService>();
            bindings.Instance(Stub.Of<ISceneNavigator>()).As<ISceneNavigator>();
            bindings.Instance(Stub.Of<IMetricsService>()).As<IMetricsService>();
            bindings.Instance(Stub.Of<IMapService>()).As<IMapService>();
            bindings.Instance(Stub.Of<IDeckService>()).As<IDeckService>();
            bindings.Instance(Stub.Of<INakamaConnection>()).As<INakamaConnection>();
            bindings.Instance(Stub.Of<IMatchService>()).As<IMatchService>();
            bindings.Instance(Stub.Of<IErrorService>()).As<IErrorService>();
            bindings.Instance(new LoadingSpinnerOverlay()).As<ILoadingSpinnerOverlay>();
        });
        using var launcher = engine.Services.Create<MatchLauncher>();

        Assert.True(launcher.TryRedirect());
        step.Value = null;
        Assert.False(launcher.TryRedirect());

        Assert.Equal(Routes.FtueName, Assert.Single(Stub.For(navigation).CallsTo(nameof(navigation.PushState)))[0]);
    }
}
