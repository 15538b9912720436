using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Tells the engine the names that scenes and texts refer to.</summary>
public static class Theme
{
    /// <summary>The kit calls this before it builds anything; calling it again does no harm.</summary>
    public static void Apply()
    {
        SortingLayers.Define(Layers.BackToFront);
        RichText.DefineSprite("sprite_Coin", Emblems.Coin);
        RichText.DefineSprite("sprite_Gem", Emblems.Gem);
        RichText.DefineSprite("sprite_Token", Emblems.Token);
        RichText.DefineSprite("sprite_Blood", Emblems.Blood);
        RichText.DefineSprite("sprite_Influence", Emblems.Influence);
        RichText.DefineStyle("Name In Paragraph", $"<b><color=#{Palette.BrassLight.ToHex()}>");
        RichText.DefineStyle("Keyword", $"<b><color=#{Palette.BrassLight.ToHex()}>");
        RichText.DefineStyle(Prices.BeyondMeansStyle, $"<color=#{Palette.Warning.ToHex()}>");
    }
}
