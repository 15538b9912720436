/*
 * Builds the news scene: a scrolling column of articles above the social links, with a hidden
 * notice for an empty list. Screen makes the column and hands its Transform, with the Article
 * template, to a container view, so no article is built while the page is laid out.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The news of the city, over the links to the game's pages elsewhere.</summary>
public static class NewsScreen
{
    /// <summary>
    /// The panel's padding of Space.Medium on either side is taken off, so the two must change
    /// together. The picture's height is 9/16 of this: a width of 1600 would give 900.
    /// </summary>
    const float PictureWidth = Sizes.ContentWidth - 2 * Space.Medium;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.News,
            scene => scene.Add(Screen.Build().LoadedBy(new NewsLocationLoader { navigateBackOnError = true }))
        );

    public static Template<NewsItemViewModel> Article =>
        new(view =>
        {
            (view.imageMaxWidth, view.imageMaxHeight, view.claimedColour) = (
                PictureWidth,
                PictureWidth * 9 / 16,
                Palette.Muted
            );
            view.image = Picture().Size(view.imageMaxWidth, view.imageMaxHeight).AlignSelf(Anchor.Centre).Hidden();
            view.imageLayoutElement = view.image.As<LayoutElement>();
            // The whole panel is the button, so the article can be clicked anywhere rather than on
            // one small control.
            return view.button = Panel(
                    view.image,
                    Row(
                        view.title = Heading().Width(0).Grow().FromServer(),
                        view.giftNotice = Chip(Strings.NewsGift, Palette.Lamp, Icons.Gift).Pulses(),
                        view.claimedIcon = Chip(Strings.NewsClaimed, Palette.Good, Icons.Tick).Hidden()
                    ),
                    view.description = Body().Tint(Palette.Muted.Lighter(0.4f)).FromServer()
                )
                .Spaced(Space.Small)
                .Pad(Space.Medium)
                .Clickable();
        });

    static Template<NewsScreenViewModel> Screen =>
        new(view =>
        {
            // Needed before the page, as it is both the node that scrolls and the parent meant for
            // the articles.
            var articles = WideColumn();
            view.newsItems = articles.As(
                new NewsItemContainerViewModel { container = articles.Transform, template = Article }
            );
            return WidePage(
                Bars.TabHeader(Strings.TabNews),
                view.emptyNotice = EmptyState(Icons.News, Strings.NewsEmpty, Strings.NewsEmptyHint).Hidden(),
                Scroll(
                    Column(articles, view.socialIcons = SocialWidgets.Links.Build()).Pad(0, Space.Small, 0, Space.Large)
                ),
                Bars.NavigationSpace()
            );
        });
}
