/*
 * Moves its rect to the environment's centre, as measured on the parent rect, one axis per layout
 * call. Without an injected centre or a parent rect, or on an axis that is not chosen, the
 * position stays.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Places its rect over the middle of the match environment.</summary>
public sealed class PositionAtEnvironmentCentre : RectController
{
    public bool centreX;
    public bool centreY;

    [Inject(Optional = true)]
    EnvironmentCentre? environmentCentre = null;

    public override void ApplyLayout(Axis axis)
    {
        if (environmentCentre is null || ParentRect is not { } parent || !(axis == Axis.Horizontal ? centreX : centreY))
            return;

        var centre = environmentCentre.GetPositionOnRectTransform(parent);
        RectTransform.AnchoredPosition = RectTransform.AnchoredPosition.WithElement((int)axis, centre[(int)axis]);
    }
}
