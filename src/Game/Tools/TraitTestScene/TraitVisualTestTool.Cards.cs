/*
 * Edits the templates and cards of the working state in place. Cards name their template by ID and
 * are themselves addressed by index, so a template must be registered before a card can use it,
 * and removed cards go through CardRemoval to renumber what refers to them. Edits set HasChanges.
 * Changing or removing a template in use also shows the result, whereas AddCard and
 * SetCardTemplate leave that to the caller.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.TraitTestScene;

// Edits of the working state's templates and cards.
public sealed partial class TraitVisualTestTool
{
    public Dictionary<string, CharacterTemplate> Templates => Shared.CharacterTemplates ??= [];

    public void AddTemplate(CharacterTemplate characterTemplate)
    {
        if (!Templates.TryAdd(characterTemplate.ID, characterTemplate))
            throw new InvalidOperationException("template already exists");
        HasChanges = true;
    }

    /// <summary>Replaces a template, and every card of it with a fresh one.</summary>
    public Task ChangeTemplate(string templateId, CharacterTemplate characterTemplate)
    {
        RequireTemplate(templateId);
        if (characterTemplate.ID != templateId)
            Templates.Remove(templateId);
        Templates[characterTemplate.ID] = characterTemplate;
        HasChanges = true;

        // Must be read before the cards are replaced, because under a new ID no card would match
        // the old one afterwards.
        var wasUsed = IsUsed(templateId);
        foreach (var team in State.Teams)
            team.Cards = team.Cards.ConvertAll(card => card.TemplateId == templateId ? new(characterTemplate) : card);
        return wasUsed ? PushGameState() : Task.CompletedTask;
    }

    /// <summary>Removes a template, and every card of it.</summary>
    public Task RemoveTemplate(string templateId)
    {
        if (!Templates.Remove(templateId))
            return Task.CompletedTask;

        HasChanges = true;
        if (!IsUsed(templateId))
            return Task.CompletedTask;

        var removal = new CardRemoval(State, card => card.TemplateId == templateId);
        removal.Apply();
        // The preview uses the same card indexes as the state. The removal still knows the former
        // indexes after Apply, so it can translate these too.
        PreVis?.AffectedCharacters = removal.Renumber(PreVis.AffectedCharacters);
        return State.InputRequired is null ? PushGameState() : UpdateForPreVis();
    }

    /// <summary>Appends cards to a team, and gives the index of the first.</summary>
    public int AddCard(int teamId, string templateId, int amount)
    {
        if (!Templates.TryGetValue(templateId, out var template))
            throw new InvalidOperationException($"template {templateId} not added");

        // Appending leaves existing indexes valid: 3 cards added to a team of 4 become 4, 5 and 6,
        // and 4 is returned. The caller must place them in a hand, pile or slot.
        var cards = State.Teams[teamId].Cards;
        var first = cards.Count;
        for (var i = 0; i < amount; i++)
            cards.Add(new(template));
        HasChanges |= amount > 0;
        return first;
    }

    public void SetCardTemplate(int teamId, int cardId, string templateId)
    {
        var cards = State.Teams[teamId].Cards;
        if (cards[cardId].TemplateId == templateId)
            return;

        cards[cardId] = new(RequireTemplate(templateId));
        HasChanges = true;
    }

    bool IsUsed(string templateId) =>
        State.Teams.Exists(team => team.Cards.Exists(card => card.TemplateId == templateId));

    CharacterTemplate RequireTemplate(string templateId) =>
        Templates.GetValueOrDefault(templateId) ?? throw new InvalidOperationException("template does not exist");
}
