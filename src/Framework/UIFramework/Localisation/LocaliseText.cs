using Games.Quillmoor.UIFramework.Comparers;

namespace Games.Quillmoor.UIFramework.Localisation;

/// <summary>Keeps the label on its object showing a string-table entry, in whichever language is selected.</summary>
public sealed class LocaliseText : Component
{
    static readonly DictionaryContentsComparer<string, object?> LocVariablesComparer = new();

    readonly SerialDisposable binding = new();
    LocalisedString? bound;
    LocalisedString? shown;

    public LocaliseText() { }

    public LocaliseText(LocalisedString? text, params object?[] arguments) => Set(text, arguments);

    /// <summary>What the label shows. Null leaves it as it is; a value without a reference empties it.</summary>
    public ReactiveProperty<LocTextData?> LocText { get; } = new(null);

    public Label? TextComponent => field ??= this.GetComponent<Label>();

    /// <summary>Shows an entry with positional arguments, or with one dictionary of named ones.</summary>
    public void Set(LocalisedString? text, params object?[]? arguments) =>
        LocText.Value = new LocTextData(text, arguments);

    // Bound on creation, not at start, so that the first layout already measures the text.
    protected override void OnCreated()
    {
        binding.AddTo(this);
        LocText.Subscribe(Show).AddTo(this);
    }

    void Show(LocTextData? value)
    {
        if (value is not { } data || TextComponent is not { } label)
            return;

        if (shown is null || data.LocString != bound)
        {
            // The label renders a copy, so that labels which share a reference keep their own variables.
            bound = data.LocString;
            shown = data.MakeLocString();
            binding.Disposable = label.Localise(shown);
        }
        else if (!LocVariablesComparer.Equals(shown.Variables, data.Variables))
        {
            data.UpdateLocString(shown);
            shown.Refresh();
        }
    }
}
