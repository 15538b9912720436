using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What the player's next card is to get. Those who promised it may have left the board since.</summary>
public sealed class OpenPromisesModel
{
    public OpenPromisesModel() { }

    public OpenPromisesModel(GameModel game)
    {
        if (game.State.InputRequired?.Type == InputRequiredTypes.ChooseAction && game.HasInput(game.PlayerIndex))
            Promises = [.. game.PlayerTeam.Cards.Where(card => card.State.Revealed).SelectMany(PromisesOf)];
    }

    /// <summary>The text keys of the abilities that wait for it.</summary>
    public string?[] Promises { get; init; } = [];

    static IEnumerable<string?> PromisesOf(CharacterModel card) =>
        card
            .State.TraitStates.Where(trait =>
                trait.Value.TriggerState == TriggerState.Ready
                && trait.Value.Trigger.Keys.Any(name =>
                    GameStateUtils.ParseCardTrigger(name) == CardTrigger.ForNextReveal
                )
            )
            .Select(trait => card.Template?.Traits.GetValueOrDefault(trait.Key)?.Description);
}

/// <summary>Reminds the player of what their next card is to get.</summary>
public sealed class OpenPromisesViewModel : ViewModel<OpenPromisesModel>
{
    public SceneObject? root;
    public ServerLocaliseText? promises;

    protected override void OnModelChanged(OpenPromisesModel model)
    {
        root?.SetActive(model.Promises.Length > 0);
        promises?.SetKeys(model.Promises, separator: " ");
    }
}
