/*
 * Registers CosmeticsService with the bindings so that other features can have it injected.
 */
namespace QuillmoorGames.Velk.Game.Cosmetics;

/// <summary>Binds the player's cosmetics.</summary>
public sealed class CosmeticsInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<CosmeticsService>();
}
