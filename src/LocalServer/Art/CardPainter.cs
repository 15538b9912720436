/*
 * Paints a card or avatar from a character's clan, rarity and figure, back to front: sky, figure,
 * foreground. The constructor rolls the looks once from the character's name, so cards of one
 * character share skin, hair and accent, while the scenery is rolled from the card's text. Each
 * scenery layer starts a Dice of its own on that seed, so it comes out the same alone, repeated or
 * after other layers. The figure is laid out around its head's middle line, then mirrored and
 * moved into place for card or portrait.
 */
using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>Paints the three layers of a card, on a sheet of <see cref="Size"/>.</summary>
sealed class CardPainter
{
    public static readonly SKSizeI Size = new(500, 700);

    const float HeadY = 252;
    const float NeckY = 358;
    const float HeadScale = 1.28f;

    /// <summary>How far the figure stands from the middle, to leave room for what it holds.</summary>
    const float OffCentre = 22;

    static readonly string[] Skins = ["#F2D3B3", "#E8BE98", "#D6A074", "#BE8558", "#A26C47"];
    /// <summary>
    /// The first colour is listed twice, so it comes up two times in six. Changing the length of
    /// such a list can give existing characters other colours.
    /// </summary>
    static readonly string[] Hairs = ["#241A1E", "#241A1E", "#4A2A1A", "#8A3B1C", "#C99A4B", "#C9C6C4"];
    static readonly string[] Accents = ["#B8323F", "#27496E", "#D98A2B"];

    /// <summary>The colour of the night behind a card that is dressed up for a festival.</summary>
    static readonly Dictionary<string, float> FestiveHues = new()
    {
        ["Variant_Festival"] = 255,
        ["Variant_Carnival"] = 325,
        ["Variant_Regatta"] = 195,
    };

    static readonly string[] HeadOrder = ["face", "hair", "hat"];

    readonly Character character;
    readonly string seed;
    readonly bool festive;
    readonly float festiveHue;
    readonly Palette palette;
    readonly float facing;
    readonly float tilt;

    public CardPainter(CardVariant card)
        : this(Catalogue.Characters[card.CardId], card) { }

    CardPainter(Character character, CardVariant card)
    {
        this.character = character;
        seed = card.ToString();
        festive = FestiveHues.TryGetValue(card.VariantId, out festiveHue);

        // The order of rolls is part of the result: one added, removed or moved here changes the
        // colours, mood, facing or tilt of existing characters. The initialisers below run as
        // written, from skin to accent.
        var dice = new Dice(character.Name);
        palette = Palette.OfClan(character.Clan).Turned(dice.Between(-8, 3)) with
        {
            Skin = SKColor.Parse(dice.OneOf(Skins)),
            Hair = SKColor.Parse(dice.OneOf(Hairs)),
            CoatLightness = dice.Between(18, 38),
            Accent = SKColor.Parse(dice.OneOf(Accents)),
        };
        // A festival card is merry without a roll, so its facing and tilt come one roll earlier in
        // the sequence than on the character's other cards.
        Mood =
            festive ? "merry"
            : character.Rarity >= Rarity.Epic ? dice.OneOf("stern", "sly")
            : dice.OneOf("calm", "stern", "sly", "merry");
        // The figure's own mood wins over the rolled one, but not over a festival's. The roll is
        // made either way, which keeps facing and tilt unchanged.
        if (!festive)
            Mood = character.Figure.Mood ?? Mood;
        facing = dice.OneOf(-1, 1) * (festive ? -1 : 1);
        tilt = dice.Between(-7, 5);
    }

    /// <summary>The look on the figure's face, if it is not to be the character's own.</summary>
    public string Mood { get; init; }

    /// <summary>Paints whoever an avatar shows.</summary>
    public static CardPainter Of(Cosmetic avatar) =>
        avatar is { Figure: { } figure, Subject: { } clan }
            ? new(new(avatar.Id, avatar.Name, clan, Rarity.Common, figure, []), new(avatar.Id))
            : new(new CardVariant(avatar.Subject!));

    float HeadX => Size.Width / 2f - OffCentre * facing;

    float Breadth =>
        character.Figure.Build switch
        {
            "slight" => 0.84f,
            "broad" => 1.16f,
            _ => 1,
        };

    public void Whole(Sheet sheet)
    {
        Sky(sheet);
        Figure(sheet);
        Foreground(sheet);
    }

    /// <summary>The whole card as an edition shows it: the sky's lights in leaf, and an edge of the metal on the figure.</summary>
    public void InMetal(Sheet sheet, SKColor metal)
    {
        // The sky is painted again for the leaf below; both start from the same seed, so the
        // lights fall on the same spots.
        Sky(sheet);
        sheet.Wash(0, sheet.Height, Palette.Night.Faded(0.25f), Palette.Night.Faded(0.25f));
        sheet.Leaf(() => Sky(sheet), metal);
        sheet.At(3.5f, -3.5f, () => sheet.Silhouette(() => Figure(sheet), metal.Mix(SKColors.White, 0.4f)));
        Figure(sheet);
        Foreground(sheet);
    }

    /// <summary>The head and shoulders, filling a square sheet.</summary>
    public void Portrait(Sheet sheet)
    {
        var scenery = new Scenery(sheet, palette, new(seed));
        scenery.Sky(sheet.Height, brightness: 1);
        scenery.Moon(sheet.Width / 2, sheet.Height / 2, sheet.Width * 0.36f);
        AtPortrait(sheet, () => Person(sheet));
    }

