/*
 * Draws the tutorial's cheat panel, with buttons to switch it on or off, complete stages and
 * steps, and play or finish matches. CheatGUI reads the current values each time it is called and
 * hands them to the Draw methods. Buttons start the asynchronous work without waiting for it, and
 * it goes through the same service methods that the game uses.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Ftue;

public sealed partial class FtueService
{
    [CheatGUI("FTUE")]
    static void CheatGUI(
        ILocalGameDataService localData,
        FtueService service,
        IMatchService matchService,
        IMatchDebugService matchDebugService
    )
    {
        if (Gui.Button(localData.FtueEnabled ? "Disable FTUE" : "Enable FTUE"))
            localData.FtueEnabled = !localData.FtueEnabled;

        // Everything below needs the config, but the switch above works without it.
        if (service.config.Value is not { } config)
        {
            Gui.Label("No FTUE Config!");
            return;
        }

        service.DrawProgress(config);
        // Reads the label once: only a value delivered during Subscribe is drawn, as the
        // subscription is disposed at once.
        matchService
            .MatchLabel.Take(1)
            .Subscribe(label => service.DrawCurrentMatch(label, matchDebugService))
            .Dispose();
        Gui.Label("Matches");
        foreach (var step in config.Steps.Where(step => !string.IsNullOrEmpty(step.Match)))
        {
            if (Gui.Button("Play Match: " + step.Id))
                service.PlayAndShowMatch(step.Id).Forget();
        }
    }

    void DrawProgress(FtueConfig steps)
    {
        // Progress that has not loaded counts as no steps completed.
        if (!steps.HasFtueStepsRemaining(progress.Value ?? new()))
        {
            using (Gui.Disabled())
                Gui.Button("All FTUE Steps Completed");
            return;
        }

        // Steps can remain while none is current, for instance when none suits the present screen;
        // then only the button for all of them is drawn.
        if (status.Value is { } current)
            DrawStep(current);
        if (Gui.Button("Complete All FTUE Steps"))
            CompleteFtueSteps([.. steps.Steps.Select(step => step.Id)], selectNextStep: true).Forget();
    }

    void DrawStep(FtueSequenceStatus current)
    {
        Gui.Label("Current Step: " + current.FtueStep.Id);
        if (current.Stage is { } stage)
        {
            Gui.Label($"Current Stage: ({current.StageIndex}) {stage.Id}");
            if (Gui.Button("Complete Stage"))
                CompleteStage();
        }

        if (Gui.Button("Complete Step"))
            CompleteFtueSteps([current.FtueStep.Id], selectNextStep: true).Forget();
    }

    void DrawCurrentMatch(string? label, IMatchDebugService matchDebugService)
    {
        // Draws nothing unless the label names a tutorial match.
        if (WireJson.Read<MatchLabel>(label)?.FtueMatchId is not { Length: > 0 } matchId)
            return;

        Gui.Label("Currently in match " + matchId);
        if (Gui.Button("Finish match and go to frontend"))
            WinAndLeave(matchDebugService).Forget();
    }

    async Task WinAndLeave(IMatchDebugService matchDebugService)
    {
        // The winner is set while still in the match, before leaving it.
        await matchDebugService.SetWinner(0);
        await Connection.LeaveMatch();

        // Leaving at once misses the match's last state, which is what would have refreshed the progress.
        await UpdateFtueData();
        navigationService.PushState(Routes.Frontend);
    }

    async Task PlayAndShowMatch(string stepId)
    {
        await PlayFtueMatchFromStepId(stepId);
        // Reached only after joining has succeeded. IsFtue is false only for a match marked
        // PlayAsTrainingMatch; a match missing from the table gives null, which counts as true.
        navigationService.PushState(
            Routes.Match,
            new()
            {
                [Consts.NavigationParams.ReturnURL] = Routes.Frontend,
                [Consts.NavigationParams.IsFtue] = GetFtueMatchFromStepId(stepId)?.PlayAsTrainingMatch != true,
            }
        );
    }
}
