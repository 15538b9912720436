/*
 * Fills a text field from its model and reports the edited text back when editing ends. The length
 * label follows the field itself, so it is refreshed on each change of text as well as on each new
 * model. The verdict in Valid has three states, which choose the border colour and the two
 * containers.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A line of text that the player can edit.</summary>
public sealed class InputFieldModel(string? inputFieldValue = null)
{
    public InputContentType? ContentType { get; set; }
    public string? InputFieldValue { get; set; } = inputFieldValue;
    public bool Interactable { get; set; } = true;

    /// <summary>Null while the text has not been judged.</summary>
    public bool? Valid { get; set; }

    /// <summary>Called when editing ends, not on each key.</summary>
    public Action<string>? OnInputChanged { get; set; }
}

/// <summary>Shows a text field with its length and whether its text is valid.</summary>
public sealed class InputFieldViewModel : ViewModel<InputFieldModel>
{
    public InputField? inputField;
    public int maxCharacterLength;
    public Image? borderImage;
    public SceneObject? validContainer;
    public SceneObject? invalidContainer;
    public Label? characterCountText;
    public Colour validColour;
    public Colour invalidColour;
    public Colour neutralColour;

    public static IReadOnlyDictionary<string, InputFieldModel> StaticTestData =>
        new Dictionary<string, InputFieldModel>
        {
            ["Example"] = new("Example") { ContentType = InputContentType.Standard },
            ["Valid"] = new("Example") { ContentType = InputContentType.Standard, Valid = true },
            ["Invalid"] = new("Example") { ContentType = InputContentType.Standard, Valid = false },
        };

    public InputField? InputField => inputField;

    protected override void OnCreated()
    {
        inputField?.Changed.Subscribe(_ => ShowCount()).AddTo(this);
        // Looks the model up when editing ends, so the text goes to the model shown at that
        // moment.
        inputField?.EditEnded.Subscribe(text => Model?.OnInputChanged?.Invoke(text)).AddTo(this);
    }

    protected override void OnModelChanged(InputFieldModel model)
    {
        if (inputField is not null)
        {
            inputField.Interactable = model.Interactable;
            // A model without a content type leaves the field's present one in place.
            inputField.ContentType = model.ContentType ?? inputField.ContentType;
            inputField.CharacterLimit = maxCharacterLength;
            // Raises no Changed event, which is why ShowCount is called by hand below.
            inputField.SetWithoutNotify(model.InputFieldValue ?? "");
        }

        ShowCount();
        borderImage?.Colour = model.Valid switch
        {
            true => validColour,
            false => invalidColour,
            null => neutralColour,
        };
        // A null verdict equals neither true nor false, so both containers are hidden until the
        // text is judged.
        validContainer?.SetActive(model.Valid == true);
        invalidContainer?.SetActive(model.Valid == false);
    }

    void ShowCount()
    {
        var length = inputField?.Text.Length ?? 0;
        // A maximum below 1 leaves out the limit: "Example" reads 7 with a maximum of 0, and 7/20
        // with one of 20.
        characterCountText?.Text = maxCharacterLength < 1 ? $"{length}" : $"{length}/{maxCharacterLength}";
    }
}
