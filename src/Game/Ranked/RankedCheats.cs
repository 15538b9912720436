/*
 * Draws the ladder's current state and buttons that change it through server procedures. CheatGUI
 * reads the state held by RankedService, and each button goes through the local Run to
 * CallAndRefresh, which makes the call and then rereads the ladder. Failures of these unawaited
 * calls go to the error service.
 */
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>The developer panel of the ranked ladder.</summary>
static class RankedCheats
{
    /// <summary>
    /// Both amounts are static so that what was typed survives from one drawing of the panel to the
    /// next.
    /// </summary>
    static int rankAmount;
    static int favourAmount;

    [CheatGUI("Ranked")]
    static void CheatGUI(RankedService service, IErrorService errorService)
    {
        if (service.CurrentState is { } state)
        {
            var left = DateTime.UnixEpoch.AddSeconds(state.NextResetTimeUnix) - Time.UtcNow;
            Gui.Label($"Reset Time: {left.Days}d {left.Hours}h {left.Minutes}m {left.Seconds}s");
        }

        Gui.Label($"Current Rank: {service.CurrentState?.Rank}");
        if (AmountRow("Add Rank", ref rankAmount))
            Run("force_rank_change", new { amount = rankAmount, favour_amount = 0 });

        if (AmountRow("Add Favour", ref favourAmount))
            Run("force_rank_change", new { amount = 0, favour_amount = favourAmount });

        if (Gui.Button("Force Reset"))
            Run("force_ranked_reset");

        if (Gui.Button("Delete Progress"))
            Run("delete_ranked_progress");

        void Run(string procedure, object? payload = null) =>
            CallAndRefresh(service, procedure, payload).Forget(failure => errorService.ReportException(failure));
    }

    static bool AmountRow(string label, ref int amount)
    {
        using var row = Gui.Row();
        Gui.Label(label);
        amount = CheatControls.NumberField(amount);
        // The button is evaluated first so that it is drawn even while the amount is 0; a press
        // then does nothing. Negative amounts pass.
        return Gui.Button("Add") && amount != 0;
    }

    static async Task CallAndRefresh(RankedService service, string procedure, object? payload)
    {
        // The reread must wait for the call, or it could fetch the state from before the change.
        await service.CallAndDispatch(procedure, payload);
        await service.UpdateRankedState();
    }
}
