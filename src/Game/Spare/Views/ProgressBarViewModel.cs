namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Progress from 0 to 1.</summary>
public sealed class ProgressBarModel
{
    public float Value { get; set; }
}

/// <summary>Shows progress as the length of a scrollbar's handle.</summary>
public sealed class ProgressBarViewModel : ViewModel<ProgressBarModel>
{
    public Scrollbar? progressBar;

    protected override void OnModelChanged(ProgressBarModel model) => progressBar?.Size = model.Value;
}
