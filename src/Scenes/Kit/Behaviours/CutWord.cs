namespace QuillmoorGames.Velk.Scenes;

/// <summary>A word in the letters of the game's name, as long as there are such letters for all of it.</summary>
sealed class CutWord(Metal metal) : Label
{
    /// <summary>The height of the picture, as a share of the font's size.</summary>
    const float Height = 0.8f;

    protected override void Draw(DrawContext context)
    {
        if (Wordmark.Of(Text, metal) is { } letters)
        {
            var size = letters.Size * (Height * FontSize / letters.Size.Y);
            context.DrawSprite(letters, Rect.Centred(RectTransform.Rect.Centre, size), Colour.White.WithAlpha(Alpha));
        }
        else
        {
            base.Draw(context);
        }
    }
}
