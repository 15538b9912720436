/*
 * Exercises interface controls in a simulated game: each test opens its own engine, puts a control
 * on a layer or page, clicks it by object or by its visible text, and checks what the platform,
 * the layout or a counter recorded. The engine's clock moves only when a test advances it or waits
 * for a condition, so animations have to be given time before the next look. The menu and the
 * gated button need an engine opened with services, while the link test does without.
 */
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public class WidgetTests
{
    /// <summary>
    /// SingleOrDefault gives null when no address was opened and throws when there were two, so an
    /// allowed link must open exactly once and a refused one not at all.
    /// </summary>
    [Theory]
    [InlineData("https://velk.example/rules", true)]
    [InlineData("mailto:help@velk.example", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/bin/sh", false)]
    public void ALinkInATextOpensOnlyTheWebAndMail(string address, bool opens)
    {
        using var engine = Studio.Open();
        var text = Figure($"<link=\"{address}\">MMMMMMMM</link>").Size(600, 100).At(Anchor.Centre).Solid();
        engine.Add(Layer(Layers.Screen, text.With(new LinkOpener())));

        engine.Click(text);

        Assert.Equal(opens ? address : null, engine.Platform.OpenedUrls.SingleOrDefault());
    }

    [Theory]
    [InlineData(Anchor.Top, true)]
    [InlineData(Anchor.Bottom, false)]
    public void AFriendsMenuOpensWhereThereIsRoomAndClosesOnAChoice(Anchor edge, bool opensBelow)
    {
        using var engine = Studio.OpenWithServices();
        var (friends, menu) = (SpareSocial.Friends.Build(), SpareWidgets.Submenu.Build());
        engine.Add(Layer(Layers.Dialog, Backdrop(), friends.Width(900).At(edge, y: 150), menu));
        menu.OnFocusGained();
        var chosen = 0;
        SubmenuTooltipButtonContainerModel entries = new([
            new()
            {
                LocString = Strings.TasksGo,
                CloseSubmenuOnPress = true,
                OnPressed = () => chosen++,
            },
            new() { LocString = Strings.DialogCancel, Danger = true },
        ]);
        friends.Model = new([
            new()
            {
                NameplateModel = new() { DisplayName = "Grey Heron" },
                OpenSubmenuOnPressed = true,
                SubmenuTooltipModel = new() { SubmenuTooltipButtonContainerModel = Observable.Return(entries) },
            },
        ]);

        engine.Click("Grey Heron");
        engine.Advance(0.5);
        engine.Screenshot($"controls/menu-{edge}");
        // Y grows upwards on the screen, so the menu is below when its top edge lies under the
        // centre of the friends list. The list sits near the top in the first case and near the
        // bottom in the second.
        Assert.Equal(opensBelow, menu.RectTransform.ScreenRect().YMax < friends.RectTransform.ScreenRect().Centre.Y);

        engine.Click("Go");
        engine.Until(() => !engine.Shows("Go"));
        Assert.Equal(1, chosen);

        // The second round closes the menu by a click in the middle of the screen, without
        // choosing an entry.
        engine.Click("Grey Heron");
        engine.UntilShown("Go");
        engine.Click(Screen.Size / 2);
        engine.Until(() => !engine.Shows("Go"));
    }

    [Fact]
    public void AHiddenTagOutlastsAChangeOfItsButtonsLook()
    {
        using var engine = Studio.OpenWithServices();
        var button = StateButton("Lore").Gated(Tags.Lore);
        engine.Add(WidePage(button));

        // The tag hides the button only until this block is left. Making the button active inside
        // it must not bring the button back, and the click after the block works only if the
        // button is shown again.
        using (Tags.Lore.HideUI())
        {
            button.SetButtonActive();
            engine.Advance(1);
            Assert.False(engine.Shows("Lore") || engine.CanClick(button));
        }

        engine.Click("Lore");
    }
}
