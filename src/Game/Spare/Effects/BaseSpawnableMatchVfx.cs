using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Utils;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Spawnable;

/// <summary>
/// An effect that outlives the one that starts it. The copy inside the starting effect learns which card the play is
/// about; a free copy is then spawned from it, and stays until a match event about that card ends it.
/// </summary>
public abstract class BaseSpawnableMatchVfx : BasePropertyTableHandler
{
    const MatchEventForVfx CardEvents =
        MatchEventForVfx.TraitFailed | MatchEventForVfx.CardDestroyed | MatchEventForVfx.CardDefeated;

    public MatchEventForVfx deactivateEvent;

    readonly Parameters parametersToCheck = [];
    readonly SerialDisposable ending = new();

    [Inject(Optional = true)]
    IMatchVfxService? matchVfxService = null;

    /// <summary>Starts a freshly spawned copy.</summary>
    public void Activate(BaseSpawnableMatchVfx source)
    {
        matchVfxService = source.matchVfxService;
        this.SetActive(true);

        // The source is pooled, and its next play will be about another card.
        ending.Disposable = matchVfxService
            ?.GetEventObservable(deactivateEvent, source.parametersToCheck.Clone(), this)
            .Take(1)
            .Subscribe(_ => Deactivate());
        OnActivateTriggered();
    }

    public void Deactivate() => OnDeactivateTriggered();

    protected abstract void OnActivateTriggered();

    protected abstract void OnDeactivateTriggered();

    protected internal override void SetExposedPropertyTable(IReferenceTable table, int index)
    {
        parametersToCheck.Clear();
        if ((deactivateEvent & CardEvents) != 0)
            parametersToCheck[VFXParameters.CardUid] = table
                .GetCard(ExposedPropertyKeys.CardProperty.StartCard, index)
                ?.GetBaseCardModel()
                ?.Uid;
    }

    protected internal override void SetParameters(Parameters parameters, int index)
    {
        if (deactivateEvent.HasFlag(MatchEventForVfx.TraitFailed))
            parametersToCheck[VFXParameters.VfxId] = parameters.GetValueOrDefault(VFXParameters.VfxId);
    }

    protected override void OnDestroyed() => ending.Dispose();
}

/// <summary>A spawned effect that loops until its event comes, plays out and destroys itself.</summary>
public sealed class VfxSpawnableChannelling : BaseSpawnableMatchVfx, INotificationReceiver
{
    bool isChannelling;

    public void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (isChannelling)
            ChannellingJumpMarker.Check(origin, notification);
    }

    protected override void OnActivateTriggered()
    {
        isChannelling = true;
        this.GetComponent<TimelinePlayer>()?.Play();
    }

    protected override void OnDeactivateTriggered()
    {
        isChannelling = false;
        Watcher.When(() => this.GetComponent<TimelinePlayer>().IsFinished(), SceneObject.Destroy).AddTo(this);
    }
}
