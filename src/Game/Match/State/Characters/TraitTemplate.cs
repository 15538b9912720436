using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>One ability of a card. Its name and description are keys of the server's texts.</summary>
public sealed class TraitTemplate : StateRecord<TraitTemplate>
{
    public string? Name { get; set; }
    public string? Description { get; set; }

    /// <summary>Parameters by the wire name of a <see cref="CardTrigger"/>.</summary>
    public Dictionary<string, JObject?> Trigger { get; set; } = [];
    public Dictionary<string, JToken?> Effect { get; set; } = [];
    public TraitDiagram? Diagram { get; set; }
    public int Order { get; set; }
    public string? Vfx { get; set; }

    protected override void Detach()
    {
        Trigger = Trigger.ToDictionary(entry => entry.Key, entry => (JObject?)entry.Value?.DeepClone());
        Effect = Effect.ToDictionary(entry => entry.Key, entry => entry.Value?.DeepClone());
        Diagram = Diagram?.Clone();
    }
}

/// <summary>The picture of where on the board a trait reaches.</summary>
public sealed class TraitDiagram : StateRecord<TraitDiagram>
{
    public List<DiagramPosition> Positions { get; set; } = [];

    protected override void Detach() => Positions = Positions.CloneEach();
}

/// <summary>One cell of a trait's diagram.</summary>
public sealed class DiagramPosition : StateRecord<DiagramPosition>
{
    /// <summary>"Self", or steps from the card as the letters F, B, L and R.</summary>
    public string Position { get; set; } = "";
    public bool IsAffected { get; set; }
    public bool IsContributing { get; set; }
}
