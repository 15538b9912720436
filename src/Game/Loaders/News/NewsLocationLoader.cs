/*
 * Builds the news screen from the chosen tab, the social links, the news and the user id, and
 * rebuilds it whenever one of them changes. AfterLoad adds a second subscription, which reports
 * unseen articles as seen while the news tab is selected. A press on an article goes through Open,
 * which may open its link, claim its gift or do both. UI commands are let through only between
 * gaining and losing focus.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.News;
using QuillmoorGames.Velk.Game.Socials;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Lists the news, marks it as seen while it shows, and opens or claims what the player presses.</summary>
public sealed class NewsLocationLoader : BaseScreenLocationLoader<NewsScreenViewModel, NewsScreenModel>
{
    /// <summary>Stands for the player's user id in an article's link.</summary>
    const string UserIdPlaceholder = "PlayedID";

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ISocialService socialService = null!;

    [Inject]
    INewsService newsService = null!;

    [Inject]
    IUiCommandService uiCommandService = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    ButtonRequests requests = null!;

    readonly ReactiveProperty<NewsTabs> selectedTab = new(NewsTabs.News);

    /// <summary>
    /// Pairs with OnFocusLost under the same reason, so that commands allowed for this screen stop
    /// when it loses focus.
    /// </summary>
    public override void OnFocusGained() =>
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.NewsScreen, true);

    public override void OnFocusLost() =>
        uiCommandService.AllowUICommandsProcess(UiCommandProcessReason.NewsScreen, false);

    protected override Task<IObservable<NewsScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<NewsScreenModel>?>(
            Observable.CombineLatest(
                selectedTab,
                socialService.SocialConfig,
                newsService.NewsConfig,
                nakamaConnection.UserId,
                CreateScreenModel
            )
        );

    protected override Task AfterLoad(Parameters? parameters)
    {
        // Any tab but News maps to null and is filtered out, so articles are not marked while
        // another tab is selected. Articles already seen are left out of the list, which may be
        // empty when the news is published again.
        selectedTab
            .CombineLatest(newsService.NewsConfig, (tab, config) => tab == NewsTabs.News ? config : null)
            .WhereNotNull()
            .Subscribe(config =>
                newsService.MarkAsSeen([
                    .. config.News.Where(article => !article.Value.IsSeen).Select(article => article.Key),
                ])
            )
            .AddTo(Disposables);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Has to agree with the two conditions in Open, or an article would look clickable and do
    /// nothing. A claimed gift without a link does not count.
    /// </summary>
    static bool AnswersAClick(NewsItem article) =>
        !string.IsNullOrEmpty(article.Link) || (article.HasGift && !article.IsClaimed);

    NewsScreenModel CreateScreenModel(NewsTabs tab, SocialConfig? socials, NewsConfig? config, string userId)
    {
        // Until the news has arrived the config may be null, and the screen then shows an empty
        // list and a count of 0 rather than failing.
        var articles = config?.News ?? [];
        return new()
        {
            SocialIcons = [.. socials?.Socials.Select(icon => SocialIconModel.Opening(icon, ErrorService)) ?? []],
            NewsItems =
            [
                .. articles
                    .Where(article => article.Value is not { IsClaimed: true, HideOnClaim: true })
                    .Select(article => CreateItem(article.Key, article.Value, userId)),
            ],
            NewsButton = new()
            {
                Selected = tab == NewsTabs.News,
                CallToActionModel = new()
                {
                    Amount = Observable.Return(articles.Values.Count(article => !article.IsSeen)),
                },
                OnPressed = () => selectedTab.Value = NewsTabs.News,
            },
            InboxButton = new()
            {
                Selected = tab == NewsTabs.Inbox,
                Interactable = false,
                OnPressed = () => selectedTab.Value = NewsTabs.Inbox,
            },
        };
    }

    /// <summary>
    /// A null callback marks an article that has nothing to open or claim.
    /// </summary>
    NewsItemModel CreateItem(string id, NewsItem article, string userId) =>
        new(
            article.Title,
            article.Description,
            article.ImageUrl,
            article.IsClaimed,
            article.HasGift,
            AnswersAClick(article) ? () => Open(id, article, userId) : null
        );

    void Open(string id, NewsItem article, string userId)
    {
        // For user 42, "player=PlayedID" in the link becomes "player=42". The match is
        // case-sensitive, and a link without the placeholder opens unchanged.
        if (!string.IsNullOrEmpty(article.Link))
            ErrorService.OpenWebPage(article.Link.Replace(UserIdPlaceholder, userId, StringComparison.Ordinal));
        // Not an alternative to the link: an article with both opens the page and claims the gift
        // in one press. The article's id is the request's key, which tells claims for different
        // articles apart.
        if (!article.IsClaimed && article.HasGift)
            requests.Claim(id, () => newsService.ClaimReward(id).WithCounter(loadingSpinnerOverlay.Counter));
    }
}
