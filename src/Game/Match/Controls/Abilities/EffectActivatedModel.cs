using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The ability that starts to resolve in one state, and the lasting abilities that run or end.</summary>
public sealed class EffectActivatedModel
{
    public EffectActivatedModel() { }

    public EffectActivatedModel(GameModel game)
    {
        var state = game.State;
        AbilityComboSpeed = game.AbilityComboSpeed;
        if (state.GetCurrentActiveAbility() is { } ability && !game.LastState.ActiveAbilityExists(ability.Id))
        {
            ActiveAbility = ability;
            if (
                ability.AbilitySource is { TraitId: { } traitId } source
                && state.TryGetCharacter(source.Character, out var owner)
            )
                RepeatCount = owner.TraitStates.GetValueOrDefault(traitId)?.RepeatCount ?? 0;
        }

        foreach (var (id, channelling) in state.ChannellingAbilities)
        {
            var source = channelling.AbilitySource?.Character;
            var hasGone = state.GetCardLocation(source) is CardLocation.Discard or CardLocation.Dead;
            if (!hasGone)
                ChannellingAbilities[id] = channelling;
            if (hasGone || (state.TryGetCharacter(source, out var card) && (card.IsDead || card.IsDefeated)))
                DisabledChannellingAbilities.Add(id);
        }

        RemovedChannellingAbilities =
        [
            .. game.LastState?.ChannellingAbilities.Keys.Except(state.ChannellingAbilities.Keys) ?? [],
        ];
    }

    public ActiveAbility? ActiveAbility { get; init; }
    public int RepeatCount { get; init; }
    public float AbilityComboSpeed { get; init; } = 1;

    /// <summary>The lasting abilities whose source is still in play.</summary>
    public Dictionary<string, ChannellingAbility> ChannellingAbilities { get; } = [];

    /// <summary>Those that the state still lists, but whose source is defeated or has gone.</summary>
    public HashSet<string> DisabledChannellingAbilities { get; } = [];

    public string[] RemovedChannellingAbilities { get; init; } = [];
}
