/*
 * Takes the current step through its stages and keeps a checkpoint on the server to resume from.
 * Reports from the game reach RegisterPotentialStageConditionPassed, and one that meets the
 * stage's condition runs CompleteStage, which enters the next stage or passes the step to
 * FinishStep. EnterStage publishes the status and saves a checkpoint where the stage asks for one.
 * CheckAndLoadProgress reads it back, and Resume continues the step, completes it or deletes the
 * checkpoint.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Ftue;

public sealed partial class FtueService
{
    const string ConditionTypeKey = "condition_type";
    const string CheckpointKey = "mid_ftue_save_progress";

    float? lastAnalyticAt;
    bool savingProgress;

    public void RegisterPotentialStageConditionPassed(
        string conditionType,
        IReadOnlyDictionary<string, string>? arguments = null
    )
    {
        // All the wanted pairs must match. With condition_type "x" and slot "2" wanted, a report
        // of "x" without a slot argument fails, while extra arguments are ignored. A stage with no
        // condition passes on any report.
        if (
            status.Value?.Stage is { } stage
            && (stage.PassCondition ?? []).All(wanted => Reported(wanted.Key) == wanted.Value)
        )
            CompleteStage();

        // The type and the URL come from the report and the current screen, so arguments under
        // those two keys are not looked at.
        string? Reported(string key) =>
            key switch
            {
                ConditionTypeKey => conditionType,
                "navigation_url" => navigationUrl.Value,
                _ => arguments?.GetValueOrDefault(key),
            };
    }

    public void SendFtueAnalytic(string? majorStepName, string? stepName)
    {
        // The subtraction is done before the ?? operator, so the first event reports 0; one sent
        // 12.5 seconds after another reports 12500.
        var payload = new Dictionary<string, object?>
        {
            ["major_step_name"] = majorStepName,
            ["step_name"] = stepName,
            ["time_since_last_step_ms"] = (long)((Time.RealNow - lastAnalyticAt ?? 0) * 1000),
            ["asset_download_progress"] = assetDownloadService.OptionalUpdatesDownloaded,
        };
        lastAnalyticAt = Time.RealNow;
        analyticService.SendAnalyticEvent("tutorial", payload).Forget();
        GameLogger.Info($"[FtueService] Sent tutorial event {majorStepName}:{stepName}");
    }

    public async Task<bool> CheckAndLoadProgress()
    {
        try
        {
            // Resume looks the step up in the config and its stages in the sequences, so both are
            // loaded first.
            if (config.Value is null || sequences.Value is null)
                await UpdateFtueData();
            return await Connection.GetStorageObject<MidFtueSaveProgress>(
                    Consts.StorageCollections.PlayerData,
                    CheckpointKey,
                    isUser: true
                )
                    is { } saved
                && Resume(saved);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.Exception(error);
            return false;
        }
    }

    bool Resume(MidFtueSaveProgress saved)
    {
        // A checkpoint is of no use once its step is completed or has left the config.
        if (
            progress.Value?.StepsCompleted.Contains(saved.FtueStepId) == true
            || GetFtueStep(saved.FtueStepId) is not { } step
        )
        {
            DeleteProgress().Forget(GameLogger.Exception);
            return false;
        }

        // The player had already passed the point that counts as the end, so the step is completed
        // rather than replayed. False tells the caller that no screen was restored.
        if (saved.StepIsComplete)
        {
            CompleteFtueSteps([step.Id], selectNextStep: true).Forget(GameLogger.Exception);
            return false;
        }

        // The step starts before navigation, as a new URL with no current step would make
        // SelectStepsWhileIdle choose one.
        StartFtueStep(step, saved.StageIndex);
        navigationService.LoadState(saved.NavigationState ?? "");
        return true;
    }

    /// <summary>
    /// A stage can begin on a screen that has already loaded, whose report came too early for it.
    /// This runs on each change of status and repeats the report for such a stage.
    /// </summary>
    void PassStageIfItsScreenIsLoaded()
    {
        const string sceneLoaded = Consts.FtuePassConditionTypes.SceneLoaded;
        if (
            status.Value is { } current
            && current.Stage?.PassCondition?.GetValueOrDefault(ConditionTypeKey) == sceneLoaded
            && current.FtueStep.IsValidAt(navigationUrl.Value)
        )
            RegisterPotentialStageConditionPassed(sceneLoaded);
    }

    void CompleteStage()
    {
        if (status.Value is not { Stage: { } stage } current)
            return;

        if (!string.IsNullOrEmpty(stage.AnalyticsStepName))
            SendFtueAnalytic(current.FtueUiSequence?.AnalyticsMajorStepName, stage.AnalyticsStepName);

        // NextStage moves current itself on, so stage, taken before it, still means the stage just
        // passed in the lines below.
        var finished = current.NextStage();
        if (!finished)
        {
            EnterStage(current);
            return;
        }

        FinishStep(current.FtueStep.Id).Forget(GameLogger.Exception);
        if (stage.SetGameState != GameStage.None)
            assetDownloadService.SetGameStage(stage.SetGameState, showInputBlocker: true).Forget();
    }

    void EnterStage(FtueSequenceStatus current)
    {
        // Read before publishing, as a subscriber may move the same object on during OnNext.
        var entered = current.Stage;
        status.OnNext(current);
        // SaveProgress wins if a stage sets both. The other checkpoint marks the step as complete,
        // so that resuming does not lead back into it.
        if (entered?.SaveProgress == true)
            SaveProgress(current).Forget(GameLogger.Exception);
        else if (entered?.CompletedAtThisPoint == true)
            SaveMidFtueProgress(
                    new()
                    {
                        FtueStepId = current.FtueStep.Id,
                        StageIndex = current.StageIndex,
                        StepIsComplete = true,
                    }
                )
                .Forget(GameLogger.Exception);
    }

    async Task SaveProgress(FtueSequenceStatus current)
    {
        // A request that comes during another save is dropped, which keeps two of these writes
        // from competing over the checkpoint's version.
        if (savingProgress)
            return;

        savingProgress = true;
        try
        {
            await SaveMidFtueProgress(
                new()
                {
                    FtueStepId = current.FtueStep.Id,
                    StageIndex = current.StageIndex,
                    NavigationState = navigationService.SaveState(),
                }
            );
        }
        finally
        {
            savingProgress = false;
        }
    }

    async Task SaveMidFtueProgress(MidFtueSaveProgress checkpoint)
    {
        var session = await Connection.GetConnectedSession();
        // The version just read goes with the write, so Nakama refuses it if the object has
        // changed in between.
        var write = new WriteStorageObject
        {
            Collection = Consts.StorageCollections.PlayerData,
            Key = CheckpointKey,
            Value = JsonConvert.SerializeObject(checkpoint),
            PermissionRead = 1,
            PermissionWrite = 1,
            Version = await CheckpointVersion(),
        };
        await Connection.Client.WriteStorageObjectsAsync(session, [write]).ConvertExceptions();
    }

    async Task DeleteProgress() =>
        await Connection.DeleteStorageObject(
            Consts.StorageCollections.PlayerData,
            CheckpointKey,
            await CheckpointVersion()
        );

    async Task<string?> CheckpointVersion() =>
        (
            await Connection.GetStorageObjectVersion(Consts.StorageCollections.PlayerData, CheckpointKey, isUser: true)
        ).Version;
}
