using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>One slot of the board, as a place for cards and effects.</summary>
public interface ISlotPositions
{
    Transform GetCardTransform();

    /// <summary>The anchor for effects over that side's card, or over the slot when it has none.</summary>
    Transform GetCardEffectOverlayTransform(bool isPlayer);

    Vector3 GetSlotSize();

    CardSlotViewModel GetSlot();

    /// <param name="teamId">Negative for a card of either team.</param>
    BoardCardViewModel? GetCardInSlot(int teamId);

    BoardCardViewModel? GetCardInSlot(bool isPlayer);
}

/// <summary>Finds the board's slots, and the fixed places on either side of it.</summary>
public interface ISlotLocator
{
    ISlotPositions? GetSlot(string? slotID);

    Transform? GetDiscardTransform(bool player);

    Transform? GetPreDiscardTransform(bool player);

    /// <summary>Where a card goes when it returns to a hand.</summary>
    Transform? GetRecallTransform(bool player);

    /// <summary>Where a card appears before it flies to its slot.</summary>
    Transform? GetFakeHandTransform(bool isPlayer);

    /// <summary>The board's scale against one of the standard size.</summary>
    Vector2 GetScaleAmount();

    Transform? GetScoreTransform(bool isPlayer);
}

/// <summary>Finds the views of the cards on the board.</summary>
public interface IBoardCardLocator
{
    ComponentPool<BoardCardViewModel> CardPool { get; }

    /// <summary>The views in use, by card uid.</summary>
    IReadOnlyDictionary<string, BoardCardViewModel> GetCards();

    BoardCardViewModel? GetBoardCard(string? uid);

    BoardCardViewModel? GetBoardCard(CharacterRef? characterRef);

    BoardCardViewModel? GetBoardCard(string? slotId, bool isPlayer);

    void RemoveBoardCard(string uid);

    Transform? GetRevealTransform();

    bool IsBoardCardSpawned(BoardCardViewModel card);
}

/// <summary>Finds the views of the cards in hand, or stand-ins for those that have none.</summary>
public interface IHandCardLocator
{
    /// <param name="includeOutOfPlay">Also finds a stand-in for a card in a deck or on a pile.</param>
    HandCardViewModel? GetHandCard(CharacterRef? characterRef, bool includeOutOfPlay = false);

    bool IsHandCardSpawned(HandCardViewModel card);
}
