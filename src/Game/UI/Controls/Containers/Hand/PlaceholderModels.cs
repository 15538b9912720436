using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Stand-ins for a hand's cards, before and after this state, for effects to borrow.</summary>
public sealed class DummyHandCardsContainerModel
{
    readonly TeamModel team;

    public DummyHandCardsContainerModel(TeamModel team)
        : this(team.Game, team.Hand.Select(card => card.CardIndex), team.TeamIndex) { }

    public DummyHandCardsContainerModel(GameModel game, IEnumerable<int>? cardIndexes, int teamIndex)
    {
        team = game.Teams[teamIndex];
        CardIndexes = [.. cardIndexes ?? []];
    }

    public int TeamIndex => team.TeamIndex;
    public List<int> CardIndexes { get; }

    public List<HandCardModel> HandCardModels =>
        field ??= team.LastState is null ? NextHandCardModels : StandIns(HandCardModel.PlaceholderBefore);

    public List<HandCardModel> NextHandCardModels => field ??= StandIns(HandCardModel.PlaceholderAfter);

    List<HandCardModel> StandIns(Func<CharacterModel, HandCardModel> make) =>
        CardIndexes.ConvertAll(index => make(team.Cards[index]));
}

/// <summary>The state from which stand-ins for cards that are out of play are made.</summary>
public sealed record OffscreenDummyCardsContainerModel(GameModel GameModel);
