using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>
/// The match's one way to show an effect. A play's task ends when the effect is queued, not when it has been seen,
/// and it never fails: faults are logged.
/// </summary>
public interface IMatchVfxService
{
    /// <summary>The layers that the overlay camera draws.</summary>
    int VfxCullingMask { get; }

    /// <summary>An effect id that is tried before all others.</summary>
    string? VfxIdOverride { get; set; }

    IObservable<bool> LocationVfxManualTrigger { get; }

    Task PlayVFX(VFXTriggerTypes type, string? vfxId, Parameters? parameters);

    /// <summary>Plays the first id that has an effect of this type, or else the type's default effect.</summary>
    Task PlayVFX(VFXTriggerTypes type, IEnumerable<string?> vfxIds, Parameters? parameters);

    Task PlayVFXFromAbility(VFXTriggerTypes type, ActiveAbility? activeAbility, Parameters? parameters);

    Task PlayChannellingVFX(string channellingId, VFXTriggerTypes type, string? vfxId, Parameters? parameters);

    /// <summary>Starts an effect that lasts until it is stopped, or gives a running one new parameters.</summary>
    Task PlayChannellingVFX(
        string channellingId,
        VFXTriggerTypes type,
        IEnumerable<string?> vfxIds,
        Parameters? parameters
    );

    /// <summary>A handle that stops the effect.</summary>
    IDisposable CreateChannellingDisposable(string channellingId, VFXTriggerTypes type);

    Task PlayChannellingVFXFromAbility(
        string channellingId,
        ChannellingAbility? channellingAbility,
        Parameters? parameters
    );

    void StopChannellingVFX(string channellingId, VFXTriggerTypes type = VFXTriggerTypes.Channelling);

    /// <summary>Makes the pools, without which nothing plays, and a player for each effect that the match's cards name.</summary>
    Task PreloadVfx(GameState gameState);

    /// <summary>Takes back a player that has finished.</summary>
    void DisposeVfx(BaseMatchVfx? baseMatchVfx);

    void RegisterVfxOverlayUser(Component user);

    void UnregisterVfxOverlayUser(Component user);

    VFXTriggerTypes GetTypeFromActiveAbility(ActiveAbility activeAbility);

    void ManuallyTriggerLocationVfx(bool success);

    void PostEvent(MatchEventForVfx matchEvent, Parameters? parameters = null);

    /// <summary>Fires for each posted event that is within the mask and carries all the given parameters.</summary>
    IObservable<Unit> GetEventObservable(
        MatchEventForVfx matchEvent,
        Parameters? parametersToMatch = null,
        object? context = null
    );
}
