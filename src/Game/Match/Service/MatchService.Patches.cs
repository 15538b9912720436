/*
 * Rebuilds the game state from numbered patches. They are cached by update index in whatever order
 * they arrive and, while the store is active, applied strictly in sequence from deltaIndex on.
 * ResetGameDeltaStore has to run first, as it connects the store's states to gameStateSubject.
 * When a patch is missing or cannot be applied, the server is asked to send again from deltaIndex.
 */
using System.Collections.Concurrent;
using QuillmoorGames.Velk.Game.Match.Diffing;

namespace QuillmoorGames.Velk.Game.Match;

public sealed partial class MatchService
{
    const int MinimumDiffRequest = 1;
    const int DiffRequestErrorThreshold = 3;
    const int MostRepairs = 3;

    // Filled on the socket's thread and read on the main one.
    readonly ConcurrentDictionary<int, StatePatch> statePatchCache = [];
    readonly GameStateStore gameDeltaStore = new();
    readonly SerialDisposable gameStateDisposable = new();
    Task catchingUp = Task.CompletedTask;
    volatile bool deltaActive;
    bool ignoreDiffs;

    // The update index that the next batch must carry.
    int deltaIndex;
    /// <summary>
    /// Counts presses of end turn since a patch was last applied; repairs counts the automatic
    /// requests over the same span.
    /// </summary>
    int diffRequests;
    int repairs;

    public void LoadStatePatchMessage(StatePatchMessage? message)
    {
        // The first patch of an index wins, so a resend that overlaps with cached ones changes
        // nothing. Null entries are skipped.
        foreach (var patch in message?.Patches?.OfType<StatePatch>() ?? [])
            statePatchCache.TryAdd(patch.UpdateIndex, patch);
    }

    public async Task<int> SetDeltaStoreActive(bool active)
    {
        deltaActive = active;
        // Stopping gives 0 and does not wait for a run in progress, which ends at its next check
        // of deltaActive.
        return active ? await ProcessStatePatchCache() : 0;
    }

    public void RequestDiffSend()
    {
        // The first press gives 1 and returns, the second and third ask for patches, and from the
        // fourth on an error is logged as well.
        if (++diffRequests <= MinimumDiffRequest)
            return;

        if (diffRequests > DiffRequestErrorThreshold)
            GameLogger.Error(
                "The player has requested many diff sends in one turn which implies they're pressing end turn while nothing's happening!"
            );
        RequestDiffSend(deltaIndex).Forget();
    }

    /// <summary>Asks again for what could not be read, as the match would wait for it for ever.</summary>
    void RequestMissingStates()
    {
        // Three requests at most without progress, so a patch that fails each time cannot cause an
        // endless exchange.
        if (repairs++ < MostRepairs)
            Attempt(null, () => RequestDiffSend(deltaIndex)).Forget();
    }

    Task RequestDiffSend(int startIndex) => Send(InputOpCodes.ForceDiffSend, new ForceDiffSendParams(startIndex));

    void HandleStatePatch(byte[] body)
    {
        if (ignoreDiffs)
        {
            GameLogger.Warning("Ignoring diffs!");
            return;
        }

        LoadStatePatchMessage(Deserialise<StatePatchMessage>(body));
        // While inactive, patches only gather in the cache until SetDeltaStoreActive(true) works
        // through them.
        if (deltaActive)
            ProcessStatePatchCache().Forget();
    }

    async Task<int> ProcessStatePatchCache()
    {
        GameLogger.Info("Start ProcessStatePatchCache");
        await MainThread.Switch();
        // Applied patches stay in the cache, so an empty one means that none has been applied
        // since the reset, and the request starts at 0.
        if (statePatchCache.IsEmpty)
        {
            GameLogger.Warning("Requesting diff send as no state patches cached");
            await RequestDiffSend(0);
        }

        // Every caller shares one run, so that no frame sees more than one new state.
        if (catchingUp.IsCompleted)
            catchingUp = ApplyCachedPatches();
        await catchingUp;

        GameLogger.Info("End ProcessStatePatchCache");
        // With patches 0 to 4 applied, deltaIndex is 5 and the result 4. It is -1 if none has been
        // applied.
        return deltaIndex - 1;
    }

    /// <summary>
    /// Applies one patch a frame and stops at a gap: with 0, 1 and 3 cached it ends before 2, and
    /// the arrival of 2 starts a new run that takes both.
    /// </summary>
    async Task ApplyCachedPatches()
    {
        while (deltaActive && statePatchCache.TryGetValue(deltaIndex, out var patch) && TryApplyDelta(patch))
            await Wait.NextFrame();
    }

    bool TryApplyDelta(StatePatch patch)
    {
        try
        {
            gameDeltaStore.ApplyDelta(patch.UpdateIndex, patch.Patch);
            deltaIndex = patch.UpdateIndex + 1;
            (diffRequests, repairs) = (0, 0);
            return true;
        }
        catch (Exception e)
        {
            // The first batch to arrive keeps its place, so this one must go before a resend can mend it.
            statePatchCache.TryRemove(patch.UpdateIndex, out _);
            GameLogger.Exception(
                new InvalidDataException($"Failed to apply state patch {patch.UpdateIndex}: {e.Message}", e)
            );
            RequestMissingStates();
            return false;
        }
    }

    void ResetGameDeltaStore()
    {
        // The old subscription goes before the store is cleaned, so that nothing published by the
        // cleaning reaches the game state. The new one lets through only states with an index of 0
        // or more.
        deltaActive = false;
        statePatchCache.Clear();
        gameStateDisposable.Disposable = null;
        latestGameDeltaIndex.OnNext(0);
        gameDeltaStore.Cleanup();
        gameStateDisposable.Disposable = gameDeltaStore
            .GameState.Where(state => state.UpdateIndex >= 0)
            .Subscribe(gameStateSubject.OnNext);
        deltaIndex = 0;
    }

    void Cleanup()
    {
        GameLogger.Info("MatchService:Cleanup - cleaning up the delta store");
        deltaActive = false;
        // Final: a disposed SerialDisposable disposes at once whatever it is given, so a later
        // reset could not connect the store again.
        gameStateDisposable.Dispose();
        gameDeltaStore.Cleanup();
    }
}
