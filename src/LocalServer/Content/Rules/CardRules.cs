namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>The part of a card that matters in a match.</summary>
public sealed record CardRules(string Id, int Blood, int Influence, bool Token = false)
{
    public IReadOnlyList<Ability> Abilities { get; init; } = [];

    /// <summary>The text key of all the card's abilities together.</summary>
    public string DescriptionKey => $"{Id}_description";

    public string TraitId(int ability) => $"{Id}_trait_{ability}";

    /// <summary>The abilities as the client reads them, in the catalogue and in a match.</summary>
    public Dictionary<string, TraitTemplate> Traits() =>
        Abilities
            .Index()
            .ToDictionary(
                ability => TraitId(ability.Index),
                ability => TraitTemplate.Of(ability.Item, TraitId(ability.Index), ability.Index)
            );

    public IEnumerable<KeyValuePair<string, string>> Texts()
    {
        yield return new(
            DescriptionKey,
            string.Join('\n', Abilities.Select(ability => $"<b>{ability.Heading}:</b> {ability.Text}"))
        );
        foreach (var (ability, trait) in Abilities.Zip(Traits().Values))
        {
            yield return new(trait.Name, ability.Heading);
            yield return new(trait.Description, ability.Text);
        }
    }
}
