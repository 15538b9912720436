using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Stand-ins for a hand's cards, before and after this state, for effects to borrow.</summary>
public sealed class DummyHandCardsContainerModel
{
    public DummyHandCardsContainerModel(TeamModel team)
        : this(team.Game, team.Hand.Select(card => card.CardIndex), team.TeamIndex) { }

    public DummyHandCardsContainerModel(GameModel game, IEnumerable<int>? cardIndexes, int teamIndex)
    {
        var team = game.Teams[teamIndex];
        TeamIndex = teamIndex;
        CardIndexes = [.. cardIndexes ?? []];
        NextHandCardModels = CardIndexes.ConvertAll(index => HandCardModel.PlaceholderAfter(team.Cards[index]));
        HandCardModels = team.LastState is null
            ? NextHandCardModels
            : CardIndexes.ConvertAll(index => HandCardModel.PlaceholderBefore(team.Cards[index]));
    }

    public int TeamIndex { get; }
    public List<int> CardIndexes { get; }
    public List<HandCardModel> HandCardModels { get; }
    public List<HandCardModel> NextHandCardModels { get; }
}

/// <summary>The state from which stand-ins for cards that are out of play are made.</summary>
public sealed record OffscreenDummyCardsContainerModel(GameModel GameModel);

/// <summary>The model of a stand-in that has nothing to show.</summary>
public sealed record DummyCardModel;
