namespace QuillmoorGames.Velk.Game.Utils;

public static partial class TransformUtils
{
    /// <summary>Fires when the selection leaves the controls that are now under this transform, or the extra ones, for somewhere outside it.</summary>
    public static IObservable<Unit> OnClickedOutside(this Transform transform, params Selectable[] extras) =>
        transform
            .GetComponentsInChildren<Selectable>()
            .Concat(extras)
            .Select(control => control.Deselected)
            .Merge()
            .DelayFrames(1)
            .Where(_ => EventSystem.Current.Selected?.Transform.IsChildOf(transform) != true);
}
