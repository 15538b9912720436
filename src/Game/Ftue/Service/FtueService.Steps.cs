/*
 * Chooses, starts and ends the tutorial's steps, with status holding the current one. While it is
 * null, SelectStepsWhileIdle tries to start a step whenever one of its inputs changes.
 * CompleteFtueSteps reports to the server and then moves on, and FinishStep repeats that until it
 * succeeds. EndStepIfCompleted clears a step that the progress already lists as completed.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

public sealed partial class FtueService
{
    const double CompletionRetrySeconds = 3;

    /// <summary>Completes steps on the server, whose reply brings the new progress.</summary>
    public async Task CompleteFtueSteps(IReadOnlyList<string> stepIds, bool selectNextStep)
    {
        // Awaited first, as the choice of the next step depends on the progress in the reply.
        await CallAndDispatch("complete_ftue_step", new CompleteFtueStepsRequest { StepIds = [.. stepIds] });
        // Only completing the current step moves the tutorial on; completing others leaves it
        // alone. With no next step the status becomes null, and selection waits for an input to
        // change.
        if (
            selectNextStep
            && status.Value is { } current
            && stepIds.Contains(current.FtueStep.Id)
            && !TryStartNextFtueStep()
        )
            status.OnNext(null);
    }

    // The sequences are an input too: a step started before they have come would have no stages, and never end.
    IDisposable SelectStepsWhileIdle() =>
        Observable
            .Merge(
                enabled.AsUnit(),
                config.AsUnit(),
                progress.AsUnit(),
                sequences.AsUnit(),
                navigationUrl.AsUnit(),
                parameters.AsUnit(),
                status.ObserveOnMainThread().AsUnit()
            )
            .Where(_ => enabled.Value && status.Value is null && sequences.Value is not null)
            .Subscribe(_ => TryStartNextFtueStep());

    bool TryStartNextFtueStep()
    {
        var step = config.Value.GetNextFtueStep(
            progress.Value,
            navigationUrl.Value,
            parameters.Value,
            out var unneeded
        );
        // Sent with selectNextStep false, because the step started below has already been chosen
        // from the same result.
        if (unneeded.Count > 0)
        {
            GameLogger.Info("Auto completing ftue steps: " + string.Join(", ", unneeded));
            CompleteFtueSteps(unneeded, selectNextStep: false).Forget(GameLogger.Exception);
        }

        if (step is not null)
            StartFtueStep(step, stageIndex: 0);
        return step is not null;
    }

    void StartFtueStep(FtueStep step, int stageIndex)
    {
        // Publishing the step again would replace its status and lose the stage it had reached.
        if (step.Id == status.Value?.FtueStep.Id)
            GameLogger.WarningFormat(
                "Ignoring request to start FTUE Step: {0} because it is already the current step",
                step.Id
            );
        else
            status.OnNext(new(step, sequences.Value?.GetValueOrDefault(step.UiSequence ?? ""), stageIndex));
    }

    /// <summary>
    /// Runs at the end of the frame. If CompleteFtueSteps has moved on by then, the new step is not
    /// in the progress and stays.
    /// </summary>
    void EndStepIfCompleted(UserFtueProgress? latest)
    {
        if (status.Value is { } current && latest?.StepsCompleted.Contains(current.FtueStep.Id) == true)
            status.OnNext(null);
    }

    /// <summary>Nothing else would move the tutorial on, so this keeps trying, and keeps the checkpoint until it has succeeded.</summary>
    async Task FinishStep(string stepId)
    {
        // Left by success or by cancellation; any other error is logged and tried again after
        // three seconds.
        while (true)
        {
            try
            {
                await CompleteFtueSteps([stepId], selectNextStep: true);
                break;
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                GameLogger.Exception(error);
                await Wait.Seconds(CompletionRetrySeconds);
            }
        }

        await DeleteProgress();
    }
}
