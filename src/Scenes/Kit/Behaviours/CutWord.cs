namespace QuillmoorGames.Velk.Scenes;

/// <summary>Words in the letters of the game's name, as long as there are such letters for all of them. They shrink to fit.</summary>
sealed class CutWord(Metal metal) : Label
{
    /// <summary>The height of the picture, as a share of the font's size.</summary>
    const float Height = 0.8f;

    public override float PreferredWidth =>
        Letters is { } letters ? letters.Size.X * ScaleOf(letters) : base.PreferredWidth;

    Sprite? Letters => Wordmark.Of(Text, metal);

    protected override void Draw(DrawContext context)
    {
        if (Letters is { } letters)
        {
            var rect = RectTransform.Rect;
            var room = rect.Size / letters.Size;
            var scale = MathF.Min(ScaleOf(letters), MathF.Min(room.X, room.Y));
            context.DrawSprite(letters, Rect.Centred(rect.Centre, letters.Size * scale), Colour.White.WithAlpha(Alpha));
        }
        else
        {
            base.Draw(context);
        }
    }

    float ScaleOf(Sprite letters) => Height * FontSize / letters.Size.Y;
}
