using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.Engine.UI;

/// <summary>What an input field accepts, and how it shows it.</summary>
public enum InputContentType
{
    Standard,
    IntegerNumber,
    DecimalNumber,
    Alphanumeric,
    EmailAddress,
    Password,
}

/// <summary>A control for typed text. It is being edited while it is the selection.</summary>
public partial class InputField() : ValueControl<string>(""), IDragHandler, IPotentialDragHandler, IPointerClickHandler
{
    const char PasswordMark = '•';
    const float CaretWidth = 0.07f;

    /// <summary>Stretched over a masked parent, within which it slides to keep the caret in view.</summary>
    public Label? textLabel;

    /// <summary>Active while the text is empty.</summary>
    public ISceneNode? placeholder;

    /// <summary>A child of the label: the caret, or the band over the selected text.</summary>
    public Graphic? caretMark;

    readonly Subject<string> editEnded = new();
    readonly Subject<string> submitted = new();
    int caret;
    int anchor;
    double caretMovedAt;
    bool hasTakenFocus;

    [AllowNull]
    public string Text
    {
        get => Current;
        set
        {
            var wasAllSelected = IsFocused && IsAllSelected;
            Set(value ?? "");
            if (wasAllSelected)
                SelectAll();
        }
    }

    /// <summary>The most characters that can be typed; 0 for no limit.</summary>
    public int CharacterLimit { get; set; }
    public bool MultiLine { get; set; }

    public InputContentType ContentType
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Takes the keyboard as soon as it can be used, with its text selected, so that typing replaces it.</summary>
    public bool FocusOnShow { get; set; }

    public bool IsFocused { get; private set; }

    /// <summary>Whether the last edit was ended by Escape.</summary>
    public bool WasCancelled { get; private set; }

    /// <summary>The text, each time that the player leaves the field.</summary>
    public IObservable<string> EditEnded => editEnded;

    /// <summary>The text, when the player leaves the field by the enter key.</summary>
    public IObservable<string> Submitted => submitted;

    public override void OnSelect()
    {
        if (!IsUsable)
            return;

        IsFocused = Application.Current.Platform.TextEntry = true;
        WasCancelled = false;
        MoveCaret(Text.Length, extendSelection: false);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        if (!IsFocused)
            return;

        IsFocused = Application.Current.Platform.TextEntry = false;
        editEnded.OnNext(Text);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        PointAt(pointer, extendSelection: false);
    }

    public void OnPotentialDrag(PointerEvent pointer) => pointer.UseDragThreshold = false;

    public void OnDrag(PointerEvent pointer) => PointAt(pointer, extendSelection: true);

    /// <summary>Keeps the click from reaching a button around the field.</summary>
    public void OnPointerClick(PointerEvent pointer) { }

    protected override string Constrain(string? value) => value ?? "";

    protected override void ShowValue()
    {
        (caret, anchor) = (Math.Min(caret, Text.Length), Math.Min(anchor, Text.Length));
        placeholder?.SetActive(Text.Length == 0);
        if (textLabel is null)
            return;

        textLabel.RichText = false;
        textLabel.Text = ContentType == InputContentType.Password ? new string(PasswordMark, Text.Length) : Text;
    }

    protected override void OnLateUpdate()
    {
        if (IsFocused && !IsUsable)
            Leave();
        if (FocusOnShow && !hasTakenFocus && IsUsable)
            TakeFocus();

        caretMark?.Enabled = IsFocused;
        if (IsFocused && textLabel is not null)
            ShowCaret(textLabel);
        else
            textLabel?.RectTransform.AnchoredPosition = Vector2.Zero;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        hasTakenFocus = false;
        if (!IsFocused)
            return;

        IsFocused = Application.Current.Platform.TextEntry = false;
        Leave();
    }

    static void Leave() => EventSystem.Current.Selected = null;

    void TakeFocus()
    {
        hasTakenFocus = true;
        Select();
        SelectAll();
    }

    void SelectAll() => (anchor, caret) = (0, Text.Length);

    void PointAt(PointerEvent pointer, bool extendSelection)
    {
        if (
            IsFocused
            && CanUse(pointer)
            && textLabel is not null
            && textLabel.RectTransform.ScreenToLocal(pointer.Position, pointer.PressCamera, out var point)
        )
            MoveCaret(textLabel.TextLayout.IndexAt(point), extendSelection);
    }

    void MoveCaret(int index, bool extendSelection)
    {
        caret = Math.Clamp(index, 0, Text.Length);
        anchor = extendSelection ? anchor : caret;
        caretMovedAt = Time.RealNow;
    }

    void ShowCaret(Label label)
    {
        var (at, end) = (CaretAt(caret), CaretAt(Text.Length));
        var view = label.RectTransform.Rect;
        var slide = Vector2.Min(
            Vector2.Max(label.RectTransform.AnchoredPosition, view.Min - at.Min),
            view.Max - at.Max
        );

        // A text that has become shorter comes back into view.
        label.RectTransform.AnchoredPosition = MultiLine
            ? new Vector2(0, MathF.Max(0, MathF.Min(slide.Y, view.Min.Y - end.Min.Y)))
            : new Vector2(MathF.Min(0, MathF.Max(slide.X, view.Max.X - end.Max.X)), 0);
        if (caretMark is null)
            return;

        var band = at.Union(label.TextLayout.CaretAt(anchor));
        caretMark.RectTransform.SetSize(band.Size);
        caretMark.Transform.LocalPosition = band.Centre.WithZ(0);
        caretMark.Alpha =
            caret != anchor ? 0.35f
            : (Time.RealNow - caretMovedAt) % 1 < 0.6 ? 1
            : 0;

        Rect CaretAt(int index) => label.TextLayout.CaretAt(index) with { Width = label.FontSize * CaretWidth };
    }
}
