/*
 * Checks that tutorial progress survives a server that fails or is ahead of the client. Both tests
 * start from AtSavedLastStage, which resumes a service from stored data at the last stage of its
 * step. They then change what the rig's server answers or stores and watch the storage calls or
 * the current step.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Tests.Progression;

namespace QuillmoorGames.Velk.Game.Tests.Ftue;

public class FtueServiceTests
{
    const string Completion = "complete_ftue_step";

    [Fact]
    public void AFailedCompletionIsSentAgainAndKeepsTheCheckpointUntilThen()
    {
        using var rig = new FeatureRig();
        var tutorial = AtSavedLastStage(rig);
        // The refusal must be in place before the stage's condition passes, because that is what
        // sends the completion.
        rig.Refuse(Completion);
        rig.ExpectError(nameof(ClientException));
        var client = Stub.For(rig.Storage.Client);

        tutorial.RegisterPotentialStageConditionPassed("popup_closed");
        rig.Advance(10);
        Assert.Empty(client.CallsTo("DeleteStorageObjectsAsync"));

        rig.Answer(Completion, "{}");
        // Nothing triggers the service again here, so the deletion of the checkpoint must follow
        // from its own retry.
        rig.Until(() => client.CallsTo("DeleteStorageObjectsAsync").Count == 1);
    }

    [Fact]
    public void AStepThatWasCompletedDuringAnOutageIsOverOnceTheServerIsAskedAgain()
    {
        using var rig = new FeatureRig();
        var tutorial = AtSavedLastStage(rig);
        rig.Connected.Value = true;
        rig.Advance(0.1f);
        // The stored progress now lists the step, but the service learns of it through Reread.
        rig.Storage.Put("player_data", "ftue_progress", """{"steps_completed":["hub"]}""");

        rig.Run(tutorial.Reread());
        rig.Advance(0.1f);

        Assert.Null(tutorial.CurrentFtueStep.Current());
    }

    static FtueService AtSavedLastStage(FeatureRig rig)
    {
        rig.Flags["FtueConfig"] = """{"ftue_steps":[{"id":"hub","ftue_ui_sequence_id":"tour"}]}""";
        rig.Storage.Put("static_data", "ftue_ui_sequences", """{"tour":{"stages":[{},{}]}}""");
        // Stage indexes start at 0, so index 1 of the two stages is the last one, and passing it
        // completes the step.
        rig.Storage.Put("player_data", "mid_ftue_save_progress", """{"ftue_step_id":"hub","stage_index":1}""");
        var tutorial = rig.Services.Create<FtueService>();
        tutorial.RegisterResponseService(rig.Get<IServerResponseService>());
        // A true result confirms that the saved checkpoint was found and loaded; without it the
        // tests would start from the wrong stage.
        Assert.True(rig.Run(tutorial.CheckAndLoadProgress()));
        return tutorial;
    }
}
