/*
 * Builds the views for linking an email address, finding friends and listing players. The lists
 * come in pairs: Friends and Banners each make a container and give its view model the template
 * for one row, Friend or Banner. FindFriendResults builds a whole Friends list inside its panel,
 * so a change to Friends shows there too. Each property makes a new template whenever it is read.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Friends and other players, whom no scene shows.</summary>
public static class SpareSocial
{
    public static Template<EmailConnectionButtonViewModel> EmailButton =>
        new(view =>
        {
            (view.connectedLocString, view.unconnectedLocString) = (Strings.EmailConnected, Strings.EmailUnconnected);
            // The tick is visible as built, so the view model has to hide it for an account with
            // no email connected.
            return view.button = SecondaryButton(
                Icon(Icons.Mail),
                view.buttonText = ButtonText().Localised(),
                view.connectedContainer = Icon(Icons.Tick).Tint(Palette.Good).SceneObject
            );
        });

    public static Template<FindFriendViewModel> FindFriend =>
        new(view =>
            Row(
                view.searchInputField = TextInput(Strings.FriendSearchHint).Grow(),
                view.searchButton = IconButton(Icons.Search)
            )
        );

    public static Template<FindFriendResultsViewModel> FindFriendResults =>
        new(view =>
        {
            // The title gets its text from this string through the view model; the label itself is
            // built without one.
            view.resultCountLocString = Strings.FriendResults;
            return Panel(
                Header(view.resultCountLocText = Title().Localised(), right: view.closeButton = CloseButton()),
                view.socialNameplateContainer = Friends.Build()
            );
        });

    public static Template<SocialNameplateContainerViewModel> Friends =>
        new(view =>
        {
            view.template = Friend;
            // The list and the notice for an empty list are both visible as built, and the view
            // model chooses between them by the number of friends.
            return Column(
                view.container = Column().Transform,
                view.emptyContainer = EmptyState(Icons.People, Strings.FriendsNone)
            );
        });

    public static Template<PlayerBannerContainerViewModel> Banners =>
        new(view =>
        {
            view.template = Banner;
            return view.container = Column().Spaced(Space.Small).Transform;
        });

    static Template<SocialNameplateViewModel> Friend =>
        new(view =>
        {
            (view.onlineLocString, view.offlineLocString) = (Strings.FriendOnline, Strings.FriendOffline);
            (view.onlineColour, view.offlineColour) = (Palette.Good, Palette.Muted);
            // The nameplate grows to take the spare width, which pushes the status and the dot to
            // the end of the row.
            return view.button = ListRow(
                    view.nameplateViewModel = Widgets.Nameplate.Build().Grow(),
                    view.statusLocText = Caption().OneLine().Localised(),
                    view.notificationIndicator = Dot().SceneObject
                )
                .Clickable();
        });

    static Template<PlayerBannerViewModel> Banner =>
        new(view =>
            ListRow(
                view.playerImage = Icon(Icons.Shield),
                view.playerNameText = Heading().Plain().Grow(),
                view.playerScoreText = Figure()
            )
        );
}
