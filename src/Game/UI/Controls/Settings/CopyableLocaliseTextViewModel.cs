namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A line of text, and how to copy the value in it.</summary>
public sealed record CopyableLocaliseTextModel(LocTextData? LocTextData, Action? OnCopyPressed);

/// <summary>A line of text that is copied by a click.</summary>
public sealed class CopyableLocaliseTextViewModel : ViewModel<CopyableLocaliseTextModel>
{
    public LocaliseText? locText;
    public Button? button;

    protected override void OnStart() => Forward(button, model => model.OnCopyPressed);

    protected override void OnModelChanged(CopyableLocaliseTextModel model) =>
        locText?.LocText.Value = model.LocTextData;
}
