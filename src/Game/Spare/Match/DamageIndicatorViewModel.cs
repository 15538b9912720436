/*
 * Moves to the struck place, writes the damage and emits sparks from one of three sets of particle
 * systems. All of this happens within Transition, which finishes at once and does not wait for the
 * sparks. Setting a model directly shows nothing.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A blow struck at a card or at a player.</summary>
public sealed class DamageIndicatorModel(CombatPosition? blow = null)
{
    public int Damage { get; init; } = blow?.Damage ?? 0;
    public bool IsPlayer { get; init; } = blow?.IsPlayer == true;
    public bool IsDead { get; init; } = blow?.KillingBlow == true;

    /// <summary>The way that the sparks fly.</summary>
    public Vector3 Direction { get; set; }
    public Vector3 WorldPosition { get; set; }
}

/// <summary>A damage figure with a burst of sparks. Only a transition shows it.</summary>
public sealed class DamageIndicatorViewModel : AnimatedViewModel<DamageIndicatorModel>
{
    const int Sparks = 50;

    public SceneObject? root;
    public ParticleSystem[] cardDeathVFX = [];
    public ParticleSystem[] cardSurviveVFX = [];
    public ParticleSystem[] playerDamageVFX = [];
    public Vector3 offset;
    public Label? damageText;

    protected override Task Transition(DamageIndicatorModel newModel)
    {
        if (root is not null)
            Transform.Position = newModel.WorldPosition + offset;
        // A blow of zero damage shows no figure or sparks, though its model is still stored.
        if (newModel.Damage > 0 && damageText is not null && cardDeathVFX.Length > 0 && playerDamageVFX.Length > 0)
        {
            damageText.Text = $"{newModel.Damage}";
            // A hit on a player takes the player's sparks even when it is a killing blow.
            foreach (
                var burst in newModel.IsPlayer ? playerDamageVFX
                : newModel.IsDead ? cardDeathVFX
                : cardSurviveVFX
            )
            {
                // The turn comes before the burst, so that the sparks leave along Direction.
                burst.Transform.Rotation = Quaternion.LookRotation(newModel.Direction, Vector3.Up);
                burst.Emit(Sparks);
            }
        }

        StoreModel(newModel);
        return Task.CompletedTask;
    }

    protected override void OnModelChanged(DamageIndicatorModel model) { }
}