    /// <summary>Closed eyes, to lay over the portrait.</summary>
    public void PortraitEyelids(Sheet sheet) => AtPortrait(sheet, () => Eyelids(sheet));

    public void Sky(Sheet sheet)
    {
        var dice = new Dice(seed);
        var scenery = new Scenery(sheet, festive ? palette with { Hue = festiveHue, Saturation = 55 } : palette, dice);
        scenery.Sky(horizon: 470, brightness: dice.Between(0.7f, 1.2f));
        if (character.Rarity >= Rarity.Epic)
            scenery.Rays(HeadX, HeadY, character.Rarity == Rarity.Legendary ? 20 : 10, opacity: 0.16f);

        // From Rare up the moon stands behind the head. Below that it hangs on the side away from
        // the held thing: with facing 1 the head is at 250 - 22 = 228, a full moon at 118 and a
        // crescent at 88.
        if (character.Rarity >= Rarity.Rare)
            scenery.Moon(HeadX, HeadY - 20, radius: 158);
        else if (dice.Chance(0.5f))
            scenery.Moon(HeadX - 110 * facing, dice.Between(150, 230), dice.Between(64, 96));
        else
            scenery.Crescent(HeadX - 140 * facing, dice.Between(150, 190), radius: 48);

        scenery.Clouds(90, 330, count: 4);
        scenery.City(character.Clan, horizon: 480, height: 190);
        if (festive)
            scenery.Lanterns(dice.Between(40, 90), dice.Between(90, 140), sag: 40, count: 7);
    }

    /// <summary>The figure on a sheet of its own, which may lie over any scenery.</summary>
    public void CutOut(Sheet sheet)
    {
        sheet.KeepsGlowsInside = true;
        Figure(sheet);
    }

    public void Figure(Sheet sheet)
    {
        // Without a build there is no person: the first part is the entire picture, so Parts must
        // not be empty.
        if (character.Figure.Build is null)
        {
            sheet.Emblem(character.Figure.Parts[0], palette, Size.Width / 2f, Size.Height / 2f, degrees: tilt);
            return;
        }

        // Inside, x is counted from the head's middle and mirrored by facing, so pet and held
        // thing keep to opposite sides. The pet makes room for the body: about -114 for a slight
        // build, -150 for a broad one.
        sheet.At(
            HeadX,
            0,
            () =>
            {
                Person(sheet);
                sheet.At(-112 * Breadth - 20, NeckY + 36, () => Parts(sheet, "pet"), scale: 1.05f);
                sheet.At(
                    166,
                    486,
                    () =>
                    {
                        Parts(sheet, "hold");
                        sheet.Part("arm", palette);
                    },
                    degrees: 3
                );
            },
            stretch: facing
        );
    }

    /// <summary>Closed eyes, to lay over the figure.</summary>
    public void FigureEyelids(Sheet sheet) => sheet.At(HeadX, 0, () => Eyelids(sheet), stretch: facing);

    public void Foreground(Sheet sheet) =>
        new Foreground(sheet, palette, new(seed)) { HasBubbles = true }.Paint(character.Clan);

    /// <summary>
    /// Expects the origin at the head's middle and the top of the card, as Figure and AtPortrait
    /// set it. What lies behind is painted first, for body and head alike, so that the body covers
    /// it.
    /// </summary>
    void Person(Sheet sheet)
    {
        void AtBody(Action paint) => sheet.At(0, NeckY, paint, stretch: Breadth);

        AtBody(() => Parts(sheet, "wear", behind: true));
        AtHead(sheet, () => Array.ForEach(HeadOrder, kind => Parts(sheet, kind, behind: true)));
        AtBody(() =>
        {
            sheet.Part("body", palette);
            Parts(sheet, "wear");
        });
        AtHead(
            sheet,
            () =>
            {
                sheet.Part("head", palette);
                sheet.Part($"mood.{Mood}", palette);
                Array.ForEach(HeadOrder, kind => Parts(sheet, kind));
            }
        );
    }

    void Eyelids(Sheet sheet) => AtHead(sheet, () => sheet.Part("eyelids", palette));

    /// <summary>
    /// Puts the card's height 244 at the middle of the sheet, with 360 units across. On a sheet of
    /// 180 the scale is 0.5 and the origin lies at 90 - 244 * 0.5 = -32, above the sheet.
    /// </summary>
    void AtPortrait(Sheet sheet, Action paint)
    {
        const float span = 360;
        var scale = sheet.Width / span;
        sheet.At(sheet.Width / 2, sheet.Height / 2 - (HeadY - 8) * scale, paint, scale, stretch: facing);
    }

    void AtHead(Sheet sheet, Action paint) =>
        sheet.At(0, HeadY, paint, HeadScale, tilt, stretch: float.Lerp(1, Breadth, 0.4f));

    /// <summary>
    /// Picks parts by their prefix up to the dot, in the figure's own order. No match paints
    /// nothing, and a part of a kind that is not asked for is left out silently.
    /// </summary>
    void Parts(Sheet sheet, string kind, bool behind = false)
    {
        foreach (
            var part in character.Figure.Parts.Where(part => part.StartsWith($"{kind}.", StringComparison.Ordinal))
        )
            sheet.Part(part, palette, behind);
    }
}
