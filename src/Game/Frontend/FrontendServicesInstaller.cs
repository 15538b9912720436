namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Binds the wallet, the badges and the queue of rewards to show. The wallet handles server responses.</summary>
public sealed class FrontendServicesInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<WalletService>();
        bindings.Single<CallToActionService>();
        bindings.Single<UiCommandService>().Eager();
    }
}
