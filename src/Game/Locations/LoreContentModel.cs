using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>One entry of a card's lore, locked until its level is reached and it is claimed.</summary>
public sealed class LoreContentModel
{
    public string? Quote { get; set; }
    public string? Content { get; set; }
    public int Level { get; set; }
    public LoreStatusType Status { get; set; }
    public CallToActionModel? CallToActionModel { get; set; } = new() { Amount = Observable.Return(0) };
    public bool IsNewlyUnlocked { get; set; }
    public Action? OnClaimPressed { get; set; }
}
