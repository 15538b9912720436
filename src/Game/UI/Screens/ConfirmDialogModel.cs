namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The texts and options of one kind of confirm dialog.</summary>
public sealed class ConfirmDialogSettings
{
    public bool Danger { get; init; }
    public LocalisedString? TitleLocString { get; init; }
    public LocalisedString? DescriptionLocString { get; init; }
    public LocalisedString? ConfirmLocString { get; init; }
    public LocalisedString? CancelLocString { get; init; }
    public bool ShowCancel { get; init; } = true;
    public bool ShowTitle { get; init; } = true;
}

/// <summary>A question for the player, with the arguments of its texts and what each answer does.</summary>
public sealed class ConfirmDialogModel : IDisposable
{
    public ConfirmDialogSettings? ConfirmDialogSettings { get; set; }
    public object?[]? TitleArgs { get; set; }
    public object?[]? DescArgs { get; set; }
    public object?[]? ConfirmArgs { get; set; }
    public object?[]? CancelArgs { get; set; }
    public bool CanConfirm { get; set; } = true;
    public Action? OnConfirm { get; set; }
    public Action? OnCancel { get; set; }

    public void Dispose() => OnConfirm = OnCancel = null;
}
