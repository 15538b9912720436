/*
 * Tests how card art layers are overridden, how card files load and how visibility settings
 * combine. Override rules run directly on an array of layers. The loading tests build a
 * FeatureRig, deliver files to it by name and read the outcome through ICardDataService, so each
 * delivery has to come before the reads that rely on it.
 */
using MessagePack;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Tests.Progression;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

public sealed class CardArtTests
{
    /// <summary>
    /// The expected text lists the layer names in their final order, with a star on those that
    /// received the override's settings. With InsertIfMissing, "a" is already there, so it is
    /// changed in place and "fx_c" is ignored. "x" is new and goes after "fx_b", or before it when
    /// prepending.
    /// </summary>
    [Theory]
    [InlineData(InsertionType.Replace, "fx_b", null, false, "a fx_b* fx_c")]
    [InlineData(InsertionType.Replace, "x", null, false, "a fx_b fx_c")]
    [InlineData(InsertionType.InsertIfMissing, "a", "fx_c", false, "a* fx_b fx_c")]
    [InlineData(InsertionType.InsertIfMissing, "x", "fx_b", false, "a fx_b x* fx_c")]
    [InlineData(InsertionType.InsertIfMissing, "x", "fx_b", true, "a x* fx_b fx_c")]
    [InlineData(InsertionType.InsertIfMissing, "x", "missing", true, "x* a fx_b fx_c")]
    [InlineData(InsertionType.ApplyToAll, "x", null, false, "a* fx_b* fx_c*")]
    [InlineData(InsertionType.ApplyToAllWithMaterial, "x", null, false, "a* fx_b* fx_c")]
    [InlineData(InsertionType.ApplyToAllWithPrefix, "fx_", null, false, "a fx_b* fx_c*")]
    [InlineData(InsertionType.ApplyToAllWithoutPrefix, "fx_", null, false, "a* fx_b fx_c")]
    [InlineData(InsertionType.ApplyToAllWithPrefixAndMaterial, "fx_", null, false, "a fx_b* fx_c")]
    public void AnOverrideChangesTheLayersThatItsRuleSelects(
        InsertionType rule,
        string name,
        string? relative,
        bool prepend,
        string expected
    )
    {
        ImageSerialization[] layers =
        [
            new() { Name = "a", MaterialId = "plain" },
            new() { Name = "fx_b", MaterialId = "plain" },
            new() { Name = "fx_c", MaterialId = "foil" },
        ];
        // The name doubles as the prefix for the prefix rules. The material "plain" is passed in
        // every case but only narrows the rules that name a material: ApplyToAllWithPrefix still
        // stars "fx_c", which is foil.
        var change = new ImageSerializationLayerOverride(new() { Name = name, MaterialSettings = [new("_Glow", 1f)] })
        {
            InsertionConfig = new()
            {
                Type = rule,
                RelativeLayer = relative,
                PrependInstead = prepend,
                MaterialId = "plain",
            },
        };

        var result = ImageSerializationLayerOverride.Apply(layers, [change]);

        Assert.Equal(
            expected,
            string.Join(' ', result.Select(layer => layer.Name + (layer.MaterialSettings is null ? "" : "*")))
        );
    }

    [Fact]
    public void TheArtFileReplacesAVariantsArtWithEachLevelBuiltOnTheLast()
    {
        using var rig = new FeatureRig();
        var cards = rig.Get<ICardDataService>();
        rig.Deliver(
            "card-data.json",
            """{"A":{"id":"A","variants":[{"id":"V","card_art_config":{"Levels":[{"Layers":[{"MaterialSettings":[{"Type":"Texture","TexturePath":{"PackID":"p"}}]}]}]}}]}}"""
        );
        Assert.Equal([new PackTexturePath("p")], Art(0).GetAssets());

        // The arrays are read by position. The first level defines "back", the second adds "glow"
        // and the third turns "back" to foil. The path of kind 7, the fifth number and the
        // trailing "skipped" are extras that must not stop the reading.
        rig.Deliver(
            "card-art-config.bin",
            MessagePackSerializer.ConvertFromJson(
                """
{"A":{"V":[[
  [[["back","plain",[["_Image",4,[0,0,0,0],[0,0,0,0,9],0,[0,["A","V","sky"]]],["_Other",4,[0,0,0,0],[0,0,0,0],0,[7,["?"]]]]]]],
  [null,false,[[["glow"],[1]]]],
  [null,true,[[["back","foil"],[0]]],"skipped"]
]]}}
"""
            )
        );
        // Until the art file is applied, level 2 is clamped to the single level from the card
        // file, which has one layer.
        rig.Until(() => Art(2).Length == 2);

        Assert.Equal([("back", "foil"), ("glow", null)], Art(99).Select(layer => (layer.Name, layer.MaterialId)));
        // Level 2 must change a copy of "back", or level 1 would turn to foil as well.
        Assert.Equal("plain", Art(1)[0].MaterialId);
        Assert.Equal([new CardTexturePath("A", "V", "sky")], Art(2).GetAssets());

        ImageSerialization[] Art(int level) =>
            cards.GetCard("A:V").GetVariantData("V")!.CardArtConfig.GetLevelClamped(level)!.Value.Layers!;
    }

    /// <summary>
    /// The cases are a null variant, a variant key given twice and a texture setting whose arrays
    /// are too short.
    /// </summary>
    [Theory]
    [InlineData("""{"A":{"V":null}}""")]
    [InlineData("""{"A":{"V":[[]],"V":[[]]}}""")]
    [InlineData("""{"A":{"V":[[[[["back","plain",[["_Image",4,[],[],0,[0]]]]]]]]}}""")]
    public void ADamagedArtFileIsUnreadable(string json) =>
        Assert.Throws<MessagePackSerializationException>(() =>
            MessagePackSerializer.Deserialize<CardArtConfigData>(MessagePackSerializer.ConvertFromJson(json))
        );

    [Fact]
    public void AnUnreadableCardFileFailsTheWaitForIt()
    {
        using var rig = new FeatureRig();
        rig.ExpectError("mythic");
        rig.Deliver("card-data.json", """{"A":{"rarity":"mythic"}}""");

        // The wait has to end with the failure, not hang, and no half-read card may remain.
        Assert.Throws<InvalidDataException>(() => rig.Run(rig.Get<ICardDataService>().WaitUntilLoaded()));
        Assert.Throws<CardNotFound>(() => rig.Get<ICardDataService>().GetCard("A"));
    }

    /// <summary>
    /// Each value is settled separately. ShowName comes from priority 10, ShowCost from the later
    /// of the two layers at priority 0, and ShowPower stays null because no layer sets it. Without
    /// "high", ShowName falls back to the false of "low".
    /// </summary>
    [Fact]
    public void TheHighestAndThenTheLatestVisibilityLayerWins()
    {
        var visibility = new FullCardVisibility();
        visibility.Add("high", new() { ShowName = true }, priority: 10);
        visibility.Add("low", new() { ShowName = false, ShowCost = true }, priority: 0);
        visibility.Add("later", new() { ShowCost = false }, priority: 0);
        Assert.True(visibility.CurrentValues is { ShowName: true, ShowCost: false, ShowPower: null });

        visibility.Remove("high");
        Assert.False(visibility.CurrentValues?.ShowName);
    }
}
