/*
 * Builds the bars at the screen's edges: the top bar with its currency counters, and the
 * navigation bar with its tabs. Each template creates the controls, stores them in its view
 * model's fields and returns the root. The two bars also give a container view model a row and the
 * template for one item, so counters and tabs are not listed here by hand. A click on a counter
 * first places its note within the screen and then toggles it. Tabs take their looks from one
 * table and share a single highlight.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;
using QuillmoorGames.Velk.Game.UI.Tooltips;
using QuillmoorGames.Velk.Game.UI.UITags;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Widgets
{
    /// <summary>
    /// The bar, its tabs and the highlight all take this height, so they change together.
    /// </summary>
    public const float NavigationBarHeight = 180;

    /// <summary>
    /// Sets the note's width, and half of it is the room that PlaceNote keeps on either side.
    /// </summary>
    const float NoteWidth = 440;

    /// <summary>Has room for any amount that there can be, since one that is cut short misleads.</summary>
    const float SmallestAmount = 18;

    public static Template<InventoryItemViewModel> CurrencyCounter { get; } =
        new(view =>
        {
            var emblem = Picture().Size(72);
            view.image = emblem.Downloaded();
            // Whatever flies to this currency heads for the emblem, not for the middle of the
            // whole counter.
            view.flyingObjectsTarget = emblem.As(new FlyingObjectsTarget { targetTransform = emblem.Transform });
            var note = CurrencyNote(view);
            // Of the 216 units the emblem takes 72, so the amount has less than 144 once spacing
            // and padding are gone. That is why it grows into what is left and shrinks its
            // letters.
            var counter = Row(
                    emblem,
                    view.amountText = Figure().AlignText(TextAlignment.Right).Shrinking(SmallestAmount).Grow()
                )
                .Spaced(Space.Small)
                .Pad(0, 0, Space.Medium, 0)
                .Size(216, 72)
                .On(Shapes.Pill, Palette.Deep.WithAlpha(0.85f))
                .On(Shapes.PillOutline, Palette.Brass.WithAlpha(0.45f))
                .Clickable();
            // The note is placed anew at each click, before it opens, because the counter's
            // position depends on layout and is not known while the template builds.
            counter.Clicked.Subscribe(_ =>
            {
                PlaceNote(note.RectTransform, counter.RectTransform);
                note.OpenClose().Forget();
            });
            // As a child of the counter the note moves with it, and PlaceNote counts on this when
            // it works out an offset.
            return counter.WithChildren(note);
        });

    /// <summary>Hangs below the counter until the player touches something else.</summary>
    static TooltipOpener CurrencyNote(InventoryItemViewModel view)
    {
        var note = Column(
                view.nameText = Figure().Tint(Palette.BrassLight).FromServer(),
                view.sourceText = Caption().Tint(Palette.Text).Centred().FromServer()
            )
            .Spaced(Space.Small)
            .Pad(Space.Large, Space.Medium)
            .On(Surfaces.Frame)
            .Width(NoteWidth)
            .At(Anchor.Bottom)
            .Pops();
        // The pivot is the middle of the top edge, so the note grows downwards with its text and
        // PlaceNote can set its top and centre directly.
        note.RectTransform.Pivot = new(0.5f, 1);
        return note.Lifted(Layers.Tooltip).Hidden().As(OpenerOf(note));
    }

    /// <summary>Centres the note below its counter, or as near to that as the screen's edge allows.</summary>
    static void PlaceNote(RectTransform note, RectTransform counter)
    {
        // Measured in the root canvas, so that the counter's centre and the screen's edges share
        // one set of coordinates.
        var screen = counter.GetComponentInParent<Canvas>()!.Root.RectTransform;
        var middle = counter.BoundsIn(screen).Centre.X;
        const float margin = Space.Small + NoteWidth / 2;
        // On a screen from -540 to 540, a counter centred at -500 gives -320 plus Space.Small, so
        // the note shifts right by 180 plus Space.Small. The screen must be at least two margins
        // wide, since Math.Clamp throws when its lower bound exceeds the upper.
        var nearest = Math.Clamp(middle, screen.Rect.XMin + margin, screen.Rect.XMax - margin);
        // The position is relative to the counter, so its own centre is taken off again; a note
        // that fits gets 0.
        note.AnchoredPosition = new(nearest - middle, -Space.Small);
    }

    /// <summary>The currencies and the settings button, as wide as they need to be.</summary>
    public static Template<TopBarViewModel> TopBar { get; } =
        new(view =>
        {
            var counters = Row().Spaced(Space.Small).Hug();
            view.inventoryItemContainerViewModel = counters.As(
                new InventoryItemContainerViewModel { container = counters.Transform, template = CurrencyCounter }
            );
            // The remote switch governs the counters alone, and the settings button stays outside
            // it.
            return Row(counters, view.settingsButton = IconButton(Icons.Settings))
                .With(RemoteSwitches.Shows(RemoteSwitches.Currencies, counters))
                .Height(Sizes.Touch)
                .Hug()
                .Named(nameof(TopBar));
        });

    public static Template<NavigationTabViewModel> NavigationTabButton { get; } =
        new(view =>
        {
            // Each button gets the whole table, not just its own entry.
            view.tabData = TabLooks();
            var icon = view.image = Icon(Icons.Home, 54).Also(image => image.RectTransform.Pivot = Vector2.Half);
            var caption = Figure(size: 32);
            view.buttonText = caption.Localised();
            // Runs from the unselected look to the selected one. The same muted tint is set
            // directly below, so a tab looks right before the tween has ever played.
            view.showHideTimeline = new TweenPlayer(
                Animate.Tint.Of(icon).From(Palette.Muted).To(Palette.BrassLight, Pace.Quick),
                Animate.Tint.Of(caption).From(Palette.Muted).To(Palette.BrassLight, Pace.Quick)
            );
            (icon.Colour, caption.Colour) = (Palette.Muted, Palette.Muted);
            (view.onSelected, view.onDeselected) = (() => view.ToggleSelected(true), () => view.ToggleSelected(false));

            // The icon's box takes 84 of the bar's 180 units and the caption 48, which leaves 48
            // for the insets and the gap between them.
            var tab = Box(
                view.highlightTarget = Box().Transform,
                Box(Stack(icon), view.callToAction = CallToAction.Build())
                    .Size(120, 84)
                    .At(Anchor.Top, y: Space.Medium),
                caption.Dock(Anchor.Bottom, 48, inset: Space.Small + Space.Tiny)
            );
            var button = view.tabButton = tab.Solid().As(new Button());
            // The holder starts without a tag. It has to exist before the next statement, which
            // hands the same holder to the FtueButton.
            view.uiTagHolder = tab.Tagged(null).GetComponent<BaseUITagHolder>();
            view.ftueButton = tab.With(new FtueDarkenMoveInHierarchy())
                .As(new FtueButton { canvasGroup = tab.As<CanvasGroup>(), selectableUiTagHolder = view.uiTagHolder });
            return tab.With(view.showHideTimeline, new HoverGlow(button)).Height(NavigationBarHeight).Grow();
        });

    /// <summary>The tabs across the bottom of its parent.</summary>
    public static Template<NavigationBarViewModel> NavigationBar { get; } =
        new(view =>
        {
            var highlight = Box(
                    Shape(Shapes.FadeDown, Palette.Brass.WithAlpha(0.28f)),
                    Shape(Shapes.Band, Palette.BrassLight).Dock(Anchor.Top, Space.Tiny)
                )
                .Size(204, NavigationBarHeight)
                .At(Anchor.Centre)
                .Hidden();
            // The one highlight is itself a child of the row, ahead of the tabs, so code that
            // walks the row's children meets it too.
            var tabs = Row(highlight).Spaced(0).With(new HighlightObjectContainer { highlightObject = highlight });
            view.navigationTabContainerViewModel = tabs.As(
                new NavigationTabContainerViewModel { container = tabs.Transform, template = NavigationTabButton }
            );
            // Later shapes lie over earlier ones. The negative inset puts the first shade above
            // the bar's top edge, where it softens the scene behind.
            return Box(
                    Shape(Shapes.FadeUp, Palette.Deep.WithAlpha(0.7f))
                        .Dock(Anchor.Top, Space.Margin, inset: -Space.Margin),
                    Shape(null, Palette.Ground).Solid(),
                    Shape(Shapes.FadeDown, Palette.Raised),
                    Shape(null, Palette.Brass.WithAlpha(0.55f)).Dock(Anchor.Top, 3),
                    Portrait(tabs)
                )
                .Dock(Anchor.Bottom, NavigationBarHeight)
                .Named(nameof(NavigationBar));
        });

    /// <summary>
    /// Makes a new array at each call. The id and the tag are optional: Home has no tag, DeckEdit
    /// has no id, and PrivateGame has neither.
    /// </summary>
    static NavigationTabViewModel.TabData[] TabLooks() =>
        [
            new(NavigationTab.Shop, Strings.TabShop, Icons.Shop, FtueButtonId: "shop_tab", UITag: Tags.Shop),
            new(
                NavigationTab.Collection,
                Strings.TabCollection,
                Icons.Cards,
                FtueButtonId: "collection_tab",
                UITag: Tags.Collection
            ),
            new(NavigationTab.Home, Strings.TabHome, Icons.Lantern, FtueButtonId: "home_tab"),
            new(NavigationTab.DeckEdit, Strings.TabDecks, Icons.Deck, UITag: Tags.Decks),
            new(NavigationTab.Season, Strings.TabSeason, Icons.Crown, FtueButtonId: "season_tab", UITag: Tags.Season),
            new(NavigationTab.PrivateGame, Strings.TabPrivateGame, Icons.Swords),
            new(NavigationTab.News, Strings.TabNews, Icons.News, UITag: Tags.News),
        ];

    /// <summary>Lightens a tab under the pointer. The kit's veil would darken the selected one, which cannot be pressed.</summary>
    sealed class HoverGlow(Button button) : Component
    {
        protected override void OnCreated()
        {
            var veil = Shape(Shapes.FadeDown, Colour.Clear);
            this.WithChildren(veil);
            // States other than hovered and pressed, a disabled button's included, bring the veil
            // back to an alpha of 0. The subscription is tied to this component and ends with it.
            button
                .State.Subscribe(state =>
                    veil.Colour = Palette.Text.WithAlpha(
                        state switch
                        {
                            ControlState.Hovered => 0.08f,
                            ControlState.Pressed => 0.16f,
                            _ => 0,
                        }
                    )
                )
                .AddTo(this);
        }
    }
}
