namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Binds a match's effects, whose pools are made under this object. The scene binds the board's locators.</summary>
public sealed class MatchVfxInstaller(AssignedMatchVfxData effects, Camera? overlayCamera = null)
    : Component,
        IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Instance(effects);
        bindings.Single<ScenePlayableDirector>();
        bindings.Single<MatchVfxService>().WithArguments(new MatchVfxService.Settings(Transform, overlayCamera));
    }
}
