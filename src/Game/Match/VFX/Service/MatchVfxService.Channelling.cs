/*
 * Keeps the effects that run until they are stopped, one for each pair of id and trigger type.
 * PlayChannellingVFX registers a channel and awaits its start, or updates the player already
 * running under that key. StopChannellingVFX removes the channel and queues the end of its player.
 * Since starting is asynchronous, the flags on the channel settle whether the stop or the play
 * itself queues that end.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

public sealed partial class MatchVfxService
{
    readonly Dictionary<ChannellingKey, Channel> channellingVfx = [];

    public Task PlayChannellingVFX(string channellingId, VFXTriggerTypes type, string? vfxId, Parameters? parameters) =>
        PlayChannellingVFX(channellingId, type, [vfxId], parameters);

    public async Task PlayChannellingVFX(
        string channellingId,
        VFXTriggerTypes type,
        IEnumerable<string?> vfxIds,
        Parameters? parameters
    )
    {
        // Made into a list because the ids are read twice, once for the first id and once by the
        // pool.
        var ids = vfxIds.ToList();
        var key = new ChannellingKey(channellingId, type);
        parameters = WithServices(parameters, ids.FirstOrDefault());
        if (channellingVfx.TryGetValue(key, out var running) && running.Vfx.Exists())
        {
            // While the player is still starting, the new parameters are dropped, and no second
            // player is fetched.
            if (running.HasStarted)
                running.Vfx.UpdateParameters(parameters);
            return;
        }

        if (FetchVfx(type, ids, out _) is not { } vfx)
            return;

        // Registered before the await, so that a stop or a repeated play during the start finds
        // the channel.
        var channel = channellingVfx[key] = new(vfx);
        await Start(vfx, parameters);
        channel.HasStarted = true;
        // Start catches its own faults, so the player may be gone or inactive by now and is then
        // not queued for removal.
        if (channel.IsStopped && vfx.Exists() && vfx.SceneObject.ActiveSelf)
            vfx.AddRemovalToDirector(scenePlayableDirector);
    }

    public Task PlayChannellingVFXFromAbility(
        string channellingId,
        ChannellingAbility? channellingAbility,
        Parameters? parameters
    )
    {
        // An invalid ability plays nothing here, whereas PlayVFXFromAbility falls back to the
        // default effect.
        if (channellingAbility is not { IsValid: true })
            return Task.CompletedTask;

        (parameters ??= [])[VFXParameters.ChannellingAbility] = channellingAbility;
        return PlayChannellingVFX(channellingId, VFXTriggerTypes.Channelling, channellingAbility.VFX, parameters);
    }

    public IDisposable CreateChannellingDisposable(string channellingId, VFXTriggerTypes type) =>
        Disposable.Create(() => StopChannellingVFX(channellingId, type));

    public void StopChannellingVFX(string channellingId, VFXTriggerTypes type = VFXTriggerTypes.Channelling)
    {
        // Removing the entry makes a second stop harmless and frees the key for a new play at
        // once.
        if (!channellingVfx.Remove(new(channellingId, type), out var channel))
            return;

        // One that is still starting is ended by its own play.
        channel.IsStopped = true;
        if (channel.HasStarted)
            channel.Vfx.OrNull()?.AddRemovalToDirector(scenePlayableDirector);
    }

    /// <summary>A player that is back in its pool may serve another play, which a late stop must not end.</summary>
    void ForgetChannelsOf(BaseMatchVfx vfx)
    {
        // Modern .NET lets Remove run during the enumeration of a dictionary; adding an entry here
        // would break the loop.
        foreach (var (key, channel) in channellingVfx)
        {
            if (channel.Vfx == vfx)
                channellingVfx.Remove(key);
        }
    }

    readonly record struct ChannellingKey(string Id, VFXTriggerTypes Type);

    sealed class Channel(BaseMatchVfx vfx)
    {
        public BaseMatchVfx Vfx => vfx;
        public bool HasStarted { get; set; }
        public bool IsStopped { get; set; }
    }
}
