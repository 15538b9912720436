/*
 * Shows one cost as a button that can be selected, and passes presses to the model's OnPressed.
 * Each model sets the label and marks at once, then eases the icon and dot towards their enlarged
 * or resting scale. A press doesn't change the selection here; that comes with the next model.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A cost to filter by. With <c>Plus</c>, it stands for every higher cost as well.</summary>
public sealed record ManaFilterItemModel(
    int ManaAmount,
    bool Plus = false,
    bool Selected = false,
    Action? OnPressed = null
);

/// <summary>A cost filter's button, which swells while it is selected.</summary>
public sealed class ManaFilterItemViewModel : ViewModel<ManaFilterItemModel>
{
    public Label? amountText;
    public SceneObject? selectedIcon;
    public SceneObject? selectedDot;
    public SceneObject? selectedHighlight;
    public Button? button;
    public float scaleMultiplier = 1.1f;
    public EasingUtils.CurveParams scaleUpCurve = new(0.3f);
    public EasingUtils.CurveParams scaleDownCurve = new(0.3f);

    readonly LatestRun scaling = new();

    (Transform Part, Vector3 Scale)[]? atRest;

    public static IReadOnlyDictionary<string, ManaFilterItemModel> StaticTestData =>
        new Dictionary<string, ManaFilterItemModel>
        {
            ["Example"] = new(1, Selected: true),
            ["Unselected"] = new(1),
            ["Plus"] = new(1, Plus: true, Selected: true),
        };

    protected override void OnStart() => Forward(button, model => model.OnPressed);

    protected override void OnDisabled() => scaling.Cancel();

    protected override void OnModelChanged(ManaFilterItemModel model)
    {
        amountText?.Text = model.Plus ? $"{model.ManaAmount}+" : $"{model.ManaAmount}";
        selectedHighlight?.SetActive(model.Selected);
        selectedDot?.SetActive(model.Selected);
        // The scale is eased only while the item is active, in keeping with OnDisabled, which
        // cancels the easing.
        if (IsActiveAndEnabled)
            Scale(model.Selected ? scaleMultiplier : 1, model.Selected ? scaleUpCurve : scaleDownCurve);
    }

    void Scale(float factor, EasingUtils.CurveParams curve)
    {
        // Recorded once, before the first ease touches the parts, and used as the base for every
        // factor. Reading the current scale instead would compound: 1.1 on top of 1.1 gives 1.21,
        // and a factor of 1 would no longer shrink anything.
        atRest ??=
        [
            .. new[] { selectedIcon, selectedDot }
                .OfType<SceneObject>()
                .Select(part => (part.Transform, part.Transform.LocalScale)),
        ];
        var token = scaling.Begin();
        foreach (var (part, scale) in atRest)
        {
            // An interrupted ease is followed from the scale it had reached, without a jump.
            var start = part.LocalScale;
            EasingUtils
                .Ease(curve, progress => part.LocalScale = Maths.Lerp(start, scale * factor, progress), token)
                .Forget();
        }
    }
}
