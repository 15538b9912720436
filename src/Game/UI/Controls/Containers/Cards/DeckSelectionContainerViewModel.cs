namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of decks, each of which is told its place in it.</summary>
public sealed class DeckSelectionContainerModel : BaseContainerModel<DeckSelectionModel>
{
    public DeckSelectionContainerModel() { }

    public DeckSelectionContainerModel(IEnumerable<DeckSelectionModel> models)
    {
        Models = [.. models];
        foreach (var (index, deck) in Models.Index())
            deck.DeckBoxIndex = index;
    }
}

/// <summary>A list of deck boxes. A box plays its entrance once, and not again when it is reused for another deck.</summary>
public sealed class DeckSelectionContainerViewModel
    : BaseContainerViewModel<DeckSelectionViewModel, DeckSelectionContainerModel, DeckSelectionModel>
{
    readonly HashSet<DeckSelectionViewModel> entered = [];

    /// <summary>Scrolls to the chosen deck, if the list can be scrolled.</summary>
    public void RevealSelected()
    {
        if (ActiveViewModels.FirstOrDefault(deck => deck.Model is { Selected: true }) is { } chosen)
            this.GetComponentInParent<ScrollView>()?.Reveal(chosen.SceneObject.RectTransform);
    }

    protected override void OnAfterChildLayout(DeckSelectionViewModel child, DeckSelectionModel childModel)
    {
        if (!entered.Add(child))
            return;

        child.EvaluateSequenceStart();
        child.GenerateSequence(out _)?.Play();
    }
}
