using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The areas of the interface that the tutorial and live operations can hide or lock.</summary>
public static class Tags
{
    public static UITag NavigationBar { get; } = new(UITagID.NavigationBar);
    public static UITag Shop { get; } = new(UITagID.Shop);
    public static UITag Collection { get; } = new(UITagID.Collection);
    public static UITag Decks { get; } = new(UITagID.Decks);
    public static UITag Season { get; } = new(UITagID.Season);
    public static UITag SeasonWidget { get; } = new(UITagID.SeasonWidget, Season);
    public static UITag News { get; } = new(UITagID.News);
    public static UITag Ranked { get; } = new(UITagID.Ranked);
    public static UITag Tasks { get; } = new(UITagID.Tasks);
    public static UITag Profile { get; } = new(UITagID.Profile);
    public static UITag Play { get; } = new(UITagID.Play);
    public static UITag CollectionLevel { get; } = new(UITagID.CollectionLevel);
    public static UITag SelectionLocation { get; } = new(UITagID.SelectionLocation);
    public static UITag LocationInfoButton { get; } = new(UITagID.LocationInfoButton, SelectionLocation);
    public static UITag Lore { get; } = new(UITagID.Lore);
    public static UITag UpgradeMode { get; } = new(UITagID.UpgradeMode);
    public static UITag DragRotator { get; } = new(UITagID.DragRotator);

    /// <summary>Fades the part out while its tag is hidden, and locks it while its tag is disabled.</summary>
    public static T Tagged<T>(this T node, UITag? tag)
        where T : ISceneNode =>
        node.Also(self => self.GetOrAdd<CanvasGroup>()).With(new CanvasGroupUITagHolder { uiTag = tag });

    /// <summary>Tags a button whose look also fades it, and so needs a canvas group apart from the tag's.</summary>
    public static ButtonVisual Gated(this ButtonVisual visual, UITag tag) =>
        visual.Tagged(tag).Also(self => self.canvasGroup = self.As(new CanvasGroup()));
}
