/*
 * Presents one failure: OnStart ties the buttons to the handlers of the model, and OnModelChanged
 * fills in the texts and chooses which buttons show. The flags, and whether there is a copy
 * handler, are read when the model is assigned, so a caller sets them before that. The localised
 * description is held as a disposable that the next model replaces.
 */
namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A failure as the error screen presents it.</summary>
public sealed class ErrorScreenModel
{
    public LocalisedString? Title { get; init; }
    public LocalisedString? Description { get; init; }

    /// <summary>Shown as plain text when there is no <see cref="Description"/>.</summary>
    public string? BackupDescription { get; init; }
    public string? Code { get; init; }
    public bool IsVersionError { get; init; }
    public bool IsMaintenanceError { get; init; }
    public bool ShowErrorCodes { get; init; }
    public Action? OnUpdateAppClicked { get; set; }
    public Action? OnDismissClicked { get; set; }
    public Action? OnCopyClicked { get; set; }
}

/// <summary>The error screen. An outdated game can only be updated, and maintenance cannot be dismissed.</summary>
public sealed class ErrorScreenViewModel : ViewModel<ErrorScreenModel>
{
    public LocaliseText? titleLocText;
    public Label? descriptionLocText;
    public SceneObject? errorCodeContainer;
    public Label? errorCodeText;
    public Button? updateAppButton;
    public Button? confirmButton;
    public Button? copyButton;

    readonly SerialDisposable description = new();

    public ErrorScreenViewModel() => description.AddTo(this);

    protected override void OnStart()
    {
        Forward(updateAppButton, model => model.OnUpdateAppClicked);
        Forward(confirmButton, model => model.OnDismissClicked);
        Forward(copyButton, model => model.OnCopyClicked);
    }

    protected override void OnModelChanged(ErrorScreenModel model)
    {
        errorCodeContainer?.SetActive(model.ShowErrorCodes);
        errorCodeText?.Text = model.Code ?? "";
        titleLocText?.Set(model.Title);
        // The backup text is passed on only when Description is null, so a localised description
        // wins when both are set. Assigning Disposable also ends the previous model's
        // localisation, which could otherwise still write to the label.
        description.Disposable = descriptionLocText?.MaybeLocalise(
            model.Description is null ? model.BackupDescription : null,
            model.Description
        );

        copyButton?.SetActive(model.OnCopyClicked is not null);
        // With both flags set, the update button shows without the dismiss button; with neither,
        // it is the other way round.
        confirmButton?.SetActive(!model.IsVersionError && !model.IsMaintenanceError);
        updateAppButton?.SetActive(model.IsVersionError);
    }
}
