using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    /// <summary>What buys the offer that has been opened, which is shown once its pictures are there.</summary>
    public Button BuyButton
    {
        get
        {
            ShopBuyButtonViewModel? found = null;
            Until(() =>
                (found = View<ShopFullscreenViewModel>().GetComponentInChildren<ShopBuyButtonViewModel>()) is not null
            );
            return found!.buyButton!;
        }
    }

    /// <summary>The first active component of a kind, to aim at its parts.</summary>
    public T View<T>()
        where T : Component =>
        Sight.ActiveObjects().Select(node => node.GetComponent<T>()).FirstOrDefault(view => view is not null)
        ?? throw new InvalidOperationException($"No {typeof(T).Name} is active.{Describe()}");
}
