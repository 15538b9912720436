/*
 * Pictures one example card for each level look, first as a thumbnail, then at hand size and at
 * full size, and one of them turned. Example chooses the card, Whole builds the full view, and
 * Picture mounts a view, gives it its model, waits, and hands the area to the contact sheet. All
 * of them share one engine and one sheet. The sheet is disposed before the engine, which is when
 * its last page is written.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Tests.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Pictures real cards at the sizes in which a player meets them, under artifacts/gallery.</summary>
public sealed class CardGalleryTests
{
    const float ThumbnailWidth = 168;
    const float HandWidth = 224;
    const int TopLevel = 7;

    static readonly CardRarity[] Rarities = [CardRarity.Common, CardRarity.Rare, CardRarity.Epic, CardRarity.Legendary];

    [Fact]
    public void EveryClanRarityAndLevelIsShownAtThreeSizes()
    {
        using var engine = Studio.OpenWithServices();
        using var sheet = new ContactSheet("Card faces");
        var cards = LevelLook.All.Select((look, index) => Example(engine, index, look.Level)).ToList();
        // Clans must turn up in the order of the clan list with none missing, so there must be at
        // least as many level looks as clans.
        Assert.Equal(ClanLook.All.Select(clan => clan.Id), cards.Select(card => card.CardData.Clan).Distinct());

        foreach (var card in cards)
        {
            var tile = CardTemplates.Thumbnail.Build();
            Picture(
                $"Thumbnail {Caption(card)}",
                tile,
                ThumbnailWidth,
                () => tile.Model = new(card.CardData, card.CardInstance)
            );
        }

        foreach (var card in cards)
            Whole($"Hand {Caption(card)}", card, CardLocationType.Hand, HandWidth);
        foreach (var card in cards)
            Whole($"Large {Caption(card)}", card, CardLocationType.Fullscreen, FullscreenCards.CardWidth);
        // The fifth card is the one turned, so five level looks are the least this needs. The half
        // turn shows the view from behind.
        foreach (var turn in new[] { -30, 30, 180 })
            Whole($"Turned by {turn}", cards[4], CardLocationType.Fullscreen, FullscreenCards.CardWidth, turn);

        void Whole(string name, CardCollectionCardData card, CardLocationType location, float width, float turn = 0)
        {
            var view = CardTemplates.Full.Build();
            view.Transform.LocalEulerAngles = new(0, turn, 0);
            Picture(name, view, width, () => view.Model = new(card, chronicleUpgradeView: false, location));
        }

        void Picture(string name, Component view, float width, Action show)
        {
            // A fifth more than the card in each direction, so that what reaches past its edge is
            // still in the picture: a card 224 wide gets a mount 268.8 wide.
            var mount = Box(view).Size(width * 1.2f, width * 1.2f / CardTemplates.Aspect).At(Anchor.Centre);
            view.Size(width, width / CardTemplates.Aspect).At(Anchor.Centre);
            var page = engine.Add(Layer(Layers.Screen, Backdrop(), mount));
            // The model is set only when the view is already in the engine, and the half second
            // after it lets the view settle before it is captured.
            show();
            engine.Advance(0.5);
            sheet.Add(name, mount.RectTransform.ScreenRect());
            // Each page goes before the next is added, or the earlier cards would still be on the
            // screen.
            page.SceneObject.Destroy();
        }
    }

    static string Caption(CardCollectionCardData card) =>
        $"{card.CardInstance.GetCardLevel()} {card.CardData.Clan} {card.CardData.Rarity}";

    /// <summary>
    /// Clan and rarity go round their lists independently as the index grows: index 5 takes the
    /// second rarity, Rare, since 5 % 4 is 1. The level comes from the caller.
    /// </summary>
    static CardCollectionCardData Example(TestEngine engine, int index, int level)
    {
        var (clan, rarity) = (ClanLook.All[index % ClanLook.All.Count].Id, Rarities[index % Rarities.Length]);
        // Takes the first of the cards 1 to 48 that has both the clan and the rarity, and throws
        // if there is none.
        var card = Enumerable
            .Range(1, 48)
            .Select(engine.Card)
            .First(card => card.Clan == clan && card.Rarity == rarity);
        // Level 7 is both the highest and the one that can split; a level above it would count as
        // highest but could not split.
        var upgrade = new CardUpgradeView
        {
            Level = level,
            IsMax = level >= TopLevel,
            CanSplit = level == TopLevel,
        };
        return new(engine.Get<IServerLocalisationService>().LocaliseCard(card), new(card.Id) { UpgradeView = upgrade });
    }
}
