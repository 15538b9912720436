/*
 * Records which cards contest a slot, which ones back them up and, once there is a result, who won
 * and who fell; CharacterModel searches both card lists to set its conflict flags.
 */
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

    /// <summary>
    /// Swaps the lists and the result for clones, so later edits do not reach the former objects; a
    /// null result stays null.
    /// </summary>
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
