namespace Games.Quillmoor.Engine.UI;

/// <summary>Lays its children over one another, and is as large as the largest.</summary>
public class StackLayoutGroup : LayoutGroup
{
    public StackLayoutGroup() => ChildAlignment = Anchor.Centre;

    public override void ApplyLayout(Axis axis) => PlaceEachAcross(axis, stretch: true);

    protected override LayoutSize MeasureContent(Axis axis) => MeasureLargest(axis);
}
