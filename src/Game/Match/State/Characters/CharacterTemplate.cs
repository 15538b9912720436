/*
 * Holds a card's printed values, copied from the catalogue's CardData; CharacterState reads them
 * to set up a fresh card's starting stats, traits and flags.
 */
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>A card as it is printed.</summary>
public sealed class CharacterTemplate : StateRecord<CharacterTemplate>
{
    public CharacterTemplate() { }

    public CharacterTemplate(CardData card)
    {
        ID = card.Id;
        Name = card.Name;
        Description = card.Description;
        Rarity = card.Rarity;
        Clan = card.Clan;
        Blood = card.Blood;
        Influence = card.Influence;
        // Clones the traits so that the template does not share them with the catalogue card; a
        // card without traits gets an empty dictionary, not null.
        Traits = card.Traits?.CloneEach() ?? [];
        AudioID = card.AudioId;
        Flags = [.. card.Flags ?? []];
    }

    public string ID { get; set; } = "";
    public string? Name { get; set; }
    public string? Description { get; set; }
    public CardRarity Rarity { get; set; }
    public string? Clan { get; set; }
    public int Blood { get; set; }
    public int Influence { get; set; }
    public Dictionary<string, TraitTemplate> Traits { get; set; } = [];
    public string? AudioID { get; set; }
    public List<string> Flags { get; set; } = [];

    protected override void Detach()
    {
        // Copies the dictionary but not its TraitTemplate values, so adding or removing a trait
        // stays local while an edit inside one is shared.
        Traits = new(Traits);
        Flags = [.. Flags];
    }
}
