/*
 * Shows a card's rendered texture through a private copy of the bound renderer's material. The
 * clip resolves the texture source when it creates the behaviour; ProcessFrame then sets the
 * texture, and the end of the graph undoes the swap.
 */
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Puts a card's picture on the bound renderer.</summary>
public sealed class RenderTextureTrack : Track;

/// <summary>Shows the picture from the clip's start until the timeline stops.</summary>
public sealed class RenderTexturePlayableAsset : TimelineClip
{
    public NamedReference<RenderCardToTexture> renderCardToTexture;
    public string propertyId = Material.MainTextureInput;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new RenderTexturePlayableBehaviour(renderCardToTexture.Resolve(player), propertyId);
}

sealed class RenderTexturePlayableBehaviour(RenderCardToTexture? source, string propertyId) : ClipBehaviour
{
    Renderer? renderer;
    Material? originalMaterial;
    Material? copy;

    public override void ProcessFrame()
    {
        if (source?.Texture is not { } texture || Binding<Renderer>() is not { } bound)
            return;

        // Waits for the first frame that has both a texture and a renderer. The copy keeps the
        // texture off the shared material, which other renderers may use.
        if (copy is null)
        {
            (renderer, originalMaterial) = (bound, bound.SharedMaterial);
            bound.SharedMaterial = copy = originalMaterial is null ? new() : new(originalMaterial);
        }

        copy.SetTexture(propertyId, texture);
    }

    public override void OnGraphDestroyed()
    {
        // The original goes back before the copy is destroyed, so the renderer does not keep a
        // destroyed material.
        renderer.OrNull()?.SharedMaterial = originalMaterial;
        copy?.Destroy();
    }
}
