/*
 * Builds the controls that narrow and order the card collection: a compact area above the cards,
 * and two pop-up panels with the buttons that open them. Panels makes the filter and sort sheets
 * first and then wires the bar's buttons into them; the caller passes that bar to Area and puts
 * the sheets at the root of its screen. Both sheets come from Sheet, which adds the scrim, the
 * header and the closing behaviour. The search field and the row of costs are built afresh for the
 * area and for the filter sheet.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The controls that filter and sort the collection.</summary>
public static class CardFilters
{
    /// <summary>Above the button that opened the panel, which is itself lifted over the scrim.</summary>
    const int PanelOrder = 2000;
    /// <summary>
    /// Shared by the search field, the costs and the grid cells of the area, so that its two rows
    /// line up.
    /// </summary>
    const float RowHeight = 84;

    public static Template<ManaFilterItemViewModel> Cost => CostOf(Sizes.Touch);

    /// <summary>
    /// One quick filter, drawn as a sign in a circle with its text beside it.
    /// </summary>
    public static Template<QuickFilterItemViewModel> Term =>
        new(view =>
        {
            // Both mappings are keyed by the clan's Temper, so a sign and its colour are found by
            // the same key.
            view.signMapping = new() { Rows = ClanLook.All.Select(clan => (clan.Temper, clan.Icon)) };
            view.signColourMapping = new() { Rows = ClanLook.All.Select(clan => (clan.Temper, clan.Colour)) };
            // Starts without a picture, because the sign depends on the item that the template is
            // later filled with.
            view.signImage = Icon(null, 42).Tint(Palette.Muted);
            view.buttonVisual = StateButton(
                Stack(Shape(Shapes.Circle, Palette.Ground), view.signImage).Size(60),
                view.quickFilterText = ButtonText()
            );
            view.button = view.buttonVisual.button;
            return view.buttonVisual;
        });

    /// <summary>The search field with the given buttons beside it, above the costs or beside them. They are low, to leave the room to the cards.</summary>
    public static CardCollectionFilterAreaViewModel Area(ISceneNode buttons)
    {
        var search = Search();
        search.inputField!.Height(RowHeight);
        // The view model needs its controls before the layout exists, so they are made here and
        // placed in the second row below.
        var drawer = new FilterOptionsDrawerViewModel
        {
            manaFilter = Costs(RowHeight),
            unownedToggle = StateToggle(Strings.FilterUnowned, Icons.Lock).Small(),
        };
        // A cell is one content width wide. Where two cells fit side by side the costs stand
        // beside the search field, otherwise they wrap below it.
        var rows = new GridLayoutGroup
        {
            CellSize = new Vector2(Sizes.ContentWidth, RowHeight),
            Spacing = new Vector2(Space.Medium, Space.Small),
            Padding = new Padding(0, Space.Small),
        };
        return Part(
                rows,
                Row(search.Grow(), buttons).Spaced(Space.Small),
                Row(drawer.manaFilter.Grow(), drawer.unownedToggle).Spaced(Space.Small).With(drawer)
            )
            .As(new CardCollectionFilterAreaViewModel { searchFilter = search, filterOptionsDrawer = drawer });
    }

    /// <summary>The two buttons, with the panels that they open. The panels belong at the root of the screen.</summary>
    public static (
        DeckEditingButtonBarViewModel Buttons,
        FilterOptionsViewModel Filter,
        SortOptionsViewModel Sort
    ) Panels()
    {
        // The panels come before the bar, because the bar's initialiser stores its dot in the
        // filter panel's view model.
        var (filter, sort) = (FilterPanel(), SortPanel());
        var bar = new DeckEditingButtonBarViewModel
        {
            filterButton = IconButton(Icons.Filter)
                .Small()
                .WithChildren(filter.filterActiveIcon = Dot().Also(dot => dot.Alpha = 0)),
            sortButton = IconButton(Icons.Sort).Small(),
        };
        // The panels keep the canvases of the buttons that open them, which lets a button be
        // lifted above the scrim while its panel is open.
        filter.filterButtonCanvas = bar.filterButton.As(new Canvas { SortingLayer = Layers.Drawer });
        sort.sortButtonCanvas = bar.sortButton.As(new Canvas { SortingLayer = Layers.Drawer });
        return (Row(bar.filterButton, bar.sortButton).Spaced(Space.Small).Hug().As(bar), filter, sort);
    }

    static FilterOptionsViewModel FilterPanel()
    {
        // The grid is both a row of the sheet and the container that the quick filters are put
        // into, so it needs a variable of its own. It has three columns of 312.
        var terms = Grid(3, 312, Sizes.Touch);
        var view = new FilterOptionsViewModel
        {
            closeButton = CloseButton(),
            inputField = Search(),
            manaFilter = Costs(),
            quickFilter = terms.As(
                new QuickFilterItemContainerViewModel { container = terms.Transform, template = Term }
            ),
            unownedToggle = Switch(),
            clearButton = StateButton(Strings.FilterClear, Icons.Undo).button,
        };
        return Sheet(
                Strings.FilterTitle,
                view.closeButton,
                view.inputField,
                SectionTitle(Strings.FilterCost),
                view.manaFilter,
                SectionTitle(Strings.FilterKind),
                terms,
                Setting(Strings.FilterShowUnowned, view.unownedToggle),
                view.clearButton
            )
            .As(view);
    }

    static SortOptionsViewModel SortPanel()
    {
        var view = new SortOptionsViewModel
        {
            sortOrderStrings = new()
            {
                [SortType.Blood] = Strings.SortLowestFirst,
                [SortType.Power] = Strings.SortLowestFirst,
                [SortType.Name] = Strings.SortFromAToZ,
                [SortType.Upgradable] = Strings.SortUpgradableLast,
            },
        };
        // The toggles are stored in the view and laid out in the same step. The grid becomes their
        // ToggleGroup below, which ties them together as one choice of sort key.
        var keys = Grid(
            2,
            480,
            Sizes.Touch,
            view.bloodToggle = StateToggle(Strings.SortBlood, Icons.Drop),
            view.powerToggle = StateToggle(Strings.SortPower, Icons.Shield),
            view.nameToggle = StateToggle(Strings.SortName, Icons.Person),
            view.upgradableToggle = StateToggle(Strings.SortUpgradable, Icons.Upgrade)
        );
        return Sheet(
                Strings.SortTitle,
                view.closeButton = CloseButton(),
                keys.As<ToggleGroup>(),
                Row(view.sortOrderLocText = Body().Grow().Localised(), view.sortOrderToggle = Switch())
                    .MinHeight(Sizes.Touch)
            )
            .As(view);
    }

    /// <summary>
    /// Lays out a panel under its title and returns it hidden.
    /// </summary>
    static Canvas Sheet(Words title, Button close, params IEnumerable<ISceneNode?> rows)
    {
        var (scrim, header) = (Scrim().As(new Button()), Header(title, right: close));
        // A tap outside the panel is passed on as a click of the close button, so both ways of
        // closing run the same handlers.
        scrim.Clicked.Subscribe(_ => close.RaiseClick());
        var drawer = Drawer(scrim, [header, .. rows]);
        // The header has this parent only once Drawer has placed it, so the lift must follow that
        // call.
        header.Transform.Parent!.Lifted(Layers.Drawer, PanelOrder);
        return drawer.Hidden();
    }

    static InputFieldViewModel Search() =>
        Widgets.TextField(maxLength: 0, Strings.FilterSearch, Icons.Search).Named(nameof(Search));

    /// <summary>
    /// The row has no spacing, and its items grow to share the width. The height goes to the row
    /// and to the template alike, so the two cannot differ.
    /// </summary>
    static ManaFilterItemContainerViewModel Costs(float height = Sizes.Touch)
    {
        var row = Row().Spaced(0).Height(height);
        return row.As(new ManaFilterItemContainerViewModel { container = row.Transform, template = CostOf(height) });
    }

    static Template<ManaFilterItemViewModel> CostOf(float height) =>
        new(view =>
        {
            // The drop is as tall as the row but at most 90. In the area's row of 84 it is 84,
            // which makes the glow 168 wide and the figure 33.6 high.
            var drop = MathF.Min(90, height);
            view.selectedHighlight = Glow(Palette.Lamp, drop * 2).Hidden().SceneObject;
            view.selectedDot = Shape(Shapes.Pill, Palette.BrassLight)
                .Size(42, Space.Tiny)
                .At(Anchor.Bottom)
                .Hidden()
                .SceneObject;
            view.selectedIcon = Box(
                    Picture(Emblems.Blood),
                    view.amountText = Figure(size: drop * 0.4f).Outlined().Fill(new Padding(0, drop / 5, 0, 0))
                )
                .Size(drop)
                .At(Anchor.Centre, y: Space.Tiny);
            view.button = Box(view.selectedHighlight, view.selectedIcon, view.selectedDot)
                .Size(0, height)
                .Grow()
                .Clickable();
            // Half the difference between the touch size and the row's height. It is zero in the
            // filter panel, whose rows are Sizes.Touch high, and takes effect in the lower row of
            // the area.
            view.button.GetComponent<Graphic>()!.RaycastPadding = new Padding(0, (Sizes.Touch - height) / 2);
            return view.button;
        });
}
