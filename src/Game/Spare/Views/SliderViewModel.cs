namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A slider's range, and its value if that is to change.</summary>
public sealed class SliderModel
{
    public float MinValue { get; set; }
    public float MaxValue { get; set; }
    public float? Value { get; set; }
    public bool WholeNumbers { get; set; }
    public bool Interactable { get; set; } = true;
    public Action<float>? OnChanged { get; set; }
}

/// <summary>Shows a slider and reports the player's changes.</summary>
public sealed class SliderViewModel : ViewModel<SliderModel>
{
    public Slider? slider;

    public static IReadOnlyDictionary<string, SliderModel> StaticTestData =>
        new Dictionary<string, SliderModel>
        {
            ["Example"] = new() { MaxValue = 1, Value = 0.5f },
            ["WholeNumbers"] = new()
            {
                MaxValue = 2,
                Value = 1,
                WholeNumbers = true,
            },
        };

    protected override void OnCreated() =>
        slider?.Changed.Subscribe(value => Model?.OnChanged?.Invoke(value)).AddTo(this);

    protected override void OnModelChanged(SliderModel model)
    {
        if (slider is null)
            return;

        // The range goes first, or the old one would clamp the new value.
        (slider.Interactable, slider.WholeNumbers, slider.MinValue, slider.MaxValue) = (
            model.Interactable,
            model.WholeNumbers,
            model.MinValue,
            model.MaxValue
        );
        if (model.Value is { } value)
            slider.SetWithoutNotify(value);
    }
}
