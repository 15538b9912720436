namespace QuillmoorGames.Velk.Game.Shop;

/// <summary>Binds the shop and the checks before a spend.</summary>
public sealed class ShopInstaller(ShopService.Settings settings, SceneObject soundObject) : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<ShopService>().WithArguments(settings, soundObject);
        bindings.Single<NotEnoughCurrencyService>();
    }
}
