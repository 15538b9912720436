/*
 * Takes what a card's face needs from a CharacterModel at construction, so OnBoard keeps its value
 * even if the card moves later.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The face of a card in play.</summary>
public sealed class ActiveCardModel
{
    public ActiveCardModel() { }

    public ActiveCardModel(CharacterModel card)
    {
        FullCardModel = new(card, CardLocationType.Board)
        {
            FullCardVisibility = new() { ShowCost = false },
            AutoHideStatsForCamera = true,
        };
        CardIndex = card.CardIndex;
        IsPlayer = card.IsPlayer;
        // True only in the Active location; a card in the hand or on the discard pile gets false.
        OnBoard = card.Game.State.GetCardLocation(card.CharacterRef) == CardLocation.Active;
    }

    public FullCardModel? FullCardModel { get; init; }
    public int CardIndex { get; init; }
    public bool IsPlayer { get; init; }
    public bool WasHit { get; init; }
    public bool OnBoard { get; init; }
}
