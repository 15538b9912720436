/*
 * Flies a number from its source to the score widget and queues the new score there as it lands.
 * SetupAsIndex picks the source by index, aims the flight and stores both scores;
 * IncrementScoringWidget uses them later. VfxScorePointsContainer drives the same class through
 * IsChannelling, IsWaiting and IncrementScore, to hold numbers in their loop and to choose which
 * of them counts.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>One number of points that flies from where it was earned to its side's score.</summary>
public sealed class VfxScorePointsAction : BaseMatchVfx, IPropertyTableSetter
{
    public PointsVfxObject? pointsVfxObject;
    public Transform? startTransform;
    public Transform? targetTransform;
    public bool evaluateAtStart;
    public VfxAudioScorePoints? vfxAudio;

    /// <summary>
    /// Holds one highlight subscription at a time: assigning another disposes the one before it.
    /// </summary>
    readonly SerialDisposable highlightHold = new();
    NumberChangeViewModel? scoringWidget;
    IObservable<bool>? blockOnHighlight;
    /// <summary>
    /// The total of the side that scored, with the other side's in otherScore; TakeScores sorts
    /// them.
    /// </summary>
    int affectedScore;
    int otherScore;
    bool isPlayer;

    /// <summary>While set, the timeline loops at its jump marker.</summary>
    public bool IsChannelling { get; set; }

    /// <summary>Whether landing makes the score count.</summary>
    public bool IncrementScore { get; set; } = true;

    /// <summary>Whether the timeline has reached its loop.</summary>
    public bool IsWaiting { get; private set; }

    public int DisplayedScore
    {
        get => pointsVfxObject?.DisplayedScore ?? 0;
        set => pointsVfxObject?.DisplayedScore = value;
    }

    protected override bool CanSkip => false;

    /// <summary>
    /// Moves the number itself as well as the start anchor, so that it already stands at its source
    /// before the timeline runs.
    /// </summary>
    public void SetupPositions(Vector3 start, Vector3 end)
    {
        startTransform?.Position = start;
        pointsVfxObject?.Transform.Position = start;
        targetTransform?.Position = end;
    }

    /// <summary>Aims at the score. That is drawn by another camera, so the aim is where the world's camera sees it.</summary>
    public void FlyToScoreFrom(Vector3 start)
    {
        if (!scoringWidget.Exists())
            return;

        var end = scoringWidget.Transform.Position;
        if (scoringWidget.Transform is RectTransform && Camera.Main is { } camera)
        {
            // Goes through screen coordinates: the widget's own camera gives the pixel, and the
            // main camera turns it back into a world point. The Z taken from the start is its
            // distance from the main camera, so a start 10 units away gives an end at depth 10,
            // and the number flies at a constant depth. A widget outside a canvas is aimed at
            // directly.
            var onScreen = RectGeometry.WorldToScreen(end, scoringWidget.CanvasCamera());
            end = camera.ScreenToWorldPoint(onScreen.WithZ(camera.WorldToScreenPoint(start).Z));
        }

        SetupPositions(start, end);
    }

    /// <summary>The timeline calls this as the number lands.</summary>
    public void IncrementScoringWidget()
    {
        if (!scoringWidget.Exists() || !IncrementScore)
            return;

        var change = isPlayer ? vfxAudio?.audioOnIncreasePlayer : vfxAudio?.audioOnIncreaseOpponent;
        var tick = isPlayer ? vfxAudio?.audioTickPlayer : vfxAudio?.audioTickOpponent;
        // Queues totals, not the amount on show: with scores of 12 for the player and 9 for the
        // opponent, a number of the opponent's queues 9 and 12.
        scoringWidget
            .QueueModel(
                new(affectedScore, otherScore)
                {
                    OnIncreaseAudio = change,
                    OnDecreaseAudio = change,
                    OnTickUpAudio = tick,
                    OnTickDownAudio = tick,
                }
            )
            .Forget();
    }

    public override PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director)
    {
        var entry = base.MakePlayableGraphEntry(director);
        entry?.Options.UseRealBlockTime = true;
        return entry;
    }

    public override void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        base.OnNotify(origin, notification);
        // Becomes false again at the next jump marker once IsChannelling is off, as the timeline
        // then runs on past it.
        if (notification is ChannellingJumpMarker)
            IsWaiting = IsChannelling && ChannellingJumpMarker.Check(origin, notification);
        else if (notification is BlockHereMarker)
            HoldWhileHighlighted(origin);
    }

    /// <summary>
    /// Only lets go of the loop, so the number still plays its flight to the end.
    /// </summary>
    public override void AddRemovalToDirector(IScenePlayableDirector director) => IsChannelling = false;

    public override void Dispose()
    {
        // Drops the subscription but keeps the holder usable for another play; OnDestroyed
        // disposes the holder itself.
        highlightHold.Disposable = null;
        base.Dispose();
    }

    protected override async Task SetupAsIndex(Parameters parameters, int index)
    {
        await base.SetupAsIndex(parameters, index);
        (IsChannelling, IsWaiting) = (false, false);
        scoringWidget = parameters.GetParam<NumberChangeViewModel>(VFXParameters.ViewModel);
        if (
            PlayableDirector is not { } player
            || scoringWidget is null
            || parameters.GetParam<ScoreIncrement>(VFXParameters.ScoreIncrement) is not { } increment
        )
            return;

        blockOnHighlight = parameters.GetParam<IObservable<bool>>(VFXParameters.BlockOnHighlight);
        Expose(parameters, index);
        player.RebuildGraph();

        // The index must lie within the increment's sources, as it picks the one whose amount and
        // start are used.
        var source = increment.Sources[index];
        DisplayedScore = source.Amount;
        FlyToScoreFrom(FindStart(parameters, increment, source)?.Position ?? Vector3.Zero);
        TakeScores(parameters, increment);
        if (evaluateAtStart)
            ShowFirstFrame();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        highlightHold.Dispose();
    }

    static Transform? FindStart(Parameters parameters, ScoreIncrement increment, ScoreSource source)
    {
        // Starts from the last source slot: at the scoring character's card if there is one,
        // otherwise at the slot's card position. With no slot, or when the lookup finds nothing,
        // the side's discard is the start.
        var slotId = source.SourceSlots.LastOrDefault();
        var start =
            string.IsNullOrEmpty(slotId) ? null
            : increment.Character is { } scorer ? parameters.GetCardAnywhere(scorer)?.Transform
            : parameters.GetSlot(slotId)?.GetCardTransform();
        return start ?? parameters.GetDiscard(increment.IsPlayer);
    }

    void TakeScores(Parameters parameters, ScoreIncrement increment)
    {
        var own = parameters.GetParam<int>(VFXParameters.PlayerScore);
        var theirs = parameters.GetParam<int>(VFXParameters.OpponentScore);
        isPlayer = increment.IsPlayer;
        (affectedScore, otherScore) = isPlayer ? (own, theirs) : (theirs, own);
    }

    /// <summary>
    /// The first false is still passed on before the stream ends, so it resumes the player and
    /// finishes the wait. With no observable, nothing is paused.
    /// </summary>
    void HoldWhileHighlighted(TimelinePlayer player) =>
        highlightHold.Disposable = blockOnHighlight
            ?.TakeUntil(isHighlighted => !isHighlighted)
            .Subscribe(isHighlighted =>
            {
                if (isHighlighted)
                    player.Pause();
                else
                    player.Resume();
            });
}
