using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>A contest between the two cards that share a slot.</summary>
public sealed class ConflictState : StateRecord<ConflictState>
{
    public string? Id { get; set; }
    public List<CharacterRef> Characters { get; set; } = [];
    public string? SlotId { get; set; }
    public ConflictResultState? Result { get; set; }
    public List<CharacterRef> BackUpCharacters { get; set; } = [];

    protected override void Detach()
    {
        Characters = Characters.CloneEach();
        Result = Result?.Clone();
        BackUpCharacters = BackUpCharacters.CloneEach();
    }
}

/// <summary>The outcome of a conflict.</summary>
public sealed class ConflictResultState : StateRecord<ConflictResultState>
{
    [JsonProperty("winning_team")]
    public int WinningTeamId { get; set; }
    public List<CharacterRef> DefeatedCharacters { get; set; } = [];

    protected override void Detach() => DefeatedCharacters = DefeatedCharacters.CloneEach();
}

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
