/*
 * Setting a model starts a flight along a cubic curve from FromPosition to ToPosition, and
 * OnComplete is called once the easing ends. Fly is not awaited, so the picture is set while the
 * flight is already under way. Without a rectTransform there is no flight and no OnComplete.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A reward's picture, and the world positions that it flies between.</summary>
public sealed class BasicRewardModel
{
    public Sprite? Sprite { get; set; }
    public Vector3 FromPosition { get; set; }
    public Vector3 ToPosition { get; set; }
    public Action? OnComplete { get; set; }
}

/// <summary>Flies a reward's picture along a randomly bent curve.</summary>
public sealed class BasicRewardViewModel : ViewModel<BasicRewardModel>
{
    public EasingUtils.CurveParams curveParams = new();
    public RectTransform? rectTransform;
    public Image? image;
    public float maxOffset = 5;

    protected override void OnModelChanged(BasicRewardModel model)
    {
        if (rectTransform is not null)
            Fly(rectTransform, model).Forget();
        image?.Sprite = model.Sprite;
    }

    async Task Fly(RectTransform rect, BasicRewardModel model)
    {
        // Both bends lie near the start, so the path strays early and then heads for its end. At t
        // = 0.5 the four points weigh 1/8, 3/8, 3/8 and 1/8.
        var (first, second) = (Near(model.FromPosition), Near(model.FromPosition));
        await EasingUtils.Ease(
            curveParams,
            t =>
            {
                var rest = 1 - t;
                rect.OrNull()?.Position =
                    rest * rest * rest * model.FromPosition
                    + 3 * rest * rest * t * first
                    + 3 * rest * t * t * second
                    + t * t * t * model.ToPosition;
            }
        );
        model.OnComplete?.Invoke();
    }

    Vector3 Near(Vector3 point) => point + new Vector3(RandomOffset(), 0, RandomOffset());

    float RandomOffset() => Maths.Lerp(-maxOffset, maxOffset, Random.Shared.NextSingle());
}
