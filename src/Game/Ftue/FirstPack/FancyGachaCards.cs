/*
 * Holds the models and views of the first pack's cards, and the container that animates them. A
 * timeline calls SetTime, which builds one paused tween sequence on first use and then only moves
 * it to the given time. The sequence is tied to the present cards and slot positions, so it is
 * dropped when the children are processed again, the parent changes or the container is destroyed,
 * and the next SetTime builds a new one.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>One card of the first pack.</summary>
public sealed class FancyGachaCardModel(CardCollectionCardData card)
{
    public FullCardModel FullCardModel { get; } = new(card, chronicleUpgradeView: false, CardLocationType.Gacha);
}

/// <summary>Shows one card of the first pack.</summary>
public sealed class FancyGachaCardViewModel : ViewModel<FancyGachaCardModel>
{
    public FullCardViewModel? fullCard;

    protected override void OnModelChanged(FancyGachaCardModel model) => fullCard?.Model = model.FullCardModel;
}

/// <summary>The cards of the first pack.</summary>
public sealed class FancyGachaCardContainerModel : BaseContainerModel<FancyGachaCardModel>
{
    /// <summary>
    /// Max fails on an empty sequence of values, so a pack without cards counts as Common.
    /// </summary>
    public CardRarity Rarest =>
        (Models ?? []).Select(card => card.FullCardModel.Rarity).DefaultIfEmpty(CardRarity.Common).Max();
}

/// <summary>Deals its cards from one pose into their slots and sweeps them away again, at the time that a timeline sets.</summary>
public sealed class FancyGachaCardContainerViewModel
    : BaseContainerViewModel<FancyGachaCardViewModel, FancyGachaCardContainerModel, FancyGachaCardModel>,
        ITimeControl
{
    const float StepSeconds = 0.5f;
    const float PauseSeconds = 0.1f;
    const float ExitSeconds = 1;

    /// <summary>Its children are the slots. Cards beyond them share the last.</summary>
    public Transform finalPositionContainer = null!;
    public Transform startingTransform = null!;
    public Transform? exitTransform;
    public float cascadeAmount = 0.5f;
    public float exitCascadeAmount = 0.1f;

    TweenSequence? fullSequence;

    public void SetTime(double time) => (fullSequence ??= BuildSequence()).GoTo((float)time);

    protected override void OnAfterProcessChildren()
    {
        DropSequence();
        foreach (var card in ActiveViewModels)
            card.Transform.SetPositionAndRotation(startingTransform.Position, startingTransform.Rotation);
    }

    /// <summary>Another canvas may have its slots elsewhere in the world.</summary>
    protected override void OnParentChanged() => DropSequence();

    protected override void OnDestroyed() => DropSequence();

    /// <summary>
    /// The move runs from 0 to 0.5 s, the turn to 180 degrees from 0.25 to 0.75 s, and the turn
    /// into the slot's angle from 0.75 to 1.25 s.
    /// </summary>
    static TweenSequence Entrance(FancyGachaCardViewModel card, Transform slot) =>
        Tween
            .Sequence()
            .Append(card.TweenTo(Animate.Position, slot.Position, StepSeconds).WithEase(Ease.InOutQuad))
            .Insert(StepSeconds / 2, card.TweenTo(Animate.Angles, new Vector3(0, 180, 0), StepSeconds))
            .Append(card.TweenTo(Animate.Angles, slot.LocalEulerAngles, StepSeconds).WithEase(Ease.OutBack));

    void DropSequence()
    {
        fullSequence?.Kill();
        fullSequence = null;
    }

    TweenSequence BuildSequence()
    {
        // Puts the cards back at the starting pose, from which the entrance has to begin.
        OnAfterProcessChildren();
        // Paused, so that only SetTime moves it, and kept alive, so that the time can go back
        // after the end.
        var sequence = Tween.Sequence().Paused().KeptAlive();
        var slots = finalPositionContainer.Children;
        // With 3 slots, the card at index 4 goes to slot 2. There must be at least one slot if
        // there are cards.
        foreach (var (index, card) in ActiveViewModels.Index())
            sequence.Insert(cascadeAmount * index, Entrance(card, slots[Math.Min(index, slots.Count - 1)]));

        // Three cards at the default cascade start at 0, 0.5 and 1 s. The last lands at 2.25 s, so
        // the exits start at 2.35, 2.45 and 2.55 s.
        var dealt = sequence.AppendPause(PauseSeconds).FullDuration;
        var exit = exitTransform?.Position ?? Vector3.Zero;
        foreach (var (index, card) in ActiveViewModels.Index())
            sequence.Insert(dealt + exitCascadeAmount * index, card.TweenTo(Animate.Position, exit, ExitSeconds));
        return sequence;
    }
}
