namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Measures how long a button is held. The amount drains after release as fast as it filled.</summary>
public sealed class ButtonHoldInput : Component
{
    public Button button = null!;

    readonly ReactiveProperty<float> holdTime = new();
    bool isHeld;

    public float HoldDuration { get; set; } = 1;
    public IObservable<float> HoldAmount =>
        holdTime.Select(time => HoldDuration <= 0 ? 0 : Maths.Clamp01(time / HoldDuration));

    protected override void OnStart() =>
        button
            .Pressed.Select(_ => true)
            .Merge(button.Released.Select(_ => false))
            .Subscribe(held => isHeld = held)
            .AddTo(this);

    protected override void OnUpdate() =>
        holdTime.Value = MathF.Max(0, holdTime.Value + (isHeld ? Time.Delta : -Time.Delta));

    protected override void OnDisabled() => (isHeld, holdTime.Value) = (false, 0);
}
