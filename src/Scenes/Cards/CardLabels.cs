/*
 * Builds the text panels and chips around a large card as templates. Each one receives a view
 * model, creates the scene nodes, and stores in its fields both those nodes and the strings,
 * colours and icons that go with them. Many fields are assigned inside the layout expressions,
 * which C# evaluates from left to right, so a node used twice has to be made before its second
 * use. Details nests UpgradeDetails, and both UpgradeDetails and Level take their lettering from
 * LevelStyles.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Scenes.Tables;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The texts around a card that is shown large.</summary>
public static partial class CardLabels
{
    /// <summary>A panel as tall as its texts.</summary>
    public static Template<CardDetailsViewModel> Details { get; } =
        new(view =>
        {
            (view.clanIconMapping, view.clanColourMapping) = (ClanTables.Signs, ClanTables.Colours);
            // Made ahead of the panel because the tag view model needs its transform and the last
            // column needs the row itself.
            var tags = view.tagContainer = Row().Spaced(Space.Small).Align(Anchor.Centre);
            view.tags = tags.As(new TagContainerViewModel { container = tags.Transform, template = Widgets.Tag });
            // The arguments stand in reading order. The text for a hidden card and the column with
            // tags and upgrade details both start hidden, so they take up their place once
            // something shows them.
            return Panel(
                    Row(view.clanIconImage = Icon(null, 44), view.subtitleText = Figure().FromServer())
                        .Spaced(Space.Small)
                        .Align(Anchor.Centre),
                    view.abilityText = Paragraph().FontSized(40).FromServer(),
                    view.obscuredText = Paragraph(Strings.CardHidden).Italic().Tint(Palette.Muted).Hidden().Localised(),
                    Column(tags, view.upgradeDetails = UpgradeDetails.Build()).Spaced(0).Hidden()
                )
                .Spaced(Space.Small)
                .Ghost();
        });

    /// <summary>
    /// Makes a new template at each read, unlike the stored ones around it. Details builds it into
    /// its own panel, with a separate view model for the nested part.
    /// </summary>
    public static Template<CardUpgradeDetailsViewModel> UpgradeDetails =>
        new(view =>
        {
            (view.upgradeLevelString, view.upgradeSplitString) = (Strings.CardUpgradeTo, Strings.CardUpgradeSplit);
            view.cardLevelToFontMaterialMapping = LevelStyles;
            // Created before the layout, since the next line needs its scene object for the list
            // of things that belong below the highest level.
            view.upgradeLevelText = Figure(size: TypeSize.Title);
            view.belowMaxLevelObjects = [view.upgradeLevelText.SceneObject];
            view.collectionScoreContainer = CentredRow(
                Icon(Icons.Cards, 44).Tint(Palette.Muted),
                Figure(Strings.CardCollectionScore, TypeSize.Body).Tint(Palette.Muted),
                view.collectionScore = Figure().Tint(Palette.Good)
            );
            // The outer column is the root that gets returned and the inner one is
            // nextUpgradeContainer, so the inner part can be switched off while the root stays
            // active.
            return Column(
                view.nextUpgradeContainer = Column(
                        CentredRow(
                                CentredRow(view.upgradeLevelPrefix = Figure().Localised(), view.upgradeLevelText),
                                view.collectionScoreContainer
                            )
                            .Spaced(Space.Large),
                        view.splitExplanation = Paragraph(Strings.CardUpgradeSplitAbout).SceneObject
                    )
                    .Spaced(Space.Small)
            );
        });

    public static Template<CardLevelTextViewModel> Level { get; } =
        new(view =>
        {
            (view.normalLocString, view.maxLocString, view.obscuredLocString) = (
                Strings.CardLevel,
                Strings.CardLevelMax,
                Strings.CardLevelHidden
            );
            // Covers the levels in LevelLook.All; any other level is left to the mapping's
            // fallback.
            view.cardLevelToFontMaterialMapping = LevelStyles;
            // The chip is both the template's root and view.container, so hiding the container
            // hides the whole label.
            return view.container = Chip(
                    Palette.Muted,
                    view.locText = Figure(size: TypeSize.Body).Localised(),
                    view.levelText = Figure(size: TypeSize.Body)
                )
                .Height(66);
        });

    public static Template<CardRarityTextViewModel> Rarity { get; } =
        new(view =>
        {
            (view.cardRarityToLocalizedStringMapping, view.cardRarityToColourMapping) = (
                SharedTables.RarityNames,
                SharedTables.RarityColours
            );
            // Makes a row for each CardRarity value, so a new rarity needs no edit here as long as
            // Palette.Of has a colour for it. The letters get a very dark shade of the rarity's
            // own colour.
            view.cardRarityToMaterialMapping = new()
            {
                Rows = Enum.GetValues<CardRarity>()
                    .Select(rarity => (rarity, new FontStyle { Face = Palette.Of(rarity).Darker(0.88f) })),
            };
            (view.obscuredLocString, view.obscuredColour) = (Strings.CardRarityHidden, Palette.Muted);
            // The pill is drawn in white, which leaves its colour open to be set through
            // view.background.
            var chip = Stack(view.text = Figure(size: TypeSize.Body))
                .Pad(Space.Large, 0)
                .Height(66)
                .Hug()
                .On(Shapes.GlossyPill, Colour.White);
            // Looks for the Image on the chip itself, so it has to come after the call to On that
            // gives the chip its background.
            view.background = chip.GetComponent<Image>();
            return chip;
        });

    /// <summary>A tile with one fact of a character's lore. A click shows its tooltip above it, or below it in a wide window.</summary>
    public static Template<CardAttributesViewModel> Attribute { get; } =
        new(view =>
        {
            (view.clanImageMapping, view.clanTooltipLocalisations, view.predatorTypeTooltipLocalisations) = (
                ClanTables.Signs,
                ClanTables.Descriptions,
                Callings
            );
            (view.defaultLocalization, view.noGenerationLocalisation, view.missingInfoLocalisation) = (
                Strings.CardFactValue,
                Strings.CardFactFounder,
                Strings.CardFactUnknown
            );
            // The two facts with AdditionalTooltipText are those for which a table of tooltips was
            // set above: clan and predator type. The other two have just their fixed help text.
            view.attributeLocalisations =
            [
                new(
                    CardAttributeType.Clan,
                    Strings.CardFactClan,
                    Strings.CardFactClanHelp,
                    AdditionalTooltipText: true
                ),
                new(CardAttributeType.Generation, Strings.CardFactGeneration, Strings.CardFactGenerationHelp),
                new(CardAttributeType.DateOfDeath, Strings.CardFactDeath, Strings.CardFactDeathHelp),
                new(
                    CardAttributeType.PredatorType,
                    Strings.CardFactCalling,
                    Strings.CardFactCallingHelp,
                    AdditionalTooltipText: true
                ),
            ];

            // Made first because it is used twice: as a child of the tile, and as what the opener
            // at the end opens. ByColumns hands PlaceFact the number of columns, from which it
            // chooses the side and the size.
            var tooltip = Column(view.tooltipText = Caption().Centred().Tint(Palette.Text).Localised())
                .Pad(Space.Medium)
                .On(Surfaces.Frame)
                .Lifted(Layers.Tooltip)
                .Pops()
                .Ghost()
                .Hidden()
                .ByColumns(PlaceFact);
            view.clanImage = Icon(null, 44).Tint(Palette.BrassLight);
            // A minimum width of 0 together with Grow lets the tiles share a row evenly, whatever
            // the length of their texts, while the minimum height keeps them large enough to
            // touch.
            view.toolTipButton = Column(
                    view.attributeTextLoc = Caption().Centred().OneLine().Localised(),
                    CentredRow(
                        view.clanImageContainer = view.clanImage.SceneObject,
                        view.attributeText = Figure().Localised()
                    ),
                    tooltip
                )
                .Spaced(0)
                .Align(Anchor.Centre)
                .Pad(Space.Medium, Space.Small)
                .MinWidth(0)
                .MinHeight(Sizes.Touch)
                .On(Surfaces.Raised)
                .Grow()
                .Clickable();
            // The opener is put on the button, so the click target and the template's root are the
            // same scene object.
            return view.tooltipOpener = view.toolTipButton.As(OpenerOf(tooltip));
        });

    /// <summary>In a wide window the facts stand in a row. Their tooltips are wider than they are, and reach towards its middle.</summary>
    static void PlaceFact(SceneObject tooltip, int columns)
    {
        // The tooltip's parent is its tile. Tiles 0 and 1 align the tooltip with their left edge
        // and later ones with their right edge, so that 700 units of width extend inwards and not
        // off the side.
        var side = tooltip.Transform.Parent!.SiblingIndex < 2 ? Anchor.BottomLeft : Anchor.BottomRight;
        var rect = (columns > 1 ? tooltip.Width(700).At(side) : tooltip.Dock(Anchor.Top)).RectTransform;
        // Turns over the pivot that At or Dock has just set, which moves the tooltip from inside
        // the tile to outside it. A pivot at the bottom, Y = 0, becomes 1, so the tooltip hangs
        // below the tile; one at the top becomes 0 and stands above it.
        rect.Pivot = new(rect.Pivot.X, 1 - rect.Pivot.Y);
        tooltip.GetComponentInChildren<Label>()!.FontSized(columns > 1 ? TypeSize.Body : TypeSize.Caption);
    }

    /// <summary>
    /// Each row copies the shadowed style and replaces its face with a lighter tone of that level's
    /// metal, so a change to Lettering.Shadowed reaches every level.
    /// </summary>
    static CardLevelToFontMaterialMapping LevelStyles =>
        new()
        {
            FallbackData = Lettering.Shadowed,
            Rows = LevelLook.All.Select(look =>
                (look.Level, Lettering.Shadowed with { Face = look.Metal.Lighter(0.55f) })
            ),
        };

    /// <summary>
    /// Pairs a name with its explanation under each id. The keys are compared with ids from the
    /// card data, so renaming one here sends its cards to FallbackData.
    /// </summary>
    static IdToLocalizedStringTooltipDefinitionMapping Callings =>
        new()
        {
            FallbackData = new(Strings.CardFactUnknown, Strings.ClanNoneAbout),
            ["smith"] = new(Strings.CallingSmith, Strings.CallingSmithAbout),
            ["magistrate"] = new(Strings.CallingMagistrate, Strings.CallingMagistrateAbout),
            ["keeper"] = new(Strings.CallingKeeper, Strings.CallingKeeperAbout),
            ["knife"] = new(Strings.CallingKnife, Strings.CallingKnifeAbout),
            ["player"] = new(Strings.CallingPlayer, Strings.CallingPlayerAbout),
            ["mariner"] = new(Strings.CallingMariner, Strings.CallingMarinerAbout),
        };

    /// <summary>
    /// The spacing is a default: UpgradeDetails calls Spaced again on the result to set a larger
    /// one.
    /// </summary>
    static SceneObject CentredRow(params IEnumerable<ISceneNode?> parts) =>
        Row(parts).Spaced(Space.Small).Align(Anchor.Centre);
}
