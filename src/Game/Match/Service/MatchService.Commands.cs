using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.Match;

public sealed partial class MatchService
{
    static readonly TimeSpan ConcedeTimeout = TimeSpan.FromSeconds(10);

    public Task ConcedeGame(Action? onError = null) =>
        Attempt(
            onError,
            async () =>
            {
                // Whatever it holds is the answer to something earlier.
                inputResponse.OnNext(null);
                await Send(InputOpCodes.Surrender);
                if (
                    await inputResponse
                        .Where(accepted => accepted is not null)
                        .Timeout(ConcedeTimeout, Schedulers.Game)
                        .FirstValue() == false
                )
                    throw new InvalidInput();
                surrendered.OnNext(Unit.Default);
            }
        );

    public Task PerformStake(Action? onError = null) =>
        Attempt(
            onError,
            async () =>
            {
                await Send(InputOpCodes.PerformStake);
                staked.OnNext(true);
            }
        );

    public Task AcknowledgeStake() => Attempt(null, () => Send(InputOpCodes.AcknowledgeStake));

    public Task RequestTime(float amountSeconds) =>
        Attempt(null, () => Send(InputOpCodes.RequestTime, new RequestTimeAction(amountSeconds)));

    public Task SendTimeRemainingRequest() => Attempt(null, () => Send(InputOpCodes.RequestTimeRemaining));

    public Task SendEmote(Emote emote, int roundNumber) =>
        Attempt(
            null,
            async () =>
            {
                await Send(InputOpCodes.SendMessage, new EmoteParams((int)emote, roundNumber));
                if (userIdToTeamIndex.Value?.ContainsKey(Consts.Users.ServerUserId) == true)
                    aIEmoteConfigs.ResponseTo(emote)?.HandleResponse(reply => lastOpponentEmote.OnNext(reply)).Forget();
            }
        );

    public void ToggleMuteOpponent() => opponentMuted.OnNext(!opponentMuted.Value);

    void SendMuted(bool muted)
    {
        if (curMatchId is not null)
            nakamaConnection.SendMatchState(InputOpCodes.MuteOpponent, [Convert.ToByte(muted)]).Forget();
    }

    Task Send(long opCode, object? body = null) =>
        nakamaConnection.SendMatchState(opCode, body is null ? "" : JsonConvert.SerializeObject(body));

    static async Task Attempt(Action? onError, Func<Task> command)
    {
        try
        {
            await command();
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
            onError?.Invoke();
        }
    }
}
