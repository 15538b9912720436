namespace QuillmoorGames.Velk.Scenes;

/// <summary>A picture of the whole screen. In a window that has changed its shape since, it is as high, in the middle of the dark.</summary>
sealed class ScreenPhoto : RawImage
{
    protected override void Draw(DrawContext context)
    {
        if (Texture is null)
            return;

        var window = RectTransform.Rect;
        var shown = Rect.Centred(window.Centre, Texture.Size * (window.Height / Texture.Size.Y));
        if (shown.Width < window.Width - 1)
            context.DrawTexture(null, window, Uv, Palette.Ground.WithAlpha(Alpha), Material);
        context.DrawTexture(Texture, shown, Uv, Colour, Material);
    }
}
