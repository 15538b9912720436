using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Scenes;

public static partial class CardTemplates
{
    /// <summary>Far out of any scene camera's sight.</summary>
    internal static readonly Vector3 Offstage = new(0, -2000, 0);

    /// <summary>Draws cards into textures for effects. A card fills its texture's height, less a small margin.</summary>
    public static Template<CardRenderTextureManager> RenderTextures { get; } =
        new(view =>
        {
            (view.baseLocalPosition, view.gap, view.template) = (Offstage, new(20, 0, 0), RenderSlot);
            return new SceneObject(nameof(RenderTextures));
        });

    static Template<CardRenderTexture> RenderSlot =>
        new(view =>
            new SceneObject(nameof(RenderSlot)).WithChildren(
                view.fullCard = InWorld.Build(),
                view.viewCamera = StudioCamera(WorldHeight * 1.1f).Also(camera => camera.Enabled = false)
            )
        );

    /// <summary>Looks squarely at its parent's origin, over a clear background.</summary>
    internal static Camera StudioCamera(float viewHeight) =>
        new SceneObject(nameof(Camera))
            .Add(
                new Camera
                {
                    Orthographic = true,
                    OrthographicSize = viewHeight / 2,
                    Background = Colour.Clear,
                    FarClip = 10,
                }
            )
            .Also(camera => camera.Transform.LocalPosition = new(0, 0, -5));
}
