/*
 * Shows one navigation tab by joining its model, which says what is selected and what a press
 * does, with the TabData entry of the same tab type, which holds its text, sprite and sound.
 * Setting Model redraws the tab, and the selected property turns that into the onSelected and
 * onDeselected callbacks. A press plays the entry's sound and then calls the model's handler; the
 * tab does not select itself.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One tab of the navigation bar.</summary>
public sealed class NavigationTabModel(NavigationTab tabType, NavigationTab? currentTab = null)
{
    public NavigationTab TabType { get; set; } = tabType;
    public CallToActionModel? CallToActionModel { get; set; }
    /// <summary>
    /// Worked out once, at construction; without a current tab it is false.
    /// </summary>
    public bool Selected { get; set; } = tabType == currentTab;
    public Action<SceneObject>? OnTabPressed { get; set; }
}

/// <summary>Shows one tab of the navigation bar, and takes the bar's highlight while it is selected.</summary>
public sealed class NavigationTabViewModel : BaseHighlightObjectSelectable, IViewModel<NavigationTabModel?>
{
    const float SelectedScale = 1.5f;
    const float ScaleSeconds = 0.2f;

    public TabData[] tabData = [];
    public Button? tabButton;
    public LocaliseText? buttonText;
    public CallToActionViewModel? callToAction;
    public Image? image;
    public FtueButton? ftueButton;
    public BaseUITagHolder? uiTagHolder;
    public Transform? highlightTarget;
    public TweenPlayer? showHideTimeline;
    public Action? onSelected;
    public Action? onDeselected;

    /// <summary>
    /// Publishes only changes, so redrawing with the same selection does not repeat the callbacks.
    /// Subscribing in OnStart reports the present value at once, so one of them runs then.
    /// </summary>
    readonly ReactiveProperty<bool> selected = new();

    public static IReadOnlyDictionary<string, NavigationTabModel> StaticTestData =>
        new Dictionary<string, NavigationTabModel> { ["Example"] = new(NavigationTab.Collection) };

    public override Transform? HighlightTarget => highlightTarget;

    /// <summary>
    /// Null is stored but leaves the last look in place, and Press then does nothing.
    /// </summary>
    public NavigationTabModel? Model
    {
        get;
        set
        {
            field = value;
            if (value is not null)
                Show(value, DataOf(value));
        }
    }

    /// <summary>
    /// Only runs the timeline, forwards or backwards; the model and the selected property stay
    /// untouched.
    /// </summary>
    public void ToggleSelected(bool isSelected)
    {
        if (isSelected)
            showHideTimeline?.Play();
        else
            showHideTimeline?.PlayBackwards();
    }

    protected override void OnStart()
    {
        tabButton?.Clicked.Subscribe(_ => Press()).AddTo(this);
        selected.Subscribe(isSelected => (isSelected ? onSelected : onDeselected)?.Invoke()).AddTo(this);
    }

    /// <summary>
    /// TabData is a struct, so a type without an entry gives a default value rather than null: no
    /// text, no sprite and no tutorial id. Show then hides the image and disables the tutorial
    /// button.
    /// </summary>
    TabData DataOf(NavigationTabModel model) => Array.Find(tabData, data => data.TabType == model.TabType);

    void Show(NavigationTabModel model, TabData data)
    {
        // The selected tab cannot be pressed again.
        tabButton?.Interactable = !model.Selected;
        buttonText?.Set(data.LocString);
        image?.Sprite = data.Sprite;
        image?.SetActive(data.Sprite is not null);
        callToAction?.Model = model.CallToActionModel;
        selected.Value = model.Selected;
        ftueButton?.Enabled = !string.IsNullOrEmpty(data.FtueButtonId);
        ftueButton?.Id = data.FtueButtonId ?? "";
        uiTagHolder?.SetUITag(data.UITag);
        // The image grows to 1.5 times its size, or returns to 1, only on tabs that have a
        // timeline assigned.
        if (showHideTimeline is not null)
            image?.TweenTo(Animate.Scale, model.Selected ? SelectedScale : 1, ScaleSeconds);
        if (model.Selected)
            SetAsSelectedForHighlightObject();
    }

    void Press()
    {
        if (Model is not { } model)
            return;

        DataOf(model).OnPressedAudio?.Post(this);
        model.OnTabPressed?.Invoke(SceneObject);
    }

    /// <summary>How one kind of tab looks and sounds, and how the tutorial refers to it.</summary>
    public readonly record struct TabData(
        NavigationTab TabType,
        LocalisedString? LocString,
        Sprite? Sprite,
        SoundEvent? OnPressedAudio = null,
        string? FtueButtonId = null,
        UITag? UITag = null
    );
}
