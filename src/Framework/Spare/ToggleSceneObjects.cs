/*
 * Sets an arrow to match the toggle when the component starts, then on each accepted change eases
 * it between 0 and 180 degrees about the z axis.
 */
namespace Games.Quillmoor.UIFramework;

/// <summary>Turns an arrow half a turn to show the state of the toggle on its object. Changes during a turn are ignored.</summary>
public sealed class ToggleSceneObjects : Component
{
    public SceneObject? arrowObject;
    public float rotationDuration = 0.5f;
    public Curves.Type releaseCurveType;
    public Curves.Direction releaseDirection;

    Tween? turn;

    protected override void OnStart()
    {
        if (arrowObject?.Transform is not { } arrow || this.GetComponent<Toggle>() is not { } toggle)
            return;

        // An arrow whose toggle starts off keeps the rotation it has in the scene; only the on
        // state is written here, without a turn.
        if (toggle.IsOn)
            arrow.Rotation = RotationFor(on: true);
        toggle
            .Changed.Where(_ => turn is not { IsPlaying: true })
            .Subscribe(on => Turn(arrow, RotationFor(on)))
            .AddTo(this);
    }

    static Quaternion RotationFor(bool on) => Quaternion.Euler(0, 0, on ? 180 : 0);

    void Turn(Transform arrow, Quaternion target)
    {
        // Read once, since the callback overwrites the rotation it blends from.
        var start = arrow.Rotation;
        turn = Tween
            .Progress(
                rotationDuration,
                t => arrow.Rotation = Maths.Lerp(start, target, Curves.Ease(t, releaseCurveType, releaseDirection))
            )
            .WithTarget(this);
    }
}
