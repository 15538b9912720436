/*
 * Turns each scroll position reported by the scroll view into a pivot for the background and a
 * colour from the gradient. An axis that is not in use keeps its present pivot.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Slides and tints the ranked screen's background as its track is scrolled.</summary>
public sealed class RankedScreenBackgroundController : Component
{
    public ScrollView? scrollRect;
    public RectTransform? background;
    public bool useX;
    public bool useY;
    public bool flipX;
    public bool flipY;
    public Image? backgroundImage;
    public Gradient? gradient;

    protected override void OnStart() => scrollRect?.ValueChanged.Subscribe(Follow).AddTo(this);

    /// <summary>
    /// Mirrors about the middle of the range 0 to 1, so 0.2 becomes 0.8.
    /// </summary>
    static float Flipped(float value, bool flip) => flip ? 1 - value : value;

    void Follow(Vector2 position)
    {
        background?.Pivot = new(
            useX ? Flipped(position.X, flipX) : background.Pivot.X,
            useY ? Flipped(position.Y, flipY) : background.Pivot.Y
        );
        // The tint reads the unflipped position, and follows Y whenever useX is off.
        if (gradient is not null)
            backgroundImage?.Colour = gradient.Evaluate(useX ? position.X : position.Y);
    }
}
