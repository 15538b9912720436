/*
 * Gives developers buttons that change the player's tasks on the server. Each one calls its
 * procedure and then rereads tasks and events, so the screens follow.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>The developer panel of the tasks.</summary>
static class ChallengeCheats
{
    [CheatGUI("Challenges")]
    static void CheatGUI(INakamaConnection connection, IChallengeEventService challenges)
    {
        ProcedureButton("Complete all challenges", "complete_all_challenges");
        ProcedureButton("Reset Challenge Event", "force_challenge_reset");
        ProcedureButton("Set Challenge Event to Expire", "force_challenge_expire");

        void ProcedureButton(string text, string procedure) =>
            CheatControls.TaskButton(
                text,
                async () =>
                {
                    await connection.Call(procedure);
                    // The tasks are reread too, because an event is built from the tasks known at
                    // that moment.
                    await challenges.UpdateUserChallengeEvents(updateChallenges: true);
                }
            );
    }
}
