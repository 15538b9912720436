/*
 * Registers the tutorial's config, tables, view and command, while progress lives only in the
 * profile's step list, which the client's command, settled matches and enrolment extend through
 * Complete.
 */
namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>The tutorial's data and each player's completed steps. The client runs it from these.</summary>
public static class Tutorial
{
    public static void Register(Features features)
    {
        features.Backend.Flags["FtueConfig"] = Json.Write(Catalogue.Tutorial.Config);
        features.Backend.Storage.Publish("static_data", "ftue_matches", () => Catalogue.Tutorial.Matches);
        features.Backend.Storage.Publish("static_data", "ftue_ui_sequences", () => Catalogue.Tutorial.UiSequences);
        features.Object(Features.PlayerData, "ftue_progress", View);
        features.Command<Completion>(
            "complete_ftue_step",
            (player, request) => Complete(player, request.StepIds.OfType<string>())
        );
    }

    public static object View(Player player) => new { StepsCompleted = player.Profile.TutorialSteps };

    public static void Complete(Player player, IEnumerable<string> stepIds)
    {
        // Except also drops repeats within the request, so with "a" stored, "a", "b", "b" adds one
        // "b".
        player.Profile.TutorialSteps.AddRange(stepIds.Except(player.Profile.TutorialSteps).ToList());
        // Sent even when nothing was added, so a repeated request still gets the list.
        player.Resend("ftue_progress");
    }

    /// <summary>
    /// Ids may be null; the command's OfType drops those before they reach the profile.
    /// </summary>
    sealed record Completion(string?[] StepIds);
}
