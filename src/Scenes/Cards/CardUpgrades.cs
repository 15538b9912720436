/*
 * Builds the interface for spending experience on a card: a button with progress and cost, a
 * screen for a card that has just gained experience, and a small reminder. Each template's lambda
 * creates the parts and stores them in the view model's fields, often within the very expression
 * that places them. Gained takes a FullscreenCards control, swaps its close button for one of its
 * own, and has Lowered regroup the card and its labels at a smaller scale. That regrouping relies
 * on the hierarchy that FullscreenCards builds, so the two must change together.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes.Map;
using QuillmoorGames.Velk.Scenes.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The controls and screens that offer a card's next level.</summary>
public static class CardUpgrades
{
    const float ReminderHeight = 80;

    /// <summary>Leaves room for what there is to say about the card.</summary>
    const float CardScale = 0.86f;
    /// <summary>
    /// Moves the group down after it has been scaled about the screen's centre, so the CardRise
    /// below comes to 250 * 0.86 - 14 = 201.
    /// </summary>
    const float CardDrop = 14;

    /// <summary>How far the card's middle is above the screen's.</summary>
    public const float CardRise = FullscreenCards.CardRise * CardScale - CardDrop;

    public static Template<UpgradeCardButtonViewModel> Button { get; } =
        new(view =>
        {
            (view.currentXpString, view.currentXpWithGainedString) = (
                Strings.UpgradeExperience,
                Strings.UpgradeExperienceGained
            );
            (view.notEnoughXpColor, view.defaultXpColor) = (Palette.Experience, Palette.Good);
            (view.upgradeString, view.splitString) = (Strings.UpgradeAction, Strings.UpgradeSplitAction);
            // The text and the cost are assigned while the arguments are evaluated, so the view's
            // fields refer to the very parts inside the button.
            view.buttonVis = StateButton(
                view.actionText = ButtonText(Strings.UpgradeAction).Localised(),
                view.upgradeCardCost = Cost.Build()
            );
            // Can only be read here, since the statement above sets buttonVis.
            view.button = view.buttonVis.button!.Final();
            return Column(
                    Amount(Emblems.CardExperience, view.progressText = Figure().Localised()).AlignSelf(Anchor.Centre),
                    view.buttonVis
                )
                .Spaced(Space.Small);
        });

    /// <summary>A card that has gained experience.</summary>
    public static Template<CardUpgradeNotificationScreenViewModel> Gained { get; } =
        new(view =>
        {
            var card = view.cardCollectionCardFullscreen = new();
            card.upgradeCardButton = Button.Build();
            card.cardUpgradeCompleteButton = PrimaryButton(Strings.UpgradeSeeLevel, Icons.Trophy);
            // The container is the button's own object, so hiding the one hides the other.
            card.cardUpgradeCompleteButtonContainer = card.cardUpgradeCompleteButton.SceneObject;

            var leave = SecondaryButton(Strings.UpgradeContinue).LeadsBack();
            var nothing = EmptyState(Icons.Cards, Strings.UpgradeNoneTitle, Strings.UpgradeNoneExplanation)
                .Width(Sizes.ContentWidth)
                .At(Anchor.Centre);

            // The way on lies where the page before has its own, so that whoever clicks on there buys nothing.
            var actions = Column(card.upgradeCardButton, Answers(card.cardUpgradeCompleteButton, leave))
                .Solid()
                .Spaced(Space.Small)
                .Dock(Anchor.Bottom, inset: Space.Margin, margin: Space.Margin);

            var control = card.fullscreenControl = FullscreenCards.Control(nothing, actions).With(card);
            // The column is dimmed as a whole, so the button that leaves the screen fades along
            // with the one that upgrades.
            control.DimDuringUpgrade(actions);
            // Goes into the card's stage, which Lowered moves later, so the rays shrink and drop
            // with the card.
            control.Behind(Glory(Sunburst(Palette.Lamp.WithAlpha(0.4f), 1700)));

            // It takes the place of the one that has just come out of a pack.
            control.fullStartCardScale = new(1 / CardScale);
            // The control's own button has to go before the field is overwritten: afterwards the
            // field leads to the new one, and the old one would stay on the screen beside it.
            control.closeButton!.SceneObject.Destroy();
            (control.closeButton, control.closeButtonContainer) = (leave, leave.SceneObject);
            // The button and the control share one details object, so both work on the same
            // labels.
            card.upgradeCardButton.upgradeDetails = control.cardUpgradeDetails;
            var about = Paragraph(Strings.CardUpgradeAbout).Tint(Palette.Muted);
            control.cardUpgradeDetails!.nextUpgradeContainer!.WithChildren(about);
            // The paragraph is placed by its parent and listed here besides; the list alone would
            // not put it on the screen.
            control.cardUpgradeDetails.belowMaxLevelObjects.Add(about.SceneObject);
            // Two alternatives: the empty message on one side, the whole lowered group on the
            // other. The column of actions is in neither list.
            view.goWhenNoUpgrade = [nothing];
            view.goWhenHasUpgrade = [Lowered(control)];
            control.root!.WithChildren(
                Portrait(
                    Header(Strings.RewardsExperience, right: Bars.Counters("COINS"))
                        .Dock(Anchor.Top, inset: 84, margin: Space.Margin)
                )
            );
            return Box(control);
        });

    /// <summary>The hub's reminder of a card that was left ready for its upgrade. It asks for no answer.</summary>
    public static Template<CardUpgradeAvailableScreenViewModel> Available { get; } =
        new(view =>
        {
            var close = BareButton(Icons.Close).Named("Dismiss upgrade");
            (view.descLocString, view.closeButtons) = (Strings.UpgradeReadyText, [close]);
            view.button = Row(
                    Icon(Icons.Upgrade, 72).Tint(Palette.Good),
                    view.descLocText = Caption().Tint(Palette.Text).Grow().Localised(),
                    close
                )
                .Spaced(Space.Small)
                .Pad(Space.Medium, 0, 0, 0)
                .On(Surfaces.Panel)
                .Height(ReminderHeight)
                .Named("Upgrade reminder")
                .With(new MapCover())
                .Clickable();
            return Stack(view.button).With(new AudioEventOnEnable { audioEvent = Sounds.RewardUnlocked });
        });

    /// <summary>Gathers the card and its labels, smaller and further down.</summary>
    static SceneObject Lowered(FullscreenControlViewModel control)
    {
        // The rotator sits on a direct child of the stage, so its parent is the box that holds the
        // card, its glow and its upgrade lights.
        var stage = control.dragRotator!.Transform.Parent!;
        // As large as the screen and centred, so that offsets from the centre keep their meaning.
        // Gained's start scale of 1 / 0.86, about 1.163, times this 0.86 gives 1: the card begins
        // at its full 640 units of width.
        var group = Box().Size(Sizes.ScreenWidth, Sizes.ScreenHeight).At(Anchor.Centre, y: -CardDrop).Scaled(CardScale);
        // Must precede the move, because stage.Parent is the group itself once the stage lies in
        // it.
        stage.Parent!.WithChildren(group);
        // First in order, so that what stays in the old parent is drawn over the card.
        group.Transform.SetAsFirstSibling();
        // The rarity text's parent is the row of badges, so the level and the edition come along.
        return group.WithChildren(stage, control.cardRarityText!.Transform.Parent, control.cardDetails);
    }

    /// <summary>
    /// Makes a new template at each read, which happens whenever a button is built.
    /// </summary>
    static Template<UpgradeCardCostViewModel> Cost =>
        new(view =>
        {
            view.notEnoughCurrencyColour = Palette.Warning;
            return Amount(view.image = Picture().Size(Sizes.Icon).Downloaded(), view.amountText = PriceText());
        });
}
