using System.Collections.Concurrent;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Builds a match's states from the server's patches: in order, each once and in a frame of its own.</summary>
sealed class StatePatchQueue(INakamaConnection nakamaConnection) : IDisposable
{
    const int MinimumDiffRequest = 1;
    const int DiffRequestErrorThreshold = 3;
    const int MostRepairs = 3;

    // Filled on the socket's thread and emptied on the main one.
    readonly ConcurrentDictionary<int, StatePatch> statePatchCache = [];
    readonly GameStateStore gameDeltaStore = new();
    readonly SerialDisposable followingStore = new();
    readonly Subject<GameState> states = new();
    readonly Subject<Unit> received = new();
    Task catchingUp = Task.CompletedTask;
    volatile bool isActive;

    // The update index that the next batch must carry.
    volatile int deltaIndex;
    int diffRequests;
    int repairs;

    public IObservable<GameState> States => states;

    /// <summary>Keeps the patches for later, or applies them at once while active.</summary>
    public void Receive(StatePatchMessage message)
    {
        Load(message);
        received.OnNext(Unit.Default);
        if (isActive)
            ProcessStatePatchCache().Forget();
    }

    /// <summary>Waits for the next message with patches, and until its states are published.</summary>
    public async Task UntilNextArePublished()
    {
        await received.FirstValue();
        await ProcessStatePatchCache();
    }

    public void Load(StatePatchMessage? message)
    {
        foreach (var patch in message?.Patches?.OfType<StatePatch>() ?? [])
        {
            if (patch.UpdateIndex >= deltaIndex)
                statePatchCache.TryAdd(patch.UpdateIndex, patch);
        }
    }

    public async Task<int> SetActive(bool active)
    {
        isActive = active;
        return active ? await ProcessStatePatchCache() : 0;
    }

    /// <summary>Counts a press of end turn. More than one without any progress suggests that a patch was lost.</summary>
    public void CountEndTurnPress()
    {
        if (++diffRequests <= MinimumDiffRequest)
            return;

        if (diffRequests > DiffRequestErrorThreshold)
            GameLogger.Error(
                "The player has requested many diff sends in one turn which implies they're pressing end turn while nothing's happening!"
            );
        AskForPatchesFrom(deltaIndex).Forget();
    }

    /// <summary>Asks again for what could not be read, as the match would wait for it for ever.</summary>
    public void RequestMissingStates()
    {
        if (repairs++ < MostRepairs)
            AskForPatchesFrom(deltaIndex).Forget(GameLogger.Exception);
    }

    /// <summary>Forgets the match, and waits for the first patch of the next.</summary>
    public void Reset()
    {
        isActive = false;
        deltaIndex = 0;
        statePatchCache.Clear();
        gameDeltaStore.Cleanup();
        followingStore.Disposable = gameDeltaStore
            .GameState.Where(state => state.UpdateIndex >= 0)
            .Subscribe(states.OnNext);
    }

    public void Dispose()
    {
        isActive = false;
        followingStore.Dispose();
        gameDeltaStore.Cleanup();
    }

    Task AskForPatchesFrom(int startIndex) =>
        nakamaConnection.SendToMatch(InputOpCodes.ForceDiffSend, new ForceDiffSendParams(startIndex));

    async Task<int> ProcessStatePatchCache()
    {
        GameLogger.Info("Start ProcessStatePatchCache");
        await MainThread.Switch();
        if (deltaIndex == 0 && statePatchCache.IsEmpty)
        {
            GameLogger.Warning("Requesting diff send as no state patches cached");
            try
            {
                await AskForPatchesFrom(0);
            }
            catch (Exception failure) when (failure.IsOffline())
            {
                GameLogger.Debug("The server sends the patches by itself once the player is back in the match");
            }
        }

        // Every caller shares one run, so that no frame sees more than one new state.
        if (catchingUp.IsCompleted)
            catchingUp = ApplyCachedPatches();
        await catchingUp;

        GameLogger.Info("End ProcessStatePatchCache");
        return deltaIndex - 1;
    }

    async Task ApplyCachedPatches()
    {
        while (isActive && statePatchCache.TryRemove(deltaIndex, out var patch) && TryApplyDelta(patch))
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
            GameLogger.Exception(
                new InvalidDataException($"Failed to apply state patch {patch.UpdateIndex}: {e.Message}", e)
            );
            RequestMissingStates();
            return false;
        }
    }
}
