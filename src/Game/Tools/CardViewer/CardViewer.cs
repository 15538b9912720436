/*
 * Moves cards between an active container, which holds the card on show, and a standby container,
 * whose child order is the order of the row. A step waits for the exit animation, returns the old
 * card to one end of the row and then activates another with an entry animation. No index is kept:
 * the containers' children are the whole state, so reordering them changes what comes next.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.CardViewer;

/// <summary>Shows one card at a time out of a row of prepared ones. The old card leaves before the new one enters.</summary>
public sealed class CardViewer : Component
{
    public Transform activeContainer = null!;
    public Transform standbyContainer = null!;
    public DragRotator? dragRotator;
    public CardAnimationController? cardAnimationController;

    public DragRotator? DragRotator => dragRotator;
    public CardAnimationController? CardAnimationController => cardAnimationController;
    public IReadOnlyList<Transform> StandbyCards => [.. standbyContainer.Children];
    public Transform? ActiveCard => activeContainer.Children is [var card, ..] ? card : null;
    public string CurrentName => ActiveCard?.SceneObject.Name ?? "<empty>";

    /// <summary>Steps forwards through the row for a positive direction and backwards for a negative one.</summary>
    public async Task ShowNext(int direction)
    {
        // With A on show and B, C waiting, a positive direction makes the row B, C, A and shows B;
        // a negative one makes it A, B, C and shows C. Zero makes it B, C, A and takes the last,
        // so A enters again.
        await PutAway(setFirst: direction < 0);
        if (standbyContainer.Children is { Count: > 0 } waiting)
            await ActivateTransform(direction > 0 ? waiting[0] : waiting[^1]);
    }

    public async Task ShowSpecific(Transform card)
    {
        // The card asked for may be the active one, which then leaves and comes back.
        await PutAway(setFirst: false);
        if (standbyContainer.Children.Count > 0)
            await ActivateTransform(card);
    }

    public void AddToStandby(ITemplate<Component> template) => template.Instantiate(standbyContainer).SetActive(false);

    public void Standby(Transform card, bool setFirst = false)
    {
        card.SetParent(standbyContainer, keepWorldPose: false);
        card.SetActive(false);
        if (setFirst)
            card.SetAsFirstSibling();
    }

    public void Activate(Transform card)
    {
        card.SetParent(activeContainer, keepWorldPose: false);
        card.SetActive(true);
    }

    public Task ActivateTransform(Transform card)
    {
        Activate(card);
        return PlayEntryAnimation();
    }

    /// <summary>
    /// Without a controller the card changes at once and nothing is awaited.
    /// </summary>
    public Task PlayEntryAnimation() => cardAnimationController?.Enter() ?? Task.CompletedTask;

    public Task PlayExitAnimation() => cardAnimationController?.Exit() ?? Task.CompletedTask;

    protected override void OnStart()
    {
        // Copied to a list because Standby moves children while the loop runs. Cards that began in
        // the active container land at the end of the row, where ShowNext(-1) picks its card.
        foreach (var card in StandbyCards.Concat(activeContainer.Children).ToList())
            Standby(card);
        ShowNext(-1).Forget();
    }

    async Task PutAway(bool setFirst)
    {
        if (ActiveCard is not { } card)
            return;

        await PlayExitAnimation();
        Standby(card, setFirst);
    }
}

/// <summary>The entrance and the exit of a viewer's card.</summary>
public sealed class CardAnimationController : Component
{
    public BaseTween enterTween = null!;
    public BaseTween exitTween = null!;

    public Task Enter() => enterTween.Play(true);

    public Task Exit() => exitTween.Play(true);
}
