using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A card view with a model of its own kind, and a next one that an effect may hold back.</summary>
public abstract class CardViewModel<TModel> : BaseCardViewModel, IAnimatedViewModel<TModel?>
    where TModel : BaseCardModel, IDisposable
{
    [Model]
    TModel? model;

    public TModel? Model
    {
        get => model;
        set
        {
            Commit(value);
            if (value is not null)
                OnModelChanged(value);
        }
    }

    /// <summary>The model that a running transition or a queued effect is moving to.</summary>
    public TModel? NextModel { get; set; }

    /// <summary>A newly taken view has only a next model until its first transition ends.</summary>
    public TModel? KnownModel => model ?? NextModel;

    protected string DragChannel => "dragging_" + KnownModel?.Uid;

    public abstract Task TransitionToModel(TModel? newModel);

    public override BaseCardModel? GetBaseCardModel() => KnownModel;

    public override void UpdateToNextModel()
    {
        if (NextModel is not null)
            Model = NextModel;
    }

    public bool Shows(CharacterRef card) => KnownModel?.TeamIndex == card.Team && KnownModel.CardIndex == card.Card;

    public virtual Parameters MakeInitialParameters(TModel card)
    {
        var parameters = PoseParameters(card);
        parameters[VFXParameters.FullCardModel] = FaceOf(card);
        parameters[VFXParameters.CardTrigger] = card.Trigger;
        parameters[VFXParameters.AudioId] = FaceOf(card)?.AudioId;
        parameters[VFXParameters.TriggerTemplate] = card.TriggerTemplate;
        parameters[VFXParameters.RepeatCount] = card.TriggerRepeatCount;
        parameters[VFXParameters.CardUid] = card.Uid;
        return parameters;
    }

    protected abstract void OnModelChanged(TModel card);

    protected abstract FullCardModel? FaceOf(TModel card);

    protected override Parameters MakeInitialParameters() => KnownModel is { } card ? MakeInitialParameters(card) : [];

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        model?.Dispose();
    }

    /// <summary>Takes a model without showing it again.</summary>
    protected void Commit(TModel? newModel)
    {
        // An effect may have made it the current model already, and its callbacks must then stay.
        if (model != newModel)
            model?.Dispose();
        (model, NextModel) = (newModel, null);
    }

    /// <summary>What every effect of a card is told: its view, its side and the pace of the moment.</summary>
    protected virtual Parameters BasicParameters(TModel card) =>
        new()
        {
            [VFXParameters.ViewModel] = this,
            [VFXParameters.AnimationSpeed] = card.AbilityComboSpeed,
            [VFXParameters.IsPlayer] = card.IsPlayerCard,
        };

    /// <summary>For an effect that moves the card itself.</summary>
    protected Parameters PoseParameters(TModel card)
    {
        var parameters = BasicParameters(card);
        parameters[VFXParameters.Transform] = Transform;
        parameters[VFXParameters.VisualsTransform] = VisualsTransform;
        return parameters;
    }

    /// <summary>For an effect that starts and ends on this one card.</summary>
    protected virtual Parameters InPlaceParameters(TModel card, Vector3 position, Quaternion rotation)
    {
        var parameters = BasicParameters(card).Towards(position, rotation);
        parameters[VFXParameters.StartCard] = parameters[VFXParameters.EndCard] = this;
        parameters[VFXParameters.UseStartEndCards] = true;
        return parameters;
    }

    /// <summary>For an effect that clings to the card for as long as something lasts.</summary>
    protected Parameters ChannelParameters() =>
        new()
        {
            [VFXParameters.FullCardViewModel] = FullCard,
            [VFXParameters.VisualsTransform] = VisualsTransform,
            [VFXParameters.Transform] = Transform,
        };

    protected void PlayDragEffect(TModel card)
    {
        var parameters = ChannelParameters();
        parameters[VFXParameters.HoveringState] = card.MakeHoveringState();
        Effects.PlayChannellingVFX(DragChannel, VFXTriggerTypes.Dragging, card.CardId, parameters).Forget();
    }

    protected Task PlayTraitEffect(TModel card) =>
        !string.IsNullOrEmpty(card.TraitSucceeded)
            ? Effects.PlayVFX(VFXTriggerTypes.TriggerSuccess, card.TraitSucceeded, MakeInitialParameters(card))
        : !string.IsNullOrEmpty(card.TraitFailed)
            ? Effects.PlayVFX(VFXTriggerTypes.TriggerFailed, card.TraitFailed, MakeInitialParameters(card))
        : Task.CompletedTask;

    protected Task PlayTransformAnim(TModel oldModel, TModel newModel)
    {
        var parameters = InPlaceParameters(newModel, Transform.Position, Transform.Rotation);
        parameters[VFXParameters.StartFullCardModel] = FaceOf(oldModel);
        parameters[VFXParameters.EndFullCardModel] = FaceOf(newModel);
        return PlayAbilityEffect(VFXTriggerTypes.Transform, newModel, parameters);
    }

    /// <summary>Plays the effect of the ability that is resolving, or else the card's own.</summary>
    protected Task PlayAbilityEffect(VFXTriggerTypes type, TModel card, Parameters parameters) =>
        card.ActiveAbility is { } ability
            ? Effects.PlayVFXFromAbility(type, ability, parameters)
            : Effects.PlayVFX(type, card.TemplateId, parameters);
}

/// <summary>Adds a destination to an effect's parameters.</summary>
static class TargetParameters
{
    public static Parameters Towards(
        this Parameters parameters,
        Vector3 position,
        Quaternion rotation,
        Vector3? localScale = null
    )
    {
        parameters[VFXParameters.TargetPosition] = position;
        parameters[VFXParameters.TargetRotation] = rotation;
        if (localScale is { } scale)
            parameters[VFXParameters.TargetLocalScale] = scale;
        return parameters;
    }
}
