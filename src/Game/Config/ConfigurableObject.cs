using Games.Quillmoor.Config;

namespace QuillmoorGames.Velk.Game.Config;

/// <summary>Shows, hides, tints or disables a piece of the interface by a flag of the configuration.</summary>
public sealed class ConfigurableObject : Component
{
    /// <summary>The JSON Pointer of the flag; without one the component does nothing.</summary>
    public string? configPath;
    public bool inverse;

    /// <summary>Used, and not inverted, while the flag is absent.</summary>
    public bool defaultValue;

    /// <summary>The object's own button stays unusable even when the flag is on.</summary>
    public bool notImplemented;

    public SceneObject?[] showOnDisabledObjects = [];
    public SceneObject?[] showOnEnabledObjects = [];
    public Graphic?[] colorOverrideObjects = [];
    public Graphic?[] alphaOverrideObjects = [];
    public CanvasGroup?[] additionalCanvasGroups = [];
    public Button?[] additionalButtons = [];

    public Colour disabledColor = Colour.Grey;
    public Colour enabledColor = Colour.White;
    public float disabledAlpha = 0.5f;
    public float enabledAlpha = 1;

    readonly ReactiveProperty<bool?> interactableSubject = new();
    readonly SerialDisposable following = new();

    [Inject]
    IConfigService configService = null!;

    /// <summary>While it has a value, its negation takes the place of the flag.</summary>
    public bool? Interactable
    {
        set => interactableSubject.Value = value;
    }

    protected override void OnEnabled()
    {
        if (string.IsNullOrEmpty(configPath))
            return;

        following.Disposable = configService
            .GetConfig<bool?>(configPath)
            .CombineLatest(interactableSubject, (flag, forced) => !forced ?? flag)
            .Subscribe(flag => Apply((flag ^ inverse) ?? defaultValue));
    }

    protected override void OnDisabled() => following.Disposable = null;

    void Apply(bool isOn)
    {
        var alpha = isOn ? enabledAlpha : disabledAlpha;
        foreach (var shown in showOnDisabledObjects)
            shown?.SetActive(!isOn);
        foreach (var shown in showOnEnabledObjects)
            shown?.SetActive(isOn);
        foreach (var graphic in colorOverrideObjects)
            graphic?.Colour = isOn ? enabledColor : disabledColor;
        foreach (var graphic in alphaOverrideObjects)
            graphic?.Alpha = alpha;
        foreach (var button in additionalButtons)
            button?.Interactable = isOn;
        foreach (var group in additionalCanvasGroups.Append(this.GetComponent<CanvasGroup>()))
        {
            group?.Interactable = isOn;
            group?.Alpha = alpha;
        }
        this.GetComponent<Button>()?.Interactable = isOn && !notImplemented;
    }
}
