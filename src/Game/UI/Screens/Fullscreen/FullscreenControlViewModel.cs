/*
 * Shows and hides one inspected card, either at once with Show or animated with ShowAnim. Both
 * start by ending the animation under way, and share the showing flag, which holds the state aimed
 * for rather than the one reached. OnModelChanged fills the labels and picks the full card or the
 * asset view, but does not change visibility, so callers assign the model and then show it. A
 * press on the close button and a click on the rotator both end in Close.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.CardViewer;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The core of every screen that inspects one card: the card large, its labels, and a way to turn and close it.</summary>
public sealed partial class FullscreenControlViewModel : ViewModel<FullscreenControlModel>
{
    /// <summary>Everything that is shown; active only while the control shows.</summary>
    public SceneObject? root;
    public AssetViewModel? assetViewModel;
    public FullCardViewModel? fullCard;
    public SceneObject? closeButtonContainer;
    public Button? closeButton;
    public CardDetailsViewModel? cardDetails;
    public CardUpgradeDetailsViewModel? cardUpgradeDetails;
    public CardLevelTextViewModel? cardLevelText;
    public CardRarityTextViewModel? cardRarityText;
    public SceneObject? editionContainer;
    public ServerLocaliseText? editionText;
    public DragRotator? dragRotator;
    public List<BaseTween> enterTween = [];
    /// <summary>
    /// Leaves the card's position and scale to the timelines: neither TweenCard nor TakeShownPose
    /// touches them when this is set.
    /// </summary>
    public bool disableGenericCardTweens;
    public float cardTweenDuration = 0.2f;
    public Ease cardTweenEase = Ease.InOutQuad;
    public Vector3 fullStartCardScale = Vector3.One;
    public Vector3 fullEndCardScale = new(120);
    public TweenPlayer? enterTimeline;
    public TweenPlayer? exitTimeline;
    public bool evaluateExitBeforeEnter;
    public SoundEvent? openAudio;
    public SoundEvent? closeAudio;

    readonly LatestRun animation = new();
    bool showing;

    /// <summary>
    /// True from the start of ShowAnim until its last steps, which also run when the animation is
    /// cut short.
    /// </summary>
    public bool Animating { get; private set; }
    public FullCardViewModel? FullCard => fullCard;
    public DragRotator? DragRotator => dragRotator;

    /// <summary>Shows or hides it at once.</summary>
    public void Show(bool show)
    {
        // Comes before root is touched, because a hide that is cut short still deactivates root in
        // its last steps and could undo a show.
        animation.Cancel();
        showing = show;
        root?.SetActive(show);
        dragRotator?.SetActive(show);
        if (show)
            TakeShownPose();
    }

    /// <summary>With a source, the card grows out of that card and shrinks back into it.</summary>
    public async Task ShowAnim(bool show, Transform? sourceCard = null)
    {
        // Compares with the state aimed for, so a repeated call returns at once even while the
        // first animation is still running. Awaiting it does not wait for that animation.
        if (show == showing)
            return;

        // An animation under way runs its last steps inside this call.
        var token = animation.Begin();
        (showing, Animating) = (show, true);
        dragRotator?.SetActive(show);
        // The earlier run has ended by now, so its deactivation of root cannot undo this. When
        // hiding, root stays active until the animation is over, or there would be nothing to see.
        if (show)
            root?.SetActive(true);
        if (show && evaluateExitBeforeEnter)
            exitTimeline?.GoToEnd();
        (show ? openAudio : closeAudio)?.Post(this);

        (show ? exitTimeline : enterTimeline)?.Kill();
        var timeline = show ? enterTimeline : exitTimeline;
        timeline?.Restart();
        var cardTween = TweenCard(show, sourceCard);
        // The enter tweens take no token, so WaitAsync is what lets a cancelled run stop waiting
        // for them. The cancellation is suppressed so that the clean-up below runs in that case
        // too. Without a card tween and a timeline, the condition is false at once and only the
        // enter tweens are awaited.
        await Wait.All([
                .. enterTween.Select(tween => tween.Play(show)),
                Wait.While(() => cardTween?.IsPlaying == true || timeline?.IsPlaying == true, token),
            ])
            .WaitAsync(token)
            .SuppressCancellation();

        // After a cancellation the tween may still be moving the card, and would fight the run
        // that replaces this one.
        cardTween?.Kill();
        if (!show)
            root.OrNull()?.SetActive(false);
        Animating = false;
    }

    protected override void OnStart()
    {
        closeButton?.Clicked.Subscribe(_ => Close()).AddTo(this);
        dragRotator?.OnClick.Subscribe(_ => Close()).AddTo(this);
    }

    protected override void OnModelChanged(FullscreenControlModel model)
    {
        closeButtonContainer?.SetActive(model.ShowCloseButton);
        cardDetails?.SetActive(model.FullCardModel is not null);
        cardDetails?.Model = model.CardDetailsModel;
        cardUpgradeDetails?.Model = model.CardUpgradeDetailsModel;
        cardLevelText?.SetActive(model.ShowCardLevel);
        cardLevelText?.Model = model.CardLevelTextModel;
        cardRarityText?.SetActive(model.CardRarityTextModel is not null);
        cardRarityText?.Model = model.CardRarityTextModel;
        editionContainer?.SetActive(model.FullCardModel is { BaseId.Length: > 0 });
        editionText?.SetKey(model.FullCardModel?.BaseId);

        // The two stand in the same place.
        assetViewModel?.SetActive(fullCard is null || model.FullCardModel is null);
        assetViewModel?.Model = model.AssetModel;
        fullCard?.SetActive(model.FullCardModel is not null);
        fullCard?.Model = model.FullCardModel;
    }

    protected override void OnDestroyed()
    {
        // Ends a pending ShowAnim, whose last steps then run on a control being destroyed; hence
        // the OrNull on root there.
        animation.Cancel();
        base.OnDestroyed();
    }

    void Close()
    {
        // The handler runs first and may replace the model, in which case the new model's
        // AutoClose counts. With no model at all the comparison holds, and the control hides.
        Model?.OnClosePressed?.Invoke();
        if (Model?.AutoClose != false)
            Show(false);
    }

    /// <summary>An earlier animation may have left everything faded and the card small.</summary>
    void TakeShownPose()
    {
        enterTween.ForEach(tween => tween.Snap(true));
        // Stopped before the enter timeline jumps to its end, so that it cannot pull things back
        // towards the hidden pose.
        exitTimeline?.Kill();
        enterTimeline?.GoToEnd();
        if (fullCard is not null && !disableGenericCardTweens)
            (fullCard.Transform.LocalPosition, fullCard.Transform.LocalScale) = (Vector3.Zero, fullEndCardScale);
    }

    /// <summary>
    /// Puts the card at its starting pose at once and returns the tween to the other one. Returns
    /// null when there is no full card or its tweens are disabled; ShowAnim then goes by the
    /// timelines and enter tweens.
    /// </summary>
    Tween? TweenCard(bool show, Transform? source)
    {
        if (disableGenericCardTweens || fullCard?.Transform is not { } card)
            return null;

        var away = source.Exists() ? PoseOver(source, card) : (Position: Vector3.Zero, Scale: fullStartCardScale);
        // A hide starts from where the card is now, which need not be the centre, whereas its
        // scale starts from the full size.
        var open = (Position: show ? Vector3.Zero : card.LocalPosition, Scale: fullEndCardScale);
        // With the default fields and no source, a show scales from 1 to 120 in 0.2 seconds, and a
        // hide goes from 120 back to 1.
        var (from, to) = show ? (away, open) : (open, away);
        (card.LocalPosition, card.LocalScale) = from;
        return Tween
            .Sequence()
            .Append(card.TweenTo(Animate.LocalPosition, to.Position, cardTweenDuration).WithEase(cardTweenEase))
            .Join(card.TweenTo(Animate.LocalScale, to.Scale, cardTweenDuration).WithEase(cardTweenEase));
    }

    /// <summary>The local pose in which the card covers another, whose rect may have any size.</summary>
    static (Vector3 Position, Vector3 Scale) PoseOver(Transform source, Transform card)
    {
        // Dividing by the parent's scale turns a world scale into a local one. With a source at 2
        // under a parent at 4 this gives 0.5; if the source's rect is 100 wide and the card's 200,
        // the next step halves it to 0.25. The width check there avoids a division by zero.
        var scale = source.WorldScale / (card.Parent?.WorldScale ?? Vector3.One);
        if (source is RectTransform small && card is RectTransform { Rect.Width: > 0 } large)
            scale *= small.Rect.Width / large.Rect.Width;
        return (card.Parent?.InverseTransformPoint(source.Position) ?? source.Position, scale);
    }
}
