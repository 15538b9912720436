/*
 * Builds card views from their templates with the studio's services, gives them models and
 * photographs them. Most tests then check what a picture alone can't prove, such as texture
 * widths, material inputs, layer counts or which material object is in use. A view is added to the
 * engine before it gets its model, and pictures load after that, so the checks on downloaded art
 * follow the photograph. Several tests give one view a second model to see what is kept and what
 * is dropped.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

public sealed class CardLookTests
{
    [Fact]
    public void EveryLevelShowsItsNameAndDownloadedLayers()
    {
        using var engine = Studio.OpenWithServices();
        var cards = Enumerable.Range(0, 9).Select(_ => CardTemplates.Full.Build()).ToList();
        engine.Add(WidePage(Grid(3, 312, 480, cards).Spaced(24)));
        // The index spreads nine cards over numbers 1 to 48 and runs through levels 1 to 8, with
        // the ninth card back at level 1.
        foreach (var (index, card) in cards.Index())
            card.Model = engine.FullCard(1 + index * 47 / 8, level: 1 + index % 8);
        // The last card shows its back, but its name and layers are still checked with the others.
        cards[^1].Transform.LocalEulerAngles = new(0, 180, 0);

        engine.Photograph("levels");

        foreach (var body in cards.Select(card => card.GetCardBase()!))
        {
            // Card ids look like "Card_00024", so this text in a name would mean that it was never
            // translated.
            Assert.DoesNotContain("Card_", body.nameText!.GetText()!.Text);
            // Three layers are expected, each with a picture 500 wide. A layer that has no picture
            // or a smaller one fails here.
            Assert.Equal(
                [500, 500, 500],
                body.ImageLayerContainerViewModel!.ActiveImageLayers.Select(layer =>
                    layer.GetMaterial()!.GetTexture("_Image")!.Width
                )
            );
        }
    }

    [Fact]
    public void EveryCardHasAThumbnailAndMaterialsThatTheClientKnows()
    {
        using var engine = Studio.OpenWithServices();
        var tiles = Enumerable.Range(0, 24).Select(_ => CardTemplates.Thumbnail.Build()).ToList();
        engine.Add(WidePage(Grid(4, 222, 290, tiles).Spaced(20)));
        // The 24 tiles show the even numbers from 2 to 48.
        foreach (var (index, tile) in tiles.Index())
            tile.Model = new(engine.Card(2 + index * 2), 1, null);

        engine.Photograph("thumbnails");

        Assert.All(tiles, tile => Assert.Equal(250, tile.CardBase!.thumbnail!.image!.Texture!.Width));
        var layers = Enumerable
            .Range(1, 48)
            .SelectMany(number => engine.Card(number).Variants!)
            .SelectMany(variant => variant.CardArtConfig.Levels!)
            .SelectMany(level => level.Layers!);
        // Except leaves the material ids that the client has no entry for, each listed once, so a
        // failure names the missing ones.
        Assert.Empty(layers.Select(layer => layer.MaterialId).Except(CardMaterials.ArtLayers.GetKeys()));
    }

    [Fact]
    public void LayersShiftAsACardTiltsAndStayDarkWhenTheirPicturesArrive()
    {
        using var engine = Studio.OpenWithServices();
        // Poses the card relative to the first camera, 18.5 units ahead of it, before giving it a
        // model.
        FullCardViewModel Place(FullCardModel model, float x, float y, float turn = 0, float scale = 1)
        {
            var card = engine.Add(CardTemplates.InWorld.Build().Scaled(scale));
            card.Transform.SetPositionAndRotation(
                Camera.All[0].Transform.Position + new Vector3(x, y, 18.5f),
                Quaternion.Euler(0, turn, 0)
            );
            card.Model = model;
            return card;
        }

        // The same card is placed on both sides and turned by opposite angles, so the tilt inputs
        // must differ in sign.
        var left = Place(engine.FullCard(40, level: 5), -2.9f, 6, turn: 30, scale: 1.3f);
        var right = Place(engine.FullCard(40, level: 5), 2.9f, 6, turn: -30, scale: 1.3f);
        var hand = Enumerable
            .Range(0, 4)
            .Select(i =>
                Place(engine.FullCard(14 + 9 * i, 1, CardLocationType.Hand), -4.4f + 2.9f * i, -7, scale: 0.6f)
            )
            .ToList();
        Place(engine.FullCard(5, 2, CardLocationType.Board), -4, -1, scale: 0.42f);
        // This card is obscured and has no data, and the next has a name and numbers but no art.
        // Both only have to be drawn without an error.
        Place(new(CardLocationType.Board) { IsObscured = true }, -1, -1, scale: 0.42f);
        Place(
            new(CardLocationType.Hand)
            {
                Name = "No picture",
                Blood = new(3, 5),
                Influence = new(12, 14),
            },
            3,
            -1,
            scale: 0.6f
        );
        // Darkening comes before the photograph, while the pictures are still to arrive. The grey
        // must survive their loading, which the last assertion checks on the card's first layer.
        hand[0].GetCardBase()!.SetDarkenLayer(canPlay: false);

        engine.Photograph("world");

        Assert.True(InputsOfSky(left).GetVector(CardMaterials.TiltInput).X > 0.5f);
        Assert.True(InputsOfSky(right).GetVector(CardMaterials.TiltInput).X < -0.5f);
        Assert.Equal(Colour.Grey, InputsOfSky(hand[0]).GetColour(Material.ColourInput));
    }

    [Fact]
    public void AReusedTileDropsTheOldArtWhenTheNewCardHasNone()
    {
        using var engine = Studio.OpenWithServices();
        var card = CardTemplates.Full.Build();
        engine.Add(WidePage(card));
        var tile = card.cardBaseController!;
        tile.Model = new(engine.Card(1), 1, null);

        // This model names no card. The tile is reused without a frame in between, so layers from
        // card 1 must be cleared by the change of model itself.
        tile.Model = new(level: 1);

        Assert.Empty(tile.CardBase!.ImageLayerContainerViewModel!.ActiveImageLayers);
    }

    /// <summary>
    /// The material object shows whether a layer was loaded again. "_Unused" has no value, and it
    /// must not make two equal layers look different. The clone therefore keeps the material, while
    /// a "_Depth" of 2 in place of 1 brings a new one.
    /// </summary>
    [Fact]
    public void ALayerWithAValuelessSettingIsNotLoadedTwice()
    {
        using var engine = Studio.OpenWithServices();
        var view = CardTemplates.ArtLayer.Build();
        engine.Add(WidePage(view));
        var layer = new ImageSerialization { MaterialSettings = [new("_Unused"), new("_Depth", 1f)] };
        view.Model = new(layer, false, 0);
        var material = view.GetMaterial();

        view.Model = new(layer.Clone(), false, 0);
        Assert.Same(material, view.GetMaterial());

        view.Model = new(
            layer.WithOverride(new ImageSerialization { MaterialSettings = [new("_Depth", 2f)] }),
            false,
            0
        );
        Assert.NotSame(material, view.GetMaterial());
    }

    /// <summary>
    /// No model is set beforehand, so the transition has nothing to change from. The new model
    /// gives no level either, and its thumbnail id falls back to level 1.
    /// </summary>
    [Fact]
    public void ACardWithoutAnUpgradeStateCanBeTheFirstThatAViewChangesTo()
    {
        using var engine = Studio.OpenWithServices();
        var view = CardTemplates.Full.Build();
        engine.Add(WidePage(view));

        engine.Run(
            view.TransitionToModel(
                new(CardLocationType.Hand)
                {
                    CardAssetId = "A",
                    VariantId = "V",
                    IsObscured = true,
                }
            )
        );

        Assert.Equal("A/V/1", view.Model!.ThumbnailId);
        Assert.True(view.obscuredOverlay!.IsActiveAndEnabled);
    }

    [Fact]
    public void ARewardTileShowsACardThatHasNoArt()
    {
        using var engine = Studio.OpenWithServices();
        var tile = Widgets.RewardPicture.Build();
        engine.Add(WidePage(tile));
        // The card's data is changed in place, so the tile finds no art when it looks the card up
        // by its id. The error is announced first because setting the model raises it.
        engine.Card(1).Variants![0].CardArtConfig = default;
        engine.ExpectError("has no art");

        tile.Model = new("Card_00001", AssetType.Character);

        Assert.Equal(engine.Card(1).Clan, tile.card!.Model!.Clan);
    }

    /// <summary>
    /// Reads the inputs set on the renderer of the card's first layer. They belong to that
    /// renderer, so two cards with the same art can give different values.
    /// </summary>
    static PropertyBlock InputsOfSky(FullCardViewModel card)
    {
        var inputs = new PropertyBlock();
        card.GetCardBase()!
            .ImageLayerContainerViewModel!.ActiveImageLayers[0]
            .GetComponent<MeshRenderer>()!
            .GetPropertyBlock(inputs);
        return inputs;
    }
}
