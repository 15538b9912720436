namespace QuillmoorGames.Velk.Scenes;

/// <summary>A row or a column, and the other one later.</summary>
sealed class TurningGroup : LinearLayoutGroup
{
    Axis axis;

    public override Axis MainAxis => axis;

    public void Turn(Axis newAxis) => SetAndMarkDirty(ref axis, newAxis);
}
