namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>The part of a card that matters in a match.</summary>
public sealed record CardRules(string Id, int Blood, int Influence, bool Token = false)
{
    public IReadOnlyList<Ability> Abilities { get; init; } = [];

    /// <summary>The text key of the card's subtitle, which tells its clan.</summary>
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
        yield return new(DescriptionKey, Catalogue.Clans[Catalogue.Characters[Id].Clan].Name);
        foreach (var (ability, trait) in Abilities.Zip(Traits().Values))
        {
            yield return new(trait.Name, ability.Heading);

            // A card's details show only its first trait, so that one tells of the others too.
            var told = trait.Order == 0 ? Abilities : [ability];
            yield return new(
                trait.Description,
                string.Join('\n', told.Select(each => $"<nobr><b>{each.Heading}:</b></nobr> {Told(each)}"))
            );
        }
    }

    /// <summary>The ability's text, and what the card that it makes costs and is worth.</summary>
    static string Told(Ability ability) =>
        ability.Token is { } id && Rulebook.Cards[id] is var token
            ? $"{ability.Text}\n<b>{Catalogue.Characters[id].Name}:</b> "
                + $"<nobr><sprite name=\"sprite_Blood\"> {token.Blood} <sprite name=\"sprite_Influence\"> {token.Influence}</nobr>"
            : ability.Text;
}
