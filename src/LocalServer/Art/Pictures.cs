using SkiaSharp;

namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>Every picture of the asset host: its names, its size and who paints it.</summary>
static class Pictures
{
    static readonly SKSizeI Avatar = new(256, 256);
    static readonly SKSizeI DeckCover = new(400, 400);
    static readonly SKSizeI Thumbnail = new(250, 350);
    static readonly SKSizeI Backdrop = new(2200, 900);
    static readonly SKSizeI Panorama = new(2640, 1080);
    static readonly SKSizeI Board = new(1070, 1148);
    static readonly SKSizeI SoftBoard = new(535, 574);
    static readonly SKSizeI Nameplate = new(768, 192);
    static readonly SKSizeI Pin = new(384, 384);
    static readonly SKSizeI Wide = new(960, 540);
    static readonly SKSizeI Showcase = new(768, 768);
    static readonly SKSizeI Wrapping = new(640, 960);

    public static IEnumerable<Asset> All() =>
        Cards()
            .Concat(Cosmetics())
            .Concat(Locations())
            .Concat(Currencies())
            .Concat(Packs())
            .Concat(Emblems())
            .SelectMany(assets => assets);

    static IEnumerable<Asset> Paint(string name, SKSizeI size, Action<Sheet> paint, float scale = 1) =>
        Paint([name], size, paint, scale);

    static IEnumerable<Asset> Paint(IEnumerable<string> names, SKSizeI size, Action<Sheet> paint, float scale = 1) =>
        Asset.Painted(() => Sheet.Png(size, paint, scale), names.Select(AssetNames.PictureFile));

    static IEnumerable<IEnumerable<Asset>> Cards()
    {
        foreach (var card in Catalogue.Characters.Values.SelectMany(character => character.Variants()))
        {
            var (painter, id) = (new CardPainter(card), $"{card.CardId}/{card.VariantId}");
            yield return Paint($"card_texture/{id}/{ArtLayer.Sky}", CardPainter.Size, painter.Sky);
            yield return Paint($"card_texture/{id}/{ArtLayer.Figure}", CardPainter.Size, painter.CutOut);
            yield return Paint($"card_texture/{id}/{ArtLayer.Foreground}", CardPainter.Size, painter.Foreground);

            yield return Thumbnails("", painter.Whole);
            foreach (var edition in Catalogue.CardLevels.Editions)
                yield return Thumbnails($"/{edition.Id}", sheet => painter.InMetal(sheet, SKColor.Parse(edition.Tint)));

            IEnumerable<Asset> Thumbnails(string ending, Action<Sheet> paint) =>
                Paint(
                    CardArtFile.Levels.Select(level => $"card_thumbnail/{id}/{level}{ending}"),
                    Thumbnail,
                    paint,
                    (float)Thumbnail.Width / CardPainter.Size.Width
                );
        }
    }

    static IEnumerable<IEnumerable<Asset>> Cosmetics()
    {
        foreach (var cosmetic in Catalogue.Cosmetics.Values)
        {
            if (cosmetic.Kind == "avatar")
                yield return Paint($"avatar/{cosmetic.Id}", Avatar, CardPainter.Of(cosmetic).Portrait);
            else if (cosmetic.Kind == "card_back")
                yield return Paint(
                    $"cardback/{cosmetic.Id}",
                    CardPainter.Size,
                    sheet => Ornament.CardBack(sheet, cosmetic.Subject)
                );
        }

        // The tutorial's guide, whose face nobody else can wear.
        var guide = new CardVariant("Card_00004");
        yield return Paint("avatar/TUTORIAL_GUIDE", Avatar, new CardPainter(guide).Portrait);
        yield return Paint("avatar/TUTORIAL_GUIDE_MERRY", Avatar, new CardPainter(guide) { Mood = "merry" }.Portrait);
        yield return Paint("avatar/TUTORIAL_GUIDE_EYELIDS", Avatar, new CardPainter(guide).PortraitEyelids);
        yield return Paint("character/guide_eyelids", CardPainter.Size, new CardPainter(guide).FigureEyelids);
        foreach (var mood in AssetNames.GuideMoods)
            yield return Paint(
                $"character/guide_{mood}",
                CardPainter.Size,
                sheet =>
                {
                    sheet.IsUnlit = true;
                    new CardPainter(guide) { Mood = mood }.Figure(sheet);
                }
            );

        // A starter deck lists its cards by cost, so its champion comes near the end.
        foreach (var deck in Rulebook.StarterDecks)
            yield return Paint(
                $"avatar/{Decks.KeyOf(deck).ToUpperInvariant()}",
                DeckCover,
                new CardPainter(new(deck.Cards[^2])).Portrait
            );
        yield return Paint("avatar/DECK_CUSTOM", DeckCover, sheet => Ornament.CardBack(sheet, clan: null));
    }

