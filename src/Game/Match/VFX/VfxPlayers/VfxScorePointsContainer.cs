/*
 * Runs a group of VfxScorePointsAction numbers that land in one counter, which alone raises the
 * score. SetupAsIndex places the numbers and the counter, and AddToDirector then queues their
 * timelines and starts the watchers that link them. Each number adds its points as it is hidden,
 * and once none is left the counter is let go to the score. The effect ends when the counter is
 * hidden.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>Points from several sources, which gather in a counter that then flies to the score.</summary>
public sealed class VfxScorePointsContainer : BaseMatchVfx, IPropertyTableSetter
{
    public Transform? container;
    public ITemplate<VfxScorePointsAction>? singleScoreVfx;
    public VfxScorePointsAction? counterVfx;

    /// <summary>Holds every number at its source until all have appeared.</summary>
    public bool waitForAllToSpawn = true;

    /// <summary>Seconds between one number's release and the next; below zero, each one's blocking time.</summary>
    public float goToCounterCascadingTime = -1;
    public SoundEvent? onBeforeStartAudio;

    /// <summary>
    /// Holds the watchers and release timers of the current play; the next AddToDirector clears
    /// them.
    /// </summary>
    readonly CompositeDisposable watchers = [];
    /// <summary>
    /// Keeps the source's index beside each number, since sources that stay put are left out and
    /// the position in this list can differ.
    /// </summary>
    readonly List<(VfxScorePointsAction Number, int Index)> singles = [];
    bool isReady;

    public override TimelinePlayer? PlayableDirector => null;

    /// <summary>
    /// A setup that returned early leaves isReady false, so the effect ends at once instead of
    /// waiting for a counter that never plays.
    /// </summary>
    protected override bool EndsWhenShown => !isReady;

    public override void AddToDirector(IScenePlayableDirector director)
    {
        watchers.Clear();
        if (!isReady || counterVfx is not { } counter)
            return;

        var counterEntry = counter.MakePlayableGraphEntry(director);
        counterEntry?.PostOnStart(onBeforeStartAudio, this);
        director.AddPlayableGraphEntry(counterEntry);
        foreach (var (single, _) in singles)
        {
            // A number being hidden is the sign that it has landed. A counter that starts at 2 and
            // takes in 3 and 4 shows 5, then 9.
            watchers.Add(Watcher.When(() => !single.IsShown(), () => counter.DisplayedScore += single.DisplayedScore));
            director.AddPlayableGraphEntry(single.MakePlayableGraphEntry(director));
        }

        // Numbers already hidden count as ready, so one that ended early can't hold up the others.
        if (waitForAllToSpawn)
            watchers.Add(
                Watcher.When(
                    () => singles.TrueForAll(single => single.Number.IsWaiting || !single.Number.IsShown()),
                    ReleaseInTurn
                )
            );
        // Also holds when no number flies at all, so the counter is then released on the first
        // polled frame.
        watchers.Add(
            Watcher.When(
                () => !singles.Exists(single => single.Number.IsShown()),
                () => counter.AddRemovalToDirector(director)
            )
        );
        DisposeWhen(() => !counter.IsShown());
    }

    protected override async Task SetupAsIndex(Parameters parameters, int index)
    {
        isReady = false;
        singles.Clear();
        if (
            singleScoreVfx is null
            || container is null
            || counterVfx is null
            || parameters.GetParam<ScoreIncrement>(VFXParameters.ScoreIncrement) is not { } increment
            || parameters.GetParam<NumberChangeViewModel>(VFXParameters.ViewModel) is null
        )
            return;

        parameters[VFXParameters.IsScoringContainer] = true;
        var multiplier = Expose(parameters, index).GetCard(ExposedPropertyKeys.CardProperty.MultiplierCard, index);
        var numbers = VfxParts.Show(container, increment.Sources.Count, singleScoreVfx);
        // Gathering needs a second slot, because FindEnd reads SourceSlots[1]. The first source
        // stands for them all.
        var canGather = increment.Sources[0].SourceSlots.Count >= 2;
        if (!canGather)
            GameLogger.Error(
                "VfxScorePointsContainer can't be used with score increments that only have 1 source slot!",
                this
            );

        Vector3? gatherAt = null;
        var stayingPoints = 0;
        foreach (var (i, source) in increment.Sources.Index())
        {
            // A source whose slots are all the same has nowhere to fly. Its points go straight
            // into the counter: slots A, A worth 2 start it at 2, while slots A, B worth 3 send
            // out a number.
            if (!canGather || source.SourceSlots.TrueForAll(slot => slot == source.SourceSlots[0]))
            {
                stayingPoints += canGather ? source.Amount : 0;
                numbers[i].SetActive(false);
                continue;
            }

            // The last flying source decides where the counter starts.
            gatherAt = FindEnd(parameters, source)?.Position ?? Vector3.Zero;
            // Setup comes first because it aims the number at the score; SetupPositions then
            // redirects it to the gathering point.
            await SetupSingle(numbers[i], parameters, i);
            numbers[i]
                .SetupPositions(
                    FindStart(parameters, increment, source, multiplier)?.Position ?? Vector3.Zero,
                    gatherAt.Value
                );
        }

        // The counter's setup sets its displayed score and clears IsChannelling, so both are
        // assigned after it.
        await counterVfx.ShowAndSetup(parameters, index);
        (counterVfx.DisplayedScore, counterVfx.IsChannelling, counterVfx.IncrementScore) = (stayingPoints, true, true);
        if (gatherAt is { } start)
            counterVfx.FlyToScoreFrom(start);
        isReady = true;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        watchers.Dispose();
    }

    /// <summary>
    /// Prefers the first source character's card, with the discard if that card isn't found.
    /// Without a valid character it uses the first slot: the card in it when a character scored,
    /// otherwise the slot's card position. A missing slot falls back on the multiplier card, then
    /// the discard.
    /// </summary>
    static Transform? FindStart(
        Parameters parameters,
        ScoreIncrement increment,
        ScoreSource source,
        BaseCardViewModel? multiplier
    )
    {
        var discard = parameters.GetDiscard(increment.IsPlayer);
        if (source.SourceCharacters is [{ IsValid: true } first, ..])
            return parameters.GetCardAnywhere(first, includeOutOfPlay: true)?.Transform ?? discard;
        if (parameters.GetSlot(source.SourceSlots[0]) is not { } slot)
            return multiplier?.Transform ?? discard;

        var card = increment.Character is null ? null : slot.GetCardInSlot(increment.IsPlayer);
        return card?.Transform ?? slot.GetCardTransform();
    }

    /// <summary>
    /// Ends at the second source character's card, or else at the second slot, so the source must
    /// have two slots. The caller turns null into the world's origin.
    /// </summary>
    static Transform? FindEnd(Parameters parameters, ScoreSource source)
    {
        var card = source.SourceCharacters is [_, { IsValid: true } second, ..]
            ? parameters.GetCardAnywhere(second, includeOutOfPlay: true)
            : null;
        return card?.Transform ?? parameters.GetSlot(source.SourceSlots[1])?.GetCardTransform();
    }

    async Task SetupSingle(VfxScorePointsAction single, Parameters parameters, int index)
    {
        // Must finish before the flags are set, as it resets IsChannelling. IncrementScore is off
        // because the counter adds the sum.
        await single.Setup(parameters, index);
        (single.IsChannelling, single.IncrementScore) = (waitForAllToSpawn, false);
        singles.Add((single, index));
    }

    void ReleaseInTurn()
    {
        foreach (var (single, index) in singles)
        {
            PlayableAssetUtils.IsBlocking(single.PlayableDirector?.Timeline, out var blockTime);
            // With a cascading time of 0.25, the numbers at index 0 and 2 leave after 0 and 0.5
            // seconds. A gap left by a source that stays put still takes up its time.
            var delay = index * (goToCounterCascadingTime < 0 ? blockTime : goToCounterCascadingTime);
            if (delay > 0)
                watchers.Add(Streams.Timer(TimeSpan.FromSeconds(delay)).Subscribe(_ => single.IsChannelling = false));
            else
                single.IsChannelling = false;
        }
    }
}
