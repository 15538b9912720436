namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Damage dealt to a card.</summary>
public sealed class AttackHit : StateRecord<AttackHit>
{
    public string? CharacterUid { get; set; }
    public int Damage { get; set; }
}

/// <summary>Damage dealt in one row of the board.</summary>
public sealed class CombatPosition : StateRecord
{
    public int YPos { get; set; }
    public int Damage { get; set; }
    public int RemainingDamage { get; set; }
    public bool KillingBlow { get; set; }
    public bool IsPlayer { get; set; }
}

/// <summary>What a team's influence went through in combat.</summary>
public sealed class PlayerInfluenceResult : StateRecord<PlayerInfluenceResult>
{
    public int InitialPower { get; set; }
    public int DamageTaken { get; set; }
    public Dictionary<int, int> CharacterDamageTaken { get; set; } = [];

    protected override void Detach() => CharacterDamageTaken = new(CharacterDamageTaken);
}
