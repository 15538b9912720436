namespace Games.Quillmoor.Engine.UI;

/// <summary>A control that shows one of its options and opens a list to choose another.</summary>
public class Dropdown() : ValueControl<int>(0), IPointerClickHandler, ISubmitHandler
{
    public Label? caption;

    /// <summary>Inactive until the dropdown opens.</summary>
    public ISceneNode? list;

    /// <summary>Covers the screen behind the open list; a click on it closes the list.</summary>
    public Button? blocker;
    public Transform? itemParent;

    /// <summary>A toggle with a label somewhere beneath it.</summary>
    public ITemplate<Toggle>? itemTemplate;

    readonly List<Toggle> items = [];

    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            field = [.. value];
            Close();
            SetWithoutNotify(Value);
            ShowValue();
        }
    } = [];

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get => Current;
        set => Set(value);
    }

    public bool IsOpen => list?.SceneObject.ActiveSelf == true;

    public void Open()
    {
        if (IsOpen || itemTemplate is null || itemParent is null)
            return;

        for (var i = 0; i < Options.Count; i++)
            items.Add(CreateItem(itemTemplate.Instantiate(itemParent), i));
        list?.SetActive(true);
    }

    public void Close()
    {
        list?.SetActive(false);
        items.ForEach(item => item.SceneObject.Destroy());
        items.Clear();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (CanUse(pointer))
            Open();
    }

    public void OnSubmit()
    {
        if (IsUsable)
            Open();
    }

    protected override int Constrain(int value) => Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));

    protected override void ShowValue() => caption?.Text = Options.ElementAtOrDefault(Value);

    protected override void OnCreated() => blocker?.Clicked.Subscribe(_ => Close()).AddTo(this);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    Toggle CreateItem(Toggle item, int index)
    {
        item.GetComponentInChildren<Label>(includeInactive: true)?.Text = Options[index];
        item.SetWithoutNotify(index == Value);
        item.Changed.Subscribe(_ => Choose(index)).AddTo(item);
        return item;
    }

    void Choose(int index)
    {
        Close();
        Value = index;
    }
}