    static IEnumerable<IEnumerable<Asset>> Locations()
    {
        foreach (var location in Catalogue.Locations)
        {
            var (painter, id) = (new LocationPainter(location), location.Id);
            var articles = Catalogue.News.Where(article => article.LocationId == id).ToList();
            var seasons = articles.Select(article => article.Season).OfType<string>();
            yield return Paint(
                $"background_layer/{id}/{ArtLayer.LocationTexture}",
                Backdrop,
                painter.Backdrop,
                scale: 0.78f
            );
            yield return Paint($"background/{id}/view", Panorama, painter.Panorama, scale: 0.75f);
            yield return Paint(
                $"background_layer/{id}/board",
                Board,
                sheet => new BoardPainter(sheet, location).Paint()
            );
            yield return Paint(
                $"background_layer/{id}/board_lanes_hidden",
                Board,
                sheet => new BoardPainter(sheet, location).PaintFogged()
            );
            yield return Paint(
                $"background_layer/{id}/vfx_overlay",
                SoftBoard,
                sheet => new BoardPainter(sheet, location).PaintGleam(),
                scale: 0.5f
            );
            yield return Paint($"location_nameplate/{id}", Nameplate, painter.Nameplate);
            yield return Paint(
                [$"map_pin_background/{id}", $"map_pin_featured_image/{id}"],
                Pin,
                painter.View,
                scale: 0.6f
            );
            yield return Paint(
                [
                    $"background/{id}",
                    $"location_story_image/{id}",
                    .. articles.Select(article => AssetNames.News(article.Id)),
                    .. seasons.Select(season => $"background/{season}"),
                ],
                Wide,
                painter.View,
                scale: 0.9f
            );
            yield return Paint(
                $"icon/{id}",
                Icons.Size,
                Icons.Single($"clan.{location.Clan}", Palette.OfClan(location.Clan))
            );
        }

        foreach (var clan in Catalogue.Clans.Keys)
        {
            var image = AssetNames.ShopImage(clan);
            yield return Paint(
                [$"shop_background/{image}/{ArtLayer.ShopTexture}", $"icon/{image}"],
                Showcase,
                sheet => Ornament.Showcase(sheet, clan)
            );
        }
    }

    static IEnumerable<IEnumerable<Asset>> Currencies()
    {
        var (gold, violet) = (Palette.OfClan("gilt"), Palette.OfClan("veil"));
        (string Id, Action<Sheet> Icon)[] currencies =
        [
            ("COINS", Icons.Single("coin", gold)),
            ("COINS_500", Icons.Full("purse", "coin", gold)),
            ("COINS_1500", Icons.Full("strongbox", "coin", gold)),
            ("GEMS", Icons.Single("gem", violet)),
            ("GEMS_120", Icons.Heap("gem", violet, 2)),
            ("GEMS_300", Icons.Full("purse", "gem", violet)),
            ("GEMS_700", Icons.Full("strongbox", "gem", violet)),
            ("GEMS_1450", Icons.Heap("gem", violet, 5)),
            ("GEMS_3850", Icons.Heap("gem", violet, 6)),
            ("GEMS_8000", Icons.Heap("gem", violet, 7)),
            ("TOKENS", Icons.Single("token", Palette.OfClan("tide"))),
            ("PRESTIGE_1", Icons.Single("bell", Palette.OfClan("ash"))),
            ("GENERIC_CARD_XP", Icons.Cards("rise", Palette.OfClan("thorn"), 1)),
            ("SEASON_PASS_EXPERIENCE", Icons.Single("star", gold)),
            (Catalogue.Season.PassId, Icons.Single("ticket", Palette.OfClan("ember"))),
            (AssetNames.TaskPoints, Icons.Single("tick", Palette.OfClan("thorn"))),
        ];
        return currencies.Select(currency => Paint($"currency/{currency.Id}", Icons.Size, currency.Icon));
    }

    static IEnumerable<IEnumerable<Asset>> Packs()
    {
        string[] rarityColours = ["#A9B4C2", "#4DA8FF", "#B072D9", "#E3B94E"];
        (string Id, Wrapper Look)[] wrappers =
        [
            ("DAILY_PACK", new("star", Palette.OfClan("thorn"), ["rise", "query"])),
            ("CARD_PACK", new("lamp", Ornament.Midnight)),
            ("FESTIVAL_PACK", new("lamp", Palette.OfClan("ember"))),
            ("GRAND_PACK", new("crown", Palette.OfClan("veil"))),
            ("WELCOME_PACK", new("lamp", Palette.OfClan("gilt"))),
        ];
        IEnumerable<(string Id, Action<Sheet> Icon)> packs =
        [
            ("GENERIC_CARD", Icons.Cards("query", Ornament.Midnight, 1)),
            ("GENERIC_CARD_XP", Icons.Cards("rise", Palette.OfClan("thorn"), 1)),
            .. Catalogue.CardTables.Select(table =>
                (table.Key, Icons.Cards("query", Palette.Of(rarityColours[(int)table.Value]), 1))
            ),
            .. Catalogue.Clans.Keys.Select(clan =>
                ($"{clan.ToUpperInvariant()}_CARD_XP", Icons.Single("rise", Palette.OfClan(clan)))
            ),
        ];
        return packs
            .Select(pack => Paint($"pack/{pack.Id}", Icons.Size, pack.Icon))
            .Concat(
                wrappers.Select(pack =>
                    Paint(
                        $"pack/{pack.Id}",
                        Wrapping,
                        sheet => pack.Look.Paint(sheet, Catalogue.Packs[pack.Id].Draws),
                        Wrapping.Width / Wrapper.SheetWidth
                    )
                )
            );
    }

    static IEnumerable<IEnumerable<Asset>> Emblems()
    {
        IEnumerable<(string Id, Action<Sheet> Icon)> icons =
        [
            (Catalogue.Season.Id, Icons.Single("lamp", Palette.OfClan("ember"))),
            .. Catalogue.Ladder.Tiers.Select(
                (tier, index) => (tier.Id, Icons.RankBadge(index, Palette.Of(tier.Colour)))
            ),
            .. Catalogue.Socials.Select(link => (link.AssetId, Icons.Single(link.AssetId, Ornament.Midnight))),
            .. Catalogue.CardLevels.ChronicleUpgrades.Select(
                (upgrade, index) => (upgrade.Id, Icons.Heap("star", Ornament.Midnight, index + 1))
            ),
        ];
        return icons.Select(icon => Paint($"icon/{icon.Id}", Icons.Size, icon.Icon));
    }
}
