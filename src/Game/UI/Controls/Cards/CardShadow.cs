namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A flat shadow on the ground under a card, which fades as the card rises.</summary>
public sealed class CardShadow : Component
{
    const float MaxAlpha = 0.5f;

    public Transform? locationParent;
    public Transform? rotationParent;
    public MeshRenderer? shadowRenderer;

    /// <summary>The height at which the shadow has faded out.</summary>
    public float maxDistance = 6;

    float? shownAlpha;

    public void ShowShadow(bool show) => shadowRenderer?.SetActive(show);

    protected override void OnEnabled() => ShowShadow(true);

    protected override void OnLateUpdate()
    {
        var card = locationParent?.Position ?? Transform.Position;
        if (locationParent is not null)
            Transform.Position = card with { Y = 0 };
        if (rotationParent is not null)
            Transform.Rotation = rotationParent.Rotation;

        var alpha = Math.Clamp(1 - Vector3.Distance(Transform.Position, card) / maxDistance, 0, MaxAlpha);
        if (alpha != shownAlpha)
            shadowRenderer?.Material.Colour = Colour.Black.WithAlpha(alpha);
        shownAlpha = alpha;
    }
}
