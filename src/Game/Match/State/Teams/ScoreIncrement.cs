using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Points that a team gained at once.</summary>
public sealed class ScoreIncrement : StateRecord<ScoreIncrement>
{
    public int Amount { get; set; }
    public List<ScoreSource> Sources { get; set; } = [];
    public CharacterRef? Character { get; set; }

    /// <summary>Set by the scoring control while it animates.</summary>
    [JsonIgnore]
    public bool IsPlayer { get; set; }

    protected override void Detach()
    {
        Sources = Sources.CloneEach();
        Character = Character?.Clone();
    }
}

/// <summary>Where some points come from.</summary>
public sealed class ScoreSource : StateRecord<ScoreSource>
{
    /// <summary>The points fly to the score from the last of these.</summary>
    public List<string> SourceSlots { get; set; } = [];
    public List<CharacterRef> SourceCharacters { get; set; } = [];
    public int Amount { get; set; }
    public string? SourceType { get; set; }

    protected override void Detach()
    {
        SourceSlots = [.. SourceSlots];
        SourceCharacters = SourceCharacters.CloneEach();
    }
}
