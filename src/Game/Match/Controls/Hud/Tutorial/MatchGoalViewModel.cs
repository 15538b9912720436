/*
 * Transition compares the new model with the stored one to see whether a goal appears or has just
 * been met, then shows the panel, plays the completion or hides it. OnModelChanged only fills in
 * the text, image and button. isCompleted lasts across transitions, so a goal that was ticked off
 * stays hidden until a model without a goal clears it.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The goal that a scripted match sets.</summary>
public sealed class MatchGoalModel
{
    public MatchGoalModel() { }

    public MatchGoalModel(GameModel game)
    {
        // Looked up before the goal itself, so it may be set even when Show stays false.
        MatchGoalCompletedStage = game.State.FtueStage.Find(stage => stage.CompleteMatchGoal);
        if (game.State.MatchGoal is not { } goal)
            return;

        Show = true;
        TextLocId = goal.LocId;
        SlotToHighlight = goal.OnPressSlotHighlight;
        DelaySeconds = goal.DelaySeconds;
        GoalImageId = goal.GoalImageId;
    }

    public bool Show { get; init; }
    public string? TextLocId { get; init; }
    public IReadOnlyList<string> SlotToHighlight { get; init; } = [];
    public float DelaySeconds { get; init; }
    public string? GoalImageId { get; init; }
    public FtueStage? MatchGoalCompletedStage { get; init; }
    public bool Interactable => SlotToHighlight.Count > 0;
}

/// <summary>Shows the goal, flashes its slots when pressed, and ticks it off when it is met.</summary>
public sealed class MatchGoalViewModel : AnimatedViewModel<MatchGoalModel>
{
    public DoTweenSetActive? rootDoTweenObject;
    public ServerLocaliseText? serverLocText;
    public Button? button;

    /// <summary>Seconds for which a new goal holds the match.</summary>
    public float waitTime;
    public float hintDuration = 3;
    public float completionAnimationWaitTime = 1;
    public SceneObject? goalImageContainer;
    public Image? goalImage;
    public IdToSpriteMapping? goalImageMapping;
    public DoTweenSetActive? isCompletedDoTweenSetActive;
    public SoundEvent? princeAudio;
    public SoundEvent? knightAudio;
    public SoundEvent? mostPointsAudio;

    [Inject]
    ISlotLocator slotLocator = null!;

    [Inject]
    IFtueService ftueService = null!;

    bool isCompleted;

    public void OnButtonPressed()
    {
        foreach (var slotId in Model?.SlotToHighlight ?? [])
            slotLocator
                .GetSlot(slotId)
                ?.GetSlot()
                .FlashFtueHighlight(TimeSpan.FromSeconds(hintDuration), default)
                .Forget();
    }

    protected override void OnStart() => Forward(button, _ => OnButtonPressed);

    protected override void OnModelChanged(MatchGoalModel model)
    {
        serverLocText?.SetKey(model.TextLocId);
        button?.Interactable = model.Interactable;
        goalImage?.Sprite = goalImageMapping?.GetDataForId(model.GoalImageId ?? "");
        goalImageContainer?.SetActive(!string.IsNullOrEmpty(model.GoalImageId));
    }

    protected override async Task Transition(MatchGoalModel newModel)
    {
        // Model still holds the former state here, because StoreModel runs near the end. A goal
        // that was already showing does not appear again.
        var appears = newModel.Show && Model is not { Show: true };
        var justCompleted =
            !isCompleted
            && newModel.MatchGoalCompletedStage is { } stage
            && ftueService.CheckCompletedStage(stage.StageId);
        // When the stage is first found complete, both flags are true. At the next state with the
        // same goal justCompleted is false and isCompleted stays true, so neither branch below
        // shows the panel again.
        isCompleted = justCompleted || (isCompleted && newModel.Show);

        if (appears && newModel.DelaySeconds > 0)
            await Wait.Seconds(newModel.DelaySeconds, DestroyToken);
        // The panel is hidden before its contents change, so the old goal does not turn blank in
        // view.
        if (!newModel.Show)
            await HidePanel();

        OnModelChanged(newModel);
        // The completion is not awaited and lets the match go on, while the panel's first
        // appearance does hold the transition.
        if (newModel.Show && justCompleted)
            PlayCompletion().Forget();
        else if (newModel.Show && !isCompleted)
            await rootDoTweenObject.DoTweenSetActive(true);

        StoreModel(newModel);
        if (appears && waitTime > 0)
            await Announce(newModel.GoalImageId ?? "");
    }

    /// <summary>
    /// The tick is reset only after the panel has gone, so the player does not see it vanish.
    /// </summary>
    async Task HidePanel(float delay = 0)
    {
        await rootDoTweenObject.DoTweenSetActive(false, delay);
        isCompletedDoTweenSetActive.DoTweenSetActive(false).Forget();
    }

    async Task PlayCompletion()
    {
        await isCompletedDoTweenSetActive.DoTweenSetActive(true);
        await HidePanel(completionAnimationWaitTime);
    }

    /// <summary>
    /// The first match wins, so an id with both words plays princeAudio, and an id with neither, or
    /// no image, plays mostPointsAudio. The sound is skipped while the panel is animating, but the
    /// wait of waitTime seconds applies either way.
    /// </summary>
    Task Announce(string imageId)
    {
        var sound =
            imageId.Contains("prince", StringComparison.Ordinal) ? princeAudio
            : imageId.Contains("knight", StringComparison.Ordinal) ? knightAudio
            : mostPointsAudio;
        if (rootDoTweenObject is not { IsAnimating: true })
            sound?.Post(this);
        return Wait.Seconds(waitTime, DestroyToken);
    }
}
