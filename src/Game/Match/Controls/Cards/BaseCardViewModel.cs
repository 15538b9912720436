using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What an effect may ask of any card view, on the board or in a hand.</summary>
public abstract class BaseCardViewModel : Component, IVfxCardAttachmentHolder, IDelayedViewModel
{
    readonly SerialDisposable seduced = new();
    readonly SerialDisposable handOver = new();

    [Inject]
    IScenePlayableDirector scenePlayableDirector = null!;

    public abstract FullCardViewModel? FullCard { get; }

    /// <summary>The part of the card that effects move.</summary>
    public abstract Transform VisualsTransform { get; }

    [Inject]
    protected IMatchVfxService Effects { get; private set; } = null!;

    protected IScenePlayableDirector EffectQueue => scenePlayableDirector;

    /// <summary>The same card of the match has become another card of the catalogue.</summary>
    public static bool HasTransformed([NotNullWhen(true)] BaseCardModel? oldModel, BaseCardModel newModel) =>
        oldModel is { IsKnown: true }
        && newModel.IsKnown
        && oldModel.CardId != newModel.CardId
        && oldModel.Uid == newModel.Uid;

    /// <summary>Keeps this view out of its pool until it is disposed.</summary>
    public abstract IDisposable NewReference();

    public abstract BaseCardModel? GetBaseCardModel();

    /// <summary>Whether the view's layer is using it.</summary>
    public abstract bool IsSpawned();

    public abstract void UpdateToNextModel();

    /// <summary>Lets go of all that the view holds, when its layer gives it up.</summary>
    public virtual void DisposeCard() => seduced.Disposable = handOver.Disposable = null;

    public IEnumerable<VfxCardAttachment?> GetChildVfxCardAttachments() =>
        FullCard.Exists() ? [FullCard.GetComponent<VfxCardAttachment>()] : [];

    public void PlayStatProtectedVfx(string vfxId)
    {
        var parameters = MakeInitialParameters();
        parameters[VFXParameters.Standalone] = true;
        Effects.PlayVFX(VFXTriggerTypes.StatsProtected, vfxId, parameters).Forget(GameLogger.Exception);
    }

    /// <summary>Once this state's effects have played, shows whatever they were to show and did not.</summary>
    public void AwaitEffects() => handOver.Disposable = EffectQueue.OnSettled.Take(1).Subscribe(_ => CatchUp());

    protected abstract Parameters MakeInitialParameters();

    protected virtual void CatchUp() => UpdateToNextModel();

    protected void StopAwaitingEffects() => handOver.Disposable = null;

    protected override void OnDisabled() => seduced.Disposable = null;

    protected override void OnDestroyed() => handOver.Dispose();

    protected async Task HandleSeducedVfx(BaseCardModel newModel, BaseCardModel? model, Parameters parameters)
    {
        if (!newModel.IsSeduced || model?.IsSeduced != true || model.IsPlayerCard != newModel.IsPlayerCard)
        {
            seduced.Disposable = null;
            return;
        }

        await Effects.PlayChannellingVFX(newModel.Uid, VFXTriggerTypes.HasSeducedFlag, newModel.TemplateId, parameters);
        seduced.Disposable ??= Effects.CreateChannellingDisposable(newModel.Uid, VFXTriggerTypes.HasSeducedFlag);
    }

    /// <summary>The effect of a card that goes to a hand: its owner's, or that of whoever lured it away.</summary>
    protected Task PlayReturnEffect(ActiveAbility? ability, Parameters parameters)
    {
        if (ability is null)
            return Effects.PlayVFX(VFXTriggerTypes.ReturnToHand, FullCard?.Model?.CardId, parameters);

        var lured = Effects.GetTypeFromActiveAbility(ability) == VFXTriggerTypes.SeduceAndMoveCard;
        return Effects.PlayVFX(
            lured ? VFXTriggerTypes.SeduceAndMoveCard : VFXTriggerTypes.ReturnToHand,
            ability.VFX,
            parameters
        );
    }
}
