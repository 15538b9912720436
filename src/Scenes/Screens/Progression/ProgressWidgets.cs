/*
 * Supplies the hub's tiles for the season and the collection level, its lines for finished tasks
 * and the Chronicle's controls, together with the track, reward button and marks that the
 * progression screens are built from. A public template fills in the fields of the view model it
 * receives and returns the objects to show, while the internal helpers return parts that the
 * caller places. The class holds constants but no changing state, so what one build makes is not
 * shared with the next through it.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;
using QuillmoorGames.Velk.Game.UI.UITags;
using QuillmoorGames.Velk.Scenes.Map;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The hub's ways into the season, the collection level and finished tasks, and the parts that those screens share.</summary>
public static class ProgressWidgets
{
    const float TileHeight = 132;
    /// <summary>
    /// The delay before a task line's alpha tween begins, which is the time the player has to read
    /// and press it.
    /// </summary>
    const float TaskLineSeconds = 2.5f;

    /// <summary>Takes a share of its row.</summary>
    public static Template<SeasonWidgetViewModel> SeasonButton =>
        new(view =>
        {
            var level = LevelMedallion(view.levelText = Figure(), Palette.Experience);
            var bar = view.progressBar = FillingBar(view.xpText = BarText());
            var tile = Tile(
                level,
                view.title = Caption().OneLine().Tint(Palette.Text).FromServer(),
                bar,
                view.cta = Widgets.CallToAction.Build()
            );
            view.button = tile.Named(nameof(SeasonButton)).Clickable();
            view.pressAudio = Sounds.Click;
            view.maxLevelString = Strings.ProgressMax;
            view.uiTagHolder = tile.Tagged(Tags.SeasonWidget).GetComponent<BaseUITagHolder>();

            // The medallion is both the tile's level display and the place where experience lands.
            // The controller needs this target as well as the view, so it is attached last.
            var target = CatchingExperience(level);
            return tile.With(
                new SeasonWidgetFlyingObjectController { seasonWidget = view, flyingObjectsTarget = target }
            );
        });

    /// <summary>Takes a share of its row.</summary>
    public static Template<CollectionLevelViewModel> CollectionLevelButton =>
        new(view =>
        {
            (view.invitationString, view.maxLevelString) = (
                Strings.CollectionLevelInvitation,
                Strings.CollectionLevelHighest
            );
            return view.button = Tile(
                    LevelMedallion(view.levelText = Figure(), Palette.Brass),
                    Caption(Strings.CollectionLevelName).OneLine().Tint(Palette.Text),
                    view.progressText = Caption().OneLine(),
                    view.cta = Widgets.CallToAction.Build()
                )
                .Named(nameof(CollectionLevelButton))
                .Tagged(Tags.CollectionLevel)
                .Clickable();
        });

    public static Template<DailyTasksWidgetViewModel> TaskLine =>
        new(view =>
        {
            view.goButton = Row(
                    Icon(Icons.Tick, 30).Tint(Palette.Good),
                    view.description = Caption().OneLine().Tint(Palette.Text).FromServer(),
                    Icon(Icons.Gift, 30).Tint(Palette.BrassLight)
                )
                .Spaced(Space.Small)
                .Pad(Space.Medium, Space.Tiny / 2)
                .On(Shapes.Pill, Palette.Deep.WithAlpha(0.88f))
                .Clickable(Shapes.Pill);
            var line = Stack(view.goButton).Hug();
            // The CanvasGroup goes on the outer stack before the tween, so that one alpha covers
            // the pill, its text and both icons. The tween itself is what the view receives as its
            // fade.
            view.fade = line.With(new CanvasGroup())
                .As(
                    new TweenCanvasAlpha
                    {
                        Start = 0,
                        End = 1,
                        curve = new(0.5f) { Delay = TaskLineSeconds },
                    }
                );
            return line;
        });

    /// <summary>A column of finished tasks, each of which soon fades.</summary>
    public static Template<DailyTasksWidgetContainerViewModel> TaskLines =>
        new(view =>
            (
                view.container = Column()
                    .Spaced(Space.Tiny / 2)
                    .Align(Anchor.Right)
                    .Hug()
                    .AlignSelf(Anchor.Right)
                    .With(new MapCover())
                    .Transform
            ).Also(_ => view.template = TaskLine)
        );

    public static Template<ChronicleUpgradeViewModel> ChronicleUpgrade =>
        new(view =>
        {
            view.priceLocString = Strings.ChronicleUpgradePrice;
            // The connectors come before the button so that they are drawn beneath it. Both are
            // handed to the view model, which can therefore treat the two sides separately.
            var face = Box(
                view.leftConnector = Connector(Anchor.Left),
                view.rightConnector = Connector(Anchor.Right),
                view.iconButton = Stack(
                        view.icon = Picture().Downloaded(),
                        view.selectedMarker = Highlight().SceneObject
                    )
                    .Pad(Space.Small)
                    .On(Surfaces.Raised)
                    .Size(Sizes.Touch)
                    .At(Anchor.Centre)
                    .Clickable()
            );
            return Column(
                    face.Height(Sizes.Touch),
                    view.purchaseButton = SecondaryButton(
                            view.currencyIcon = Picture().Size(48).Downloaded(),
                            view.priceText = PriceText().Localised()
                        )
                        .Small()
                )
                .Spaced(Space.Small)
                .Width(216);
        });

    public static Template<ChronicleViewModeToggleViewModel> ChronicleViewSwitch =>
        new(view =>
        {
            // What the switch turns on, whether it is on or off.
            view.chronicleViewLocString = view.standardViewLocString = Strings.ChronicleView;
            return Row(view.label = Figure(size: TypeSize.Body).Localised(), view.toggle = Switch()).Hug();
        });

    /// <summary>
    /// Passed to FlyingIcons.Experience for the season button's medallion and for ExperienceTarget
    /// alike, so both are set up for the same experience.
    /// </summary>
    const string SeasonExperienceId = "SEASON_1";

    internal static SceneObject LevelMedallion(Label level, Colour rim, float size = 96) => Medallion(level, size, rim);

    /// <summary>A bar for views that fill one through a <see cref="ButtonVisual"/>.</summary>
    internal static ButtonVisual FillingBar(Label caption)
    {
        // The view knows only the ButtonVisual, whose fill is a number on its material, while what
        // is seen here is a plain image. VisualFill carries the number from one to the other. Each
        // bar gets a new material, since a shared one would make bars show each other's progress.
        // The HitArea takes no raycasts, so it doesn't catch presses meant for the tile around it.
        var fill = BarFill(Palette.Experience);
        var bar = Bar(fill, caption).With(new HitArea { RaycastTarget = false });
        var visual = bar.As(new ButtonVisual { baseButtonMaterial = new(), canvasGroup = bar.As<CanvasGroup>() });
        return visual.With(new VisualFill(visual, fill));
    }

    /// <summary>
    /// A tile whose look tells a locked reward from one to claim and one claimed. Give it a size. The mark that hangs over its
    /// corner can be pressed too.
    /// </summary>
    /// <param name="waiting">Shows that a press claims the reward, which can then be heard.</param>
    /// <param name="content">What lies under that mark.</param>
    internal static ButtonVisual RewardButton(SceneObject waiting, params IEnumerable<ISceneNode?> content)
    {
        var tile = StateButton().Edged().Pad(Space.Small).WithChildren(content).WithChildren(waiting);
        // Widens the pressable area by Space.Medium on two sides, the same distance by which
        // WaitingMark hangs out over the top right corner. Change the two together, or part of the
        // mark stops reacting.
        tile.GetComponent<Graphic>()!.RaycastPadding = new(0, Space.Medium, Space.Medium, 0);
        // The mark is looked at when the press comes, not when the tile is built, so the sound
        // follows the reward's current state. A press on a locked or claimed reward, whose waiting
        // mark is hidden, makes no claim sound.
        tile.button!.Clicked.Where(_ => waiting.ActiveSelf).Subscribe(_ => Sounds.ClaimReward.Post(tile));
        return tile;
    }

    internal static SceneObject ClaimedMark() =>
        Medallion(Icon(Icons.Tick, 42).Tint(Palette.Good), 66, Palette.Good)
            .At(Anchor.TopRight, -Space.Small, -Space.Small);

    /// <summary>
    /// Positive offsets keep the lock inside the corner, whereas the negative ones of the claimed
    /// and waiting marks push those out past it.
    /// </summary>
    internal static SceneObject LockedMark() =>
        Icon(Icons.Lock, 42).Tint(Palette.Muted).At(Anchor.TopRight, Space.Small, Space.Small).SceneObject;

    internal static SceneObject WaitingMark() =>
        Chip(Strings.ProgressClaim, Palette.Good).At(Anchor.TopRight, -Space.Medium, -Space.Medium).Pulses();

    /// <summary>Sets a scrolling list of rows of one height up to fill the rest of its page.</summary>
    internal static TList Track<TList, TRow, TModel, TRowModel>(TList list, ITemplate<TRow> row, float rowHeight)
        where TList : BaseLargeCapacityContainerViewModel<TRow, TModel, TRowModel>
        where TRow : Component, IViewModel<TRowModel>
        where TModel : BaseLargeCapacityContainerModel<TRowModel>
        where TRowModel : class
    {
        // The content box is made first because the scroll view is built around it. The caller's
        // list keeps whatever was already set on it, such as the leaderboard's spacing, but
        // direction, row size and buffers are overwritten here. A screen that wants other buffers
        // or another row width must therefore set them after this call, as the collection and
        // leaderboard screens do.
        var scroll = Scroll(list.contentContainer = Box().RectTransform);
        (list.scrollRect, list.viewportContainer, list.template) = (scroll, scroll.Viewport, row);
        (list.direction, list.templateSizeVertical) = (ListDirection.Vertical, new(Sizes.ContentWidth, rowHeight));
        (list.contentBufferBefore, list.contentBufferAfter) = (Space.Small, Space.Small);
        list.RustleWhenScrolled();
        return scroll.As(list);
    }

    /// <summary>Where season experience flies on a screen without the season's button. With nowhere to fly, it would open the reward screen.</summary>
    internal static FlyingObjectsTarget ExperienceTarget() =>
        CatchingExperience(Medallion(Icon(Emblems.SeasonExperience, 48), 84, Palette.Experience));

    /// <summary>
    /// Makes the part its own landing place: the target component sits on the object whose
    /// transform it points to, so it moves and goes away with it.
    /// </summary>
    static FlyingObjectsTarget CatchingExperience(SceneObject part) =>
        part.As(
            new FlyingObjectsTarget
            {
                targetTransform = part.Transform,
                config = FlyingIcons.Experience(SeasonExperienceId),
            }
        );

    /// <summary>
    /// Only the middle column grows, so the level and the badge keep their own widths and the texts
    /// share what is left. The third place need not hold a bar: the collection's tile puts its
    /// progress text there.
    /// </summary>
    static SceneObject Tile(SceneObject level, ISceneNode name, ISceneNode bar, ISceneNode badge) =>
        Row(level, Column(name, bar).Spaced(Space.Tiny).Grow(), badge)
            .Spaced(Space.Small + Space.Tiny)
            .Pad(Space.Small + Space.Tiny, 0, Space.Medium, Space.Tiny)
            .Height(TileHeight)
            .On(Surfaces.Panel)
            .Grow();

    /// <summary>
    /// A negative offset moves outwards from either side, so one call serves both, and the strip
    /// reaches past the upgrade's edge towards its neighbour.
    /// </summary>
    static SceneObject Connector(Anchor side) =>
        Shape(null, Palette.BrassDark).Size(72, Space.Tiny).At(side, -Space.Small).SceneObject;

    sealed class VisualFill(ButtonVisual visual, Image fill) : Component
    {
        /// <summary>
        /// Copied on every late update, because a change to a material's number raises no event
        /// here. While the visual has no material the bar is shown empty.
        /// </summary>
        protected override void OnLateUpdate() => fill.FillAmount = visual.Material?.GetFloat("_FillAmount") ?? 0;
    }
}
