/*
 * Fills the news screen from one model: social links, articles and the two buttons for news and
 * inbox. The lists go into fresh container models on each change, while the button models are
 * passed on as they are.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The tabs of the news screen.</summary>
public enum NewsTabs
{
    Inbox,
    News,
}

/// <summary>The articles, and the links to the game's pages elsewhere.</summary>
public sealed class NewsScreenModel
{
    /// <summary>
    /// Both lists start empty, so a model that sets neither still shows the empty notice instead of
    /// failing on the count.
    /// </summary>
    public List<SocialIconModel> SocialIcons { get; init; } = [];
    public List<NewsItemModel> NewsItems { get; init; } = [];
    public ButtonModel? NewsButton { get; init; }
    public ButtonModel? InboxButton { get; init; }
}

/// <summary>The news screen.</summary>
public sealed class NewsScreenViewModel : ViewModel<NewsScreenModel>
{
    public SocialIconContainerViewModel? socialIcons;
    public NewsItemContainerViewModel? newsItems;
    public SceneObject? emptyNotice;
    public ButtonViewModel? newsButton;
    public ButtonViewModel? inboxButton;

    protected override void OnModelChanged(NewsScreenModel model)
    {
        socialIcons?.Model = new() { Models = model.SocialIcons };
        newsItems?.Model = new() { Models = model.NewsItems };
        // Depends on the articles alone; social icons do not keep the notice away.
        emptyNotice?.SetActive(model.NewsItems.Count == 0);
        newsButton?.Model = model.NewsButton;
        inboxButton?.Model = model.InboxButton;
    }
}
