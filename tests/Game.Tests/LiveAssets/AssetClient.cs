/*
 * Lets tests download, cache and load live assets as a started application would, with helpers to
 * move through game stages and inspect cached files. The constructor describes one scene and
 * restarts into it; Install then binds the cluster, the supporting services and the live-asset
 * installer.
 */
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Tests.Network;
using QuillmoorGames.Velk.Scenes.Screens;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Game.Tests.LiveAssets;

/// <summary>The live-asset services over real files and real HTTP, in an application that can be started again.</summary>
sealed class AssetClient : TestEngine
{
    public AssetClient(int port)
        : base([], dataPath: null)
    {
        // The port is looked up when the scene is installed, so a restart uses the port of Line if
        // there is one and otherwise the one given here.
        Scenes = [new SceneTemplate("Assets", scene => Install(scene, Line?.Port ?? port)) { SharesServices = true }];
        Restart();
    }

    public IAssetDownloadService Downloads => Get<IAssetDownloadService>();
    public IBaseAssetLoaderService<AssetType> Loader => Get<IBaseAssetLoaderService<AssetType>>();
    public PendingErrors PendingErrors => Get<PendingErrors>();
    /// <summary>
    /// Install binds the input blocker as the SceneObject, so this lookup returns the blocker.
    /// </summary>
    public bool IsInputBlocked => Get<SceneObject>().ActiveSelf;

    public void Reach(GameStage stage) => Run(Downloads.SetGameStage(stage, showInputBlocker: false));

    public string CachePath(string name) => Path.Join(Platform.DataPath, "LiveUpdates", name);

    /// <summary>
    /// A missing file gives null, which keeps it distinct from a cached but empty one.
    /// </summary>
    public string? Cached(string name) => File.Exists(CachePath(name)) ? File.ReadAllText(CachePath(name)) : null;

    /// <summary>Lets a quarter of an hour go by in long frames.</summary>
    public void AwaitNextCheck()
    {
        Time.Scale = 600;
        // At sixty frames a second each frame counts as 10 s at this scale, so 92 frames make 920
        // s, just over the 900 s of a quarter of an hour. The frames at normal speed then give a
        // check time to proceed.
        Step(92);
        Time.Scale = 1;
        Step(10);
    }

    static void Install(Scene scene, int port)
    {
        // One blocker is shared by the scene, the bindings and the installer, so the state that
        // tests read is the one the services change.
        var inputBlocker = ConnectionScreens.InputBlocker();
        scene.Add(inputBlocker);
        scene.Bindings.Instance(inputBlocker);
        scene.Bindings.BindCluster(port);
        scene.Bindings.Single<PendingErrors>();
        scene.Bindings.Single<JSONService>();
        scene.Bindings.Single<FullDiskNotice>();
        scene.Bindings.Install(new LiveAssetsInstaller(AssetLocations.Options, inputBlocker));
    }
}
