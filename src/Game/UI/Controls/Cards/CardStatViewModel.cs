/*
 * Draws one figure of a card and delays its change until the matching animation plays. Transition
 * keeps the new model in nextModel and queues a rising or falling timeline with the scene
 * director. ApplyNextModel then makes it the Model, prompted by an UpdateModelMarker or by the
 * director finishing, and OnModelChanged redraws the figure and clears nextModel. Without a scene
 * director, or on an inactive object, a changed number is shown at once.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A card's cost or power. In a match a change waits in the timeline queue, in step with the effect that caused it.</summary>
public sealed class CardStatViewModel : AnimatedViewModel<CardStatModel>, INumberChangeContainer, INotificationReceiver
{
    /// <summary>
    /// The share of black mixed in: a colour channel of 1 falls to 0.4.
    /// </summary>
    const float Darkening = 0.6f;

    public SceneObject? highlight;
    public Label? statText;
    public Transform? scaleTransform;
    public SceneObject? ftueHighlight;
    public SceneObject? visualsContainer;
    public SceneObject? cardStatsTooltipText;

    /// <summary>For a stat where lower is better.</summary>
    public bool invertColours;
    public Colour boostedStatColour = Colour.Green;
    public Colour nerfedStatColour = Colour.Red;
    public Colour normalStatColour = Colour.White;
    public TimelinePlayer? playableDirector;
    public Timeline? increasePlayable;
    public Timeline? decreasePlayable;

    readonly SerialDisposable tutorialHighlight = new();

    [Inject(Optional = true)]
    IScenePlayableDirector? scenePlayableDirector = null;

    [Inject(Optional = true)]
    IBoardCardLocator? boardCardLocator = null;

    [Inject(Optional = true)]
    IHandCardLocator? handCardLocator = null;

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>
    /// The change accepted but not yet drawn; null when nothing is pending.
    /// </summary>
    CardStatModel? nextModel;
    SceneObject? waitForTimelineGo;
    bool darkenStat;

    public CardStatModel? NextModel => nextModel ?? Model;
    public Label? StatText => statText;
    public Transform? ScaleTransform => scaleTransform;

    /// <summary>
    /// Read from the label, so it is the number on screen and not the one in Model. Null without a
    /// label or with text that is no integer, and then any new value counts as a change.
    /// </summary>
    int? ShownNumber => int.TryParse(statText?.Text, out var number) ? number : null;

    public void SetNextModel(CardStatModel? model) => nextModel = model;

    /// <summary>Makes the next change of the number wait for that object's timeline.</summary>
    public void WaitForTimeline(SceneObject? effect) => waitForTimelineGo = effect;

    public void DarkenStat(bool darken)
    {
        // Kept in a field so that later redraws through ColourOf stay dark too.
        darkenStat = darken;
        statText?.Colour = ColourOf(Model);
    }

    /// <summary>
    /// Falls back on the number on screen, not on Model, when nothing is pending.
    /// </summary>
    public int GetNextNumber() => nextModel?.Value ?? GetCurrentNumber();

    public int GetCurrentNumber() => ShownNumber ?? 0;

    public Colour GetCurrentColour() => statText?.Colour ?? normalStatColour;

    public Colour GetNextColour() => ColourOf(NextModel);

    public void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (notification is UpdateModelMarker)
            ApplyNextModel();
    }

    protected override Task Transition(CardStatModel newModel)
    {
        var changes = ShownNumber != newModel.Value;
        // Nothing to animate: the object is inactive, or the number is the same and no protection
        // has acted. The model is applied directly.
        if (!SceneObject.ActiveInHierarchy || !changes && newModel.StatsProtectedVfxId is null)
        {
            Model = newModel;
            return Task.CompletedTask;
        }

        // The label is left alone until the timeline reaches its marker. If only a protection
        // acted, nothing is queued and the model waits for the next marker or the director's
        // finish.
        nextModel = newModel;
        StoreModel(newModel);
        // Compared with the number on screen: going from 3 to 5 plays the increase, from 3 to 2
        // the decrease.
        if (changes)
            QueueNumberChange(rising: newModel.Value >= GetCurrentNumber());
        return Task.CompletedTask;
    }

    /// <summary>
    /// Applies a model that no marker has delivered, so the number catches up once the timelines
    /// are over.
    /// </summary>
    protected override void OnStart() =>
        scenePlayableDirector?.OnFinishedPlaying.Subscribe(_ => ApplyNextModel()).AddTo(this);

    protected override void OnModelChanged(CardStatModel model)
    {
        // This model supersedes a pending one. Clearing it makes a queued entry's validity check
        // fail and leaves ApplyNextModel with nothing to do.
        nextModel = null;
        highlight?.SetActive(model.ShouldHighlight);
        visualsContainer?.SetActive(!model.IsObscured);
        statText?.SetActive(!model.IsObscured);
        statText?.Text = $"{model.Value}";
        statText?.Colour = ColourOf(model);
        cardStatsTooltipText?.SetActive(model.DisplayTooltips);

        // Dropped before subscribing again, so the previous model's tutorial stages cannot switch
        // the highlight of this one.
        tutorialHighlight.Disposable = null;
        if (ftueHighlight is not null)
            tutorialHighlight.Disposable = model
                .FtueStagesModel?.MakeActiveObservable(ftueService.CompletedMatchStages)
                .Subscribe(ShowTutorialHighlight);
        // Played when the model is drawn and not when it arrives, which keeps the effect in step
        // with the number.
        if (!string.IsNullOrEmpty(model.StatsProtectedVfxId))
            FindCardView(model.CharacterRef)?.PlayStatProtectedVfx(model.StatsProtectedVfxId);
    }

    protected override void OnDestroyed() => tutorialHighlight.Dispose();

    // An effect may have borrowed this figure's card, and then the card's view is no longer above it.
    BaseCardViewModel? FindCardView(CharacterRef? card) =>
        this.GetComponentInParent<BaseCardViewModel>()
        ?? (BaseCardViewModel?)boardCardLocator?.GetBoardCard(card)
        ?? handCardLocator?.GetHandCard(card);

    void ShowTutorialHighlight(bool show)
    {
        ftueHighlight?.SetActive(show);
        // The tutorial shows a figure that was hidden. Ending the highlight does not hide it
        // again.
        if (show)
            this.SetActive(true);
    }

    /// <summary>
    /// Equal values give the normal colour. For a cost with invertColours set and a base of 3, a
    /// value of 2 counts as boosted and 4 as nerfed; without the flag it is the other way round.
    /// </summary>
    Colour ColourOf(CardStatModel? model)
    {
        var colour =
            model is null || model.Value == model.BaseValue ? normalStatColour
            : (model.Value > model.BaseValue) != invertColours ? boostedStatColour
            : nerfedStatColour;
        return darkenStat ? Colour.Lerp(colour, Colour.Black, Darkening) : colour;
    }

    void QueueNumberChange(bool rising)
    {
        if (scenePlayableDirector is null)
        {
            ApplyNextModel();
            return;
        }

        // The check runs against the field as it is later, so an entry whose change has already
        // been drawn is no longer valid.
        var options = new ScenePlayableDirectorPlayOptions
        {
            WaitForTimelineGo = waitForTimelineGo,
            IsValidCheck = () => nextModel is not null,
        };
        scenePlayableDirector.AddPlayableGraphEntry(
            scenePlayableDirector.MakePlayableGraphEntry(
                playableDirector,
                rising ? increasePlayable : decreasePlayable,
                options
            )
        );
        // The wait holds for one queued change, so a later one does not depend on an old effect.
        waitForTimelineGo = null;
    }

    void ApplyNextModel()
    {
        // The marker and the finish of playback can both arrive; the second finds null and does
        // nothing.
        if (nextModel is not null)
            Model = nextModel;
    }
}
