/*
 * Shows the effects of a match with pooled players, one pool for each trigger type that has
 * assigned data. PreloadVfx must come first, since it makes the pools that FetchVfx draws on. A
 * play fetches a player, adds the services to its parameters, posts a matching event if there is
 * one, and lets Start set the player up and queue it on the director. DisposeVfx later hands the
 * player back to its pool. Separately, the overlay camera is switched by the set of its registered
 * users.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <inheritdoc cref="IMatchVfxService"/>
public sealed partial class MatchVfxService : IMatchVfxService, IDisposable
{
    const string TutorialPrefix = "FTUE_";

    readonly Settings settings;
    readonly Dictionary<VFXTriggerTypes, VfxPool> vfxPools = [];
    /// <summary>
    /// Being a set, it counts a user that registers twice only once, so a single removal releases
    /// it.
    /// </summary>
    readonly HashSet<Component> vfxOverlayUsers = [];

    [Inject]
    IBoardCardLocator boardCardLocator = null!;

    [Inject]
    IHandCardLocator handCardLocator = null!;

    [Inject]
    ISlotLocator slotLocator = null!;

    [Inject]
    LineEffectBuilderViewModel lineEffectBuilderViewModel = null!;

    [Inject]
    IAudioService audioService = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IScenePlayableDirector scenePlayableDirector = null!;

    [Inject]
    AssignedMatchVfxData assignedMatchVfxData = null!;

    /// <summary>
    /// The injected fields are not filled until after construction, so only the settings can be
    /// used here. With no users yet, the camera update switches the overlay off.
    /// </summary>
    public MatchVfxService(Settings settings)
    {
        this.settings = settings;
        UpdateVfxOverlayCamera();
        MatchVfxExtensions.PrepareFormulas().Forget();
    }

    /// <summary>
    /// Without an overlay camera the mask is 0, which selects no layer.
    /// </summary>
    public int VfxCullingMask => settings.VfxOverlayCamera?.CullingMask ?? 0;

    public string? VfxIdOverride { get; set; }

    /// <summary>Kept for the developer's trait tester; no play looks at it.</summary>
    public ITemplate<BaseMatchVfx>? ForcedVfxTemplate { get; set; }

    public Task PlayVFX(VFXTriggerTypes type, string? vfxId, Parameters? parameters) =>
        PlayVFX(type, [vfxId], parameters);

    public async Task PlayVFX(VFXTriggerTypes type, IEnumerable<string?> vfxIds, Parameters? parameters)
    {
        // When no player is found the play ends quietly, and its match event is not posted either.
        if (FetchVfx(type, vfxIds, out var selectedId) is not { } vfx)
            return;

        // Must follow the fetch, because the id passed on is the one the pool selected and not the
        // first one asked for.
        parameters = WithServices(parameters, selectedId);
        // Posted before the start is awaited, so listeners hear of the event even if the effect
        // then fails to start.
        PostEventsForType(type, parameters);
        await Start(vfx, parameters);
    }

    public Task PlayVFXFromAbility(VFXTriggerTypes type, ActiveAbility? activeAbility, Parameters? parameters)
    {
        // Without a valid ability the type's default effect is played, and the caller's parameters
        // are passed on as they are.
        if (activeAbility is not { IsValid: true })
            return PlayVFX(type, VfxPool.DefaultId, parameters);

        (parameters ??= [])[VFXParameters.ActiveAbility] = activeAbility;
        return PlayVFX(type, activeAbility.VFX, parameters);
    }

    public async Task PreloadVfx(GameState gameState)
    {
        // The default id goes first and on its own, so the pools exist even when the state has no
        // character templates.
        await Preload(VfxPool.DefaultId);
        foreach (var (templateId, template) in gameState.StaticGameState?.CharacterTemplates ?? [])
            await Wait.All(template.Traits.Values.Select(trait => trait.Vfx).Prepend(templateId).Select(Preload));
    }

    public void DisposeVfx(BaseMatchVfx? baseMatchVfx)
    {
        if (!baseMatchVfx.Exists())
            return;

        // Done before the player goes back, since from then on the pool may give it to another
        // play.
        ForgetChannelsOf(baseMatchVfx);
        // The parent decides: without one the object is destroyed, under a pool it is returned,
        // and anywhere else it is only switched off.
        if (baseMatchVfx.Transform.Parent is not { } parent)
            baseMatchVfx.SceneObject.Destroy();
        else if (parent.GetComponent<VfxPool>() is { } pool)
            pool.ReturnToPool(baseMatchVfx);
        else
            baseMatchVfx.SetActive(false);
    }

    public void RegisterVfxOverlayUser(Component user)
    {
        vfxOverlayUsers.Add(user);
        UpdateVfxOverlayCamera();
    }

    public void UnregisterVfxOverlayUser(Component user)
    {
        vfxOverlayUsers.Remove(user);
        UpdateVfxOverlayCamera();
    }

    /// <summary>
    /// The arms are tried in order, so a listed source type wins over the steal and buff tests. A
    /// Terror ability that is also a steal action gives Terror, not Steal.
    /// </summary>
    public VFXTriggerTypes GetTypeFromActiveAbility(ActiveAbility activeAbility) =>
        GameStateUtils.ParseAbilitySourceType(activeAbility.AbilitySource?.Type) switch
        {
            AbilitySourceType.Invalid => VFXTriggerTypes.Invalid,
            AbilitySourceType.Terror => VFXTriggerTypes.Terror,
            AbilitySourceType.BackUp => VFXTriggerTypes.BackUp,
            AbilitySourceType.KillCard => VFXTriggerTypes.MarkCardForDeath,
            AbilitySourceType.SeduceAndMove => VFXTriggerTypes.SeduceAndMoveCard,
            _ when activeAbility.IsStealAction => VFXTriggerTypes.Steal,
            _ => activeAbility.IsPositiveAction ? VFXTriggerTypes.Buff : VFXTriggerTypes.Nerf,
        };

    public void Dispose()
    {
        locationVfxTrigger.OnCompleted();
        vfxPools.Clear();
        channellingVfx.Clear();
    }

    /// <summary>
    /// Turns FTUE_Glow into Glow; ids that do not begin with the prefix, and null, come back
    /// unchanged.
    /// </summary>
    static string? GetCleanId(string? id) =>
        id?.StartsWith(TutorialPrefix, StringComparison.Ordinal) == true ? id.Replace(TutorialPrefix, "") : id;

    BaseMatchVfx? FetchVfx(VFXTriggerTypes type, IEnumerable<string?> ids, out string? selectedId)
    {
        // Needed because the call that sets it is skipped when the type has no pool.
        selectedId = null;
        var candidates = ids.Select(GetCleanId);
        // The override is put in front and does not replace the ids, so they remain as candidates
        // after it. It is used as given, without the removal of the prefix.
        if (!string.IsNullOrEmpty(VfxIdOverride))
            candidates = candidates.Prepend(VfxIdOverride);
        return vfxPools.GetValueOrDefault(type).OrNull()?.FetchFromPool(candidates, out selectedId);
    }

    /// <summary>
    /// Writes into the caller's dictionary when there is one, replacing values under the same keys,
    /// and makes a new one only for null.
    /// </summary>
    Parameters WithServices(Parameters? parameters, string? vfxId)
    {
        parameters ??= [];
        parameters[VFXParameters.BoardCardLocator] = boardCardLocator;
        parameters[VFXParameters.HandCardLocator] = handCardLocator;
        parameters[VFXParameters.SlotLocator] = slotLocator;
        parameters[VFXParameters.LineEffectBuilder] = lineEffectBuilderViewModel;
        parameters[VFXParameters.AudioService] = audioService;
        parameters[VFXParameters.MatchService] = matchService;
        parameters[VFXParameters.VfxId] = vfxId;
        return parameters;
    }

    async Task Start(BaseMatchVfx vfx, Parameters parameters)
    {
        try
        {
            // Hidden before the awaited Setup, so that a reused player is not on show while it is
            // being prepared. It goes on the director only once Setup is done.
            vfx.SetActive(false);
            await vfx.Setup(parameters, 0);
            vfx.AddToDirector(scenePlayableDirector);
            await vfx.Play(parameters);
        }
        catch (Exception error)
        {
            // An await may have resumed on another thread, and the player must be disposed of on
            // the main one.
            await MainThread.Switch();

            // A play is cancelled only when its scene is going away.
            if (error is not OperationCanceledException)
                GameLogger.Exception(error);

            // Its handlers may already hold a card.
            vfx.OrNull()?.Dispose();
        }
    }

    Task Preload(string? id)
    {
        // With no object to hold them, no pools are made, and later plays find no player.
        if (!settings.VfxPoolContainer.Exists())
            return Task.CompletedTask;

        foreach (var type in Enum.GetValues<VFXTriggerTypes>())
        {
            // A type without assigned data gets no pool.
            if (assignedMatchVfxData.GetDataForId(type) is not { } mapping)
                continue;

            // The pool is made on the first preload of its type and shared by the ids that follow.
            if (!vfxPools.TryGetValue(type, out var pool))
                vfxPools[type] = pool = Template
                    .From(() => VfxPool.Create($"{type}", mapping))
                    .Instantiate(settings.VfxPoolContainer);
            pool.Preload(id);
        }

        return Task.CompletedTask;
    }

    void UpdateVfxOverlayCamera() => settings.VfxOverlayCamera.OrNull()?.SetActive(vfxOverlayUsers.Count > 0);

    /// <param name="VfxPoolContainer">The object under which the pools are made.</param>
    /// <param name="VfxOverlayCamera">Draws effects over the interface; it is on only while one needs it.</param>
    public sealed record Settings(Transform? VfxPoolContainer, Camera? VfxOverlayCamera = null);
}
