using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Keeps the overlay camera on while it is enabled and has something on that camera's layers.</summary>
public abstract class BaseVfxOverlayUser : Component
{
    [Inject(Optional = true)]
    protected IMatchVfxService? MatchVfxService { get; private set; }

    protected override void OnEnabled()
    {
        if (TransformHasVfxOverlay(Transform))
            MatchVfxService?.RegisterVfxOverlayUser(this);
    }

    protected override void OnDisabled() => MatchVfxService?.UnregisterVfxOverlayUser(this);

    bool TransformHasVfxOverlay(Transform node) =>
        MatchVfxService is null
        || (MatchVfxService.VfxCullingMask & (1 << node.SceneObject.Layer)) != 0
        || node.Children.Any(TransformHasVfxOverlay);
}

/// <summary>An overlay user for objects that are no effect. It keeps its layer when its parents change theirs.</summary>
public sealed class VFXOverlayUser : BaseVfxOverlayUser, IIgnoreObjectChangeLayer;
