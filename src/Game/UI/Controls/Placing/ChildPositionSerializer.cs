namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Places children at positions that are stored as data. A child beyond the list is scaled to nothing.</summary>
public sealed class ChildPositionSerializer : Component
{
    public ChildItemPosition[]? Positions { get; set; }

    public void SetChildPosition(Transform child, int index)
    {
        var place = Positions?.ElementAtOrDefault(index) ?? default;
        Apply(child, place);

        // The child's first layout would otherwise undo it.
        Streams.Timer(TimeSpan.Zero).Subscribe(_ => Apply(child, place));
    }

    static void Apply(Transform child, ChildItemPosition place) =>
        (child.LocalScale, child.LocalPosition, child.LocalEulerAngles) = (
            new(place.Scale, place.Scale, 1),
            place.Position.WithZ(0),
            new(0, 0, place.Rotation)
        );
}
