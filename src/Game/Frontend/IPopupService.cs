using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Asks the player a question over whatever screen is showing.</summary>
public interface IPopupService
{
    /// <summary>True when the player confirms; false when they cancel or another question takes over.</summary>
    /// <param name="needless">Takes the question back, which then ends as a cancelled task.</param>
    Task<bool> ShowConfirmDialog(ConfirmDialogSettings confirmDialogSettings, CancellationToken needless = default);
}
