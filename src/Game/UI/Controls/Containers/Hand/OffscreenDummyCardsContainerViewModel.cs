using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Lends effects a view of any card that is out of play, parked at its side's discard pile.</summary>
public sealed class OffscreenDummyCardsContainerViewModel : ViewModel<OffscreenDummyCardsContainerModel>
{
    public ITemplate<HandCardViewModel> handCardTemplate = null!;
    public Transform container = null!;

    readonly Dictionary<CharacterRef, HandCardViewModel> spawnedCards = [];

    [Inject]
    ISlotLocator slotLocator = null!;

    public IEnumerable<HandCardViewModel> SpawnedCards => spawnedCards.Values;

    ComponentPool<HandCardViewModel> Pool =>
        field ??= new ComponentPool<HandCardViewModel>(container, handCardTemplate)
        {
            OnInstanceFetchedFromPool = view => view.SetActive(true),
        }.AddTo(this);

    public bool TryGetCard(CharacterRef card, [NotNullWhen(true)] out HandCardViewModel? view)
    {
        view = null;
        // A missing model, or a team or card index out of range, ends up as null here and gives
        // false instead of throwing.
        if (
            Model?.GameModel.Teams.ElementAtOrDefault(card.Team)?.Cards.ElementAtOrDefault(card.Card)
            is not { } character
        )
            return false;
        if (
            character.Game.State.GetCardLocation(card)
            is CardLocation.Active
                or CardLocation.Hand
                or CardLocation.Seduced
        )
            return false;

        // Park runs only for a card without a view, so a kept view is not moved again.
        view = spawnedCards.GetValueOrDefault(card) ?? (spawnedCards[card] = Park(character.IsPlayer));
        view.StandIn(HandCardModel.PlaceholderBefore(character), HandCardModel.PlaceholderAfter(character));
        return true;
    }

    protected override void OnModelChanged(OffscreenDummyCardsContainerModel model) { }

    HandCardViewModel Park(bool isPlayer)
    {
        Pool.GetInstance(out var view).AddTo(this);
        view.CardPool = Pool;
        if (slotLocator.GetDiscardTransform(isPlayer) is { } pile)
            view.Transform.Position = pile.Position;
        return view;
    }
}
