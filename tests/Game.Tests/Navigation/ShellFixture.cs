/*
 * Starts a test engine with small probe scenes and loads an entry scene holding the shell, whose
 * container becomes Services. Tests push routes through History and wait with Settle. The
 * navigator then calls the Probe of the scene, which notes each call in Calls and draws its model
 * from Models, or makes one up. Property initialisers run before the constructor body, so the
 * stubs and lists exist when Install and the scene builders use them.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.UI.NavigationBar;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests;

/// <summary>The real shell around a few probe screens that note what the navigator does to them.</summary>
public abstract class ShellFixture : IDisposable
{
    protected ShellFixture()
    {
        Engine = new TestEngine(
            Install,
            Screen("Init"),
            Screen("Home", hasBar: true),
            Screen("Shop", hasBar: true),
            Screen("Match"),
            Screen("Settings", isDialog: true),
            Screen("Quit", isDialog: true),
            new("Broken", _ => throw new FormatException("A broken scene")),
            new(NavigationBarService.SceneName, _ => Calls.Add("bar loaded")),
            FlyingIcons.Scene
        );

        SceneRouteInfo[] routes =
        [
            new(Routes.Init, "Init"),
            new(Routes.Frontend, "Home"),
            new("/shop/:Item", "Shop"),
            new(Routes.Match, "Match"),
            new(Routes.Settings, "Settings"),
            new(Routes.Quit, "Quit"),
            new("/broken", "Broken"),
        ];
        var entry = new SceneTemplate(
            "Entry",
            scene =>
            {
                var camera = new Camera { Background = Palette.Ground };
                // The instance bound under this id is the same camera that is placed in the scene
                // a few lines below, so services and scene share it.
                scene.Bindings.Instance(camera).WithId(ICameraService.DefaultUICameraId);
                scene.Bindings.Instance<ISettingsService>(new SettingsService());
                scene.Bindings.Install(new CamerasInstaller()).Single<NavigationService>();
                scene.Add(new SceneObject("Camera", camera), Shell.Entry(new("Home", routes)));
            }
        );
        var scenes = Engine.Application.Scenes;
        scenes.Active = scenes.Load(entry with { SharesServices = true });
        // Everything resolved later, such as History and Navigator, comes from this container, so
        // the entry scene must be loaded first.
        Services = scenes.Active.Container;
        Stub.For(Errors)
            .Answer(
                nameof(IErrorService.ReportException),
                args =>
                {
                    Reported.Add((Exception)args[0]!);
                    // The report is noted but its stream never yields, as if nobody dismissed the
                    // error. Code that waited for it would stay stuck.
                    return Observable.Never<Unit>();
                }
            );
    }

    protected TestEngine Engine { get; }
    protected Container Services { get; }
    protected IFtueService Ftue { get; } = Stub.Of<IFtueService>();
    protected INakamaConnection Connection { get; } = Stub.Of<INakamaConnection>();
    protected IServerLocalisationService ServerStrings { get; } = Stub.Of<IServerLocalisationService>();
    protected List<string> Calls { get; } = [];
    protected List<Exception> Reported { get; } = [];

    /// <summary>The model stream of a scene's loader, where a test wants other than one model.</summary>
    protected Dictionary<string, IObservable<string>> Models { get; } = [];
    /// <summary>
    /// Shared by the probes and replayed to late subscribers, so a test can set a figure before the
    /// load begins. Null stands for no figure yet.
    /// </summary>
    protected BehaviorSubject<float?> Progress { get; } = new(null);
    protected INavigationService History => Services.Resolve<INavigationService>();
    protected ISceneNavigator Navigator => Services.Resolve<ISceneNavigator>();
    protected string Path => History.GetCurrentHistoryState().URL.AbsolutePath;

    /// <summary>The loaded probe scenes.</summary>
    protected IEnumerable<string> Shown =>
        Engine.Application.Scenes.FindAll<Probe>(includeInactive: true).Select(probe => probe.SceneObject.Name);

    IErrorService Errors { get; } = Stub.Of<IErrorService>();

    public void Dispose()
    {
        Engine.Dispose();
        GC.SuppressFinalize(this);
    }

    protected void Go(string path, Parameters? parameters = null)
    {
        History.PushState(path, parameters);
        Settle();
    }

    /// <summary>
    /// The limit is generous because one test waits here for a load that has to time out.
    /// </summary>
    protected void Settle() => Engine.Until(() => !Navigator.IsBusy, seconds: 60);

    /// <summary>
    /// Demands exactly one instance, active or not, and throws when there is none or more than one.
    /// </summary>
    protected T Find<T>()
        where T : class => Engine.Application.Scenes.FindAll<T>(includeInactive: true).Single();

    void Install(Bindings bindings)
    {
        bindings.Instance(Ftue);
        bindings.Instance(Errors);
        bindings.Instance(Connection);
        bindings.Instance(ServerStrings);
        bindings.Instance(Stub.Of<IFirstBootService>());
        bindings.Instance(Stub.Of<IDeckService>());
        bindings.Instance(new MatchArt());
    }

    /// <summary>
    /// The name serves as scene name, heading and object name. Shown and Note read the object name,
    /// so it has to stay equal to the name in the routes.
    /// </summary>
    SceneTemplate Screen(string name, bool hasBar = false, bool isDialog = false) =>
        new(
            name,
            scene =>
            {
                var title = Heading();
                var canvas = isDialog ? Dialog(name, title) : WidePage(Header(name), title);
                scene.Add(
                    canvas,
                    new SceneObject(name, new Probe(this) { viewModel = title.As<ProbeView>(), canvas = canvas })
                );
                if (hasBar)
                    canvas.As<NavigationBarSpace>();
            }
        );

    protected sealed class ProbeView : ViewModel<string>
    {
        protected override void OnModelChanged(string model)
        {
            this.GetComponent<Label>()!.Text = model;
            // Lets a test provoke an error inside the engine, rather than in the model stream, by
            // choosing this model text.
            if (model == "misplaced")
                Transform.SetParent(Transform);
        }
    }

    /// <summary>
    /// Holds on to the fixture, so that its notes and models are those of the running test.
    /// </summary>
    protected sealed class Probe(ShellFixture test) : BaseScreenLocationLoader<ProbeView, string>
    {
        public override IObservable<float?> LoadingProgress => test.Progress;

        /// <summary>
        /// Nothing is awaited, so the task is already complete on return and leaving a probe takes
        /// no time.
        /// </summary>
        public override async Task NavigateAway(Uri url, Parameters? parameters, bool isPopup) =>
            Note(isPopup ? "covered" : "away");

        public override void OnFocusGained() => Note("focused");

        public override void OnFocusLost() => Note("blurred");

        protected override async Task<IObservable<string>?> CreateModel(Uri url, Parameters? parameters)
        {
            // FirstLoad tells a fresh loader from one that is reused, which is how tests see
            // whether a screen was built anew.
            Note(FirstLoad ? "load" : "reload");
            // A stream in Models under the scene's name wins. Otherwise a single text is made:
            // "Shop gems" for the item gems, or "Match " when there are no parameters.
            return test.Models.GetValueOrDefault(SceneObject.Name)
                ?? Observable.Return($"{SceneObject.Name} {parameters?.GetParam<string>("Item")}");
        }

        void Note(string call) => test.Calls.Add($"{SceneObject.Name} {call}");
    }
}
