/*
 * Publishes the overlay components assigned in the scene under their interfaces, so that whoever
 * asks for an interface gets that very instance and needs no reference to the scene object behind
 * it.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Binds the tutorial's three overlays, which live in the entry scene.</summary>
public sealed class FtueOverlaysInstaller : Component, IInstaller
{
    public required FtueDarkenOverlay darkenOverlay;
    public required FtuePopupController popupController;
    public required FtuePromptController promptController;

    public void Install(Bindings bindings)
    {
        bindings.Instance(darkenOverlay).As<IFtueDarkenOverlay>();
        bindings.Instance(popupController).As<IFtuePopupController>();
        bindings.Instance(promptController).As<IFtuePromptController>();
    }
}
