/*
 * Binds ChronicleService through the Single call on the bindings it receives.
 */
namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>Binds the chronicles.</summary>
public sealed class ChroniclesInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<ChronicleService>();
}
