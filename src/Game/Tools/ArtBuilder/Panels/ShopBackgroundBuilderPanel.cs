/*
 * Chooses the shop item that the builder draws and shows the style of its tile. Prepare selects
 * the first id, so CurrentData has an entry to look up before the user has chosen one.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>The controls of the shop background builder.</summary>
public sealed class ShopBackgroundBuilderPanel : ArtBuilderPanel<ShopBuilderData, ImageSerialization>
{
    public required ShopBackgroundBuilder builder;

    protected override ShopBackgroundBuilder Builder => builder;
    protected override string Kind => "shop";

    protected override Task Prepare()
    {
        // Relies on the catalogue that the builder's Initialise publishes; an empty one ends here.
        builder.SelectedShopItemId =
            builder.ShopItemIds.FirstOrDefault() ?? throw new InvalidOperationException("The shop is empty");
        return Task.CompletedTask;
    }

    protected override void DrawSelection()
    {
        var chosen = CheatControls.Choice("Item", builder.SelectedShopItemId, builder.ShopItemIds) ?? "";
        builder.SelectedShopItemId = Watched(builder.SelectedShopItemId, chosen);
        Gui.Label($"Style: {builder.CurrentData.ItemStyle}");
    }
}
