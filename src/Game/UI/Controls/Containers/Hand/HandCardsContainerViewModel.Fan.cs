using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Game.UI.Controls;

public sealed partial class HandCardsContainerViewModel
{
    const float Gap = 0.3f;
    const float CardWidth = 4;
    const float FullScale = 1.25f;

    public Transform handStart = null!;
    public Transform handEnd = null!;

    /// <summary>How far up the screen a card is pushed, by its place across the hand from 0 to 1.</summary>
    public Curve handCurvature = Curve.Constant(0);

    /// <summary>Every card points away from this.</summary>
    public Transform handRotationPivot = null!;
    public PlayerHandCardsPositioner? playerHandCardsPositioner;

    /// <summary>Keeps every card at one scale, so that those of a crowded hand overlap rather than shrink.</summary>
    public float? steadyScale;

    /// <summary>The pose of a card in the fan. A hand that does not fit between its ends shrinks; one that does is centred.</summary>
    public FanPose PoseAt(int index, int count)
    {
        playerHandCardsPositioner?.UpdatePlayerHandPosition();
        var (start, end) = (handStart.Position, handEnd.Position);
        var room = Vector3.Distance(start, end);
        var width = (Gap + CardWidth * FullScale) * count;
        var (scale, margin) = width > room ? (room / width * FullScale, 0) : (FullScale, (room - width) / 2);

        var x = start.X + margin + (CardWidth * scale + Gap) * (index + 0.5f);
        var point = new Vector3(x, start.Y, start.Z + handCurvature.Evaluate(Maths.InverseLerp(start.X, end.X, x)));
        return new(
            container.InverseTransformPoint(point),
            new(steadyScale ?? scale),
            Quaternion.LookRotation(Vector3.Down, point - handRotationPivot.Position)
        );
    }

    public void PositionCurrentHandCards()
    {
        var views = container.GetComponentsInChildren<HandCardViewModel>();
        foreach (var (place, view) in views.Index())
            PoseAt(view.IndexInHand = place, views.Count).ApplyTo(view.Transform);
    }

    public void PositionTransformAtHandCardIndex(Transform transformToMove, int index) =>
        PoseAt(index, spawnedCards.Count).ApplyTo(transformToMove);

    /// <summary>Puts a card of this hand back in its place, after an effect has had it.</summary>
    public void Reseat(HandCardViewModel view)
    {
        if (SpawnedCards.Contains(view))
            PositionTransformAtHandCardIndex(view.Transform, view.IndexInHand);
    }

    /// <summary>A card's local position and scale, and its world rotation.</summary>
    public readonly record struct FanPose(Vector3 Position, Vector3 Scale, Quaternion Rotation)
    {
        public static FanPose Of(Transform card) => new(card.LocalPosition, card.LocalScale, card.Rotation);

        public FanPose Towards(FanPose end, float t) =>
            new(
                Maths.Lerp(Position, end.Position, t),
                Maths.Lerp(Scale, end.Scale, t),
                Maths.Lerp(Rotation, end.Rotation, t)
            );

        public void ApplyTo(Transform card) =>
            (card.LocalPosition, card.LocalScale, card.Rotation) = (Position, Scale, Rotation);
    }
}
