/*
 * Builds a titled row of round link icons: the outer template gives its view model an empty row as
 * the container and the inner template as the pattern for one icon.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The game's links.</summary>
public static class SocialWidgets
{
    /// <summary>
    /// Each read makes a new template.
    /// </summary>
    public static Template<SocialIconContainerViewModel> Links =>
        new(view =>
        {
            var icons = Row().Align(Anchor.Centre).Height(Sizes.Button);
            (view.template, view.container) = (Link, icons.Transform);
            return Column(SectionTitle(Strings.NewsFollow), icons);
        });

    static Template<SocialIconViewModel> Link =>
        new(view => view.button = Box(view.image = Picture().Downloaded()).Size(Sizes.Touch).Clickable(Shapes.Circle));
}
