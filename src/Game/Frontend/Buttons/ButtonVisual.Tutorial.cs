using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Frontend;

public sealed partial class ButtonVisual
{
    /// <summary>The id by which the tutorial names this button; empty for none.</summary>
    public string ftueButtonId = "";

    [Inject]
    Container? diContainer = null;

    public FtueButton? FtueButton { get; set; }

    public void SetFtueButtonId(string? id)
    {
        ftueButtonId = id ?? "";
        EnsureFtueButton();
        FtueButton.OrNull()?.Id = ftueButtonId;
    }

    void EnsureFtueButton()
    {
        if (ftueButtonId.Length == 0)
            return;

        // Outside a scene there is nothing to inject a new one from; it is added when this component starts.
        FtueButton =
            FtueButton.OrNull()
            ?? (diContainer is null ? this.GetComponent<FtueButton>() : this.GetOrAdd<FtueButton>());
        FtueButton?.canvasGroup = canvasGroup;
        FtueButton?.Id = ftueButtonId;
    }
}
