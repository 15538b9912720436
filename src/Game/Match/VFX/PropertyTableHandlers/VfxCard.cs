using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Lifts a live card into an effect so that the timeline can move it, and gives it back afterwards.</summary>
public sealed partial class VfxCard : BasePropertyTableHandler
{
    /// <summary>Where a taken card is placed.</summary>
    public Transform container = null!;

    /// <summary>Between this object and the container; it takes the card's scale and lays the card flat.</summary>
    public Transform adjustTransform = null!;
    public CardProperty cardProperty = CardProperty.StartCard;
    public TakeType takeType;

    /// <summary>Whether a whole card gets its old pose back; visuals always do.</summary>
    public bool resetAfter = true;

    /// <summary>Is put where the card was taken.</summary>
    public Transform? initialTransform;

    /// <summary>Is put where the card is to go.</summary>
    public Transform? targetTransform;

    /// <summary>Follows a card that is not taken.</summary>
    public bool syncToCardPosition = true;

    /// <summary>Gives a followed hand card the effect's scale, rather than the other way round.</summary>
    public bool applyScaleToCard;

    /// <summary>Links the card that shares a slot with the named one.</summary>
    public bool useOtherCardInSlot;

    readonly CompositeDisposable references = [];

    [Inject(Optional = true)]
    IBoardCardLocator? boardCardLocator = null;

    BaseCardViewModel? linkedCard;
    IDisposable? loan;
    Vector3? targetLossyScale;

    public enum TakeType
    {
        FullCard,
        WholeCard,
        DoNotTake,
    }

    public enum PlayableDirectorLocation
    {
        FullCard,
        PowerStat,
        CostStat,
        AffectedStat,
    }

    public enum Stat
    {
        Power,
        Cost,
        Both,
    }

    /// <summary>Where the stat is that the resolving ability changes.</summary>
    public PlayableDirectorLocation AffectedStatLocation { get; private set; }

    public Transform? LinkedTransform =>
        takeType == TakeType.WholeCard ? linkedCard.OrNull()?.Transform : linkedCard.OrNull()?.VisualsTransform;

    public FullCardViewModel? FullCard => linkedCard.OrNull()?.FullCard;

    public static PlayableDirectorLocation StatToPlayableDirectorLocation(Stat stat) =>
        stat switch
        {
            Stat.Power => PlayableDirectorLocation.PowerStat,
            Stat.Cost => PlayableDirectorLocation.CostStat,
            _ => PlayableDirectorLocation.FullCard,
        };

    public CardStatViewModel? GetStat(Stat stat) => GetStatFromLocation(StatToPlayableDirectorLocation(stat));

    public CardStatViewModel? GetStatFromLocation(PlayableDirectorLocation location) =>
        location switch
        {
            PlayableDirectorLocation.PowerStat => FullCard?.GetCardBase()?.PowerStat,
            PlayableDirectorLocation.CostStat => FullCard?.GetCardBase()?.BloodStat,
            _ => null,
        };

    public TimelinePlayer? GetPlayableDirectorFromLocation(PlayableDirectorLocation location) =>
        location == PlayableDirectorLocation.FullCard
            ? FullCard?.GetComponent<TimelinePlayer>()
            : GetStatFromLocation(location)?.GetComponent<TimelinePlayer>();

    /// <summary>Loads a timeline into one of the card's players, and gives that player if there is one.</summary>
    public TimelinePlayer? PlayTimelineOnPlayableDirector(
        SceneObject source,
        PlayableDirectorLocation location,
        Timeline? timeline,
        float speed = 0
    )
    {
        if (GetPlayableDirectorFromLocation(location) is not { } player)
            return null;

        GetStatFromLocation(location)?.WaitForTimeline(source);
        player.Timeline = timeline;
        if (speed != 0)
            player.Speed = speed;
        return player;
    }

    public override void RegisterPlayableGraphEntry(PlayableGraphEntry entry) =>
        entry.Options.BeforeStartAction += TakeLinkedCard;

    public override void Dispose()
    {
        Unlink();
        base.Dispose();
    }

    protected internal override void SetExposedPropertyTable(IReferenceTable table, int index)
    {
        if (index < 0)
            return;

        Unlink();
        var card = table.GetCard(cardProperty, index);
        if (useOtherCardInSlot)
            card = OtherCardInSlot(card);

        if (card is null)
            GameLogger.Warning($"Could not find card {cardProperty.ToPropertyName(index)}", this);
        else if (card.IsSpawned())
            linkedCard = card;

        if (takeType != TakeType.DoNotTake)
            linkedCard?.NewReference().AddTo(references);
    }

    protected internal override void SetParameters(Parameters parameters, int index)
    {
        if (index < 0)
            return;

        if (parameters.GetParam<ActiveAbility>(VFXParameters.ActiveAbility) is { } ability)
            AffectedStatLocation = ability.AffectedStat switch
            {
                StatType.Power => PlayableDirectorLocation.PowerStat,
                StatType.Blood => PlayableDirectorLocation.CostStat,
                _ => PlayableDirectorLocation.FullCard,
            };

        if (targetTransform is not null)
            PlaceTarget(targetTransform, parameters, index);
    }

    protected override void OnEnabled() => TakeLinkedCard();

    protected override void OnDisabled() => ReleaseLinkedCard();

    BoardCardViewModel? OtherCardInSlot(BaseCardViewModel? card) =>
        card is BoardCardViewModel { Model: { SlotID: { } slotId } model }
            ? boardCardLocator?.GetBoardCard(slotId, !model.IsPlayerCard)
            : null;

    void Unlink()
    {
        ReleaseLinkedCard();
        linkedCard = null;
    }

    void ReleaseLinkedCard()
    {
        loan?.Dispose();
        loan = null;
        references.Clear();
    }
}
