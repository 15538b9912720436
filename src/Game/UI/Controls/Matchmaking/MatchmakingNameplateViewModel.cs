using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Loaders;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One side of a search: a player, or the place kept for one.</summary>
public sealed class MatchmakingNameplateModel(NameplateModel? nameplate = null)
{
    public NameplateModel? NameplateModel { get; set; } = nameplate;
    public DeckSelectionModel? DeckSelectionModel { get; set; }
    public MatchmakingStage MatchmakingStage { get; set; }
    public bool Searching { get; set; }
    public bool DisplayDeck { get; set; }
}

/// <summary>A player's plate with their deck, covered by the stage of the search until there is a player to show.</summary>
public sealed class MatchmakingNameplateViewModel : ViewModel<MatchmakingNameplateModel>
{
    public NameplateViewModel? nameplateViewModel;
    public DeckSelectionViewModel? deckSelectionViewModel;
    public LocaliseText? searchingText;
    public SceneObject? searchingOverlay;
    public List<SceneObject> hideWhileSearching = [];
    public BaseTween? changedTween;
    public List<MatchmakingStageLocalisationMapping> mappings = [];

    protected override void OnModelChanged(MatchmakingNameplateModel model)
    {
        nameplateViewModel?.Model = model.NameplateModel;
        deckSelectionViewModel?.SetActive(model.DisplayDeck);
        deckSelectionViewModel?.Model = model.DeckSelectionModel;
        if (mappings.FindLast(mapping => mapping.Key == model.MatchmakingStage) is { } stage)
            searchingText?.Set(stage.Value);
        if (searchingOverlay is null)
            return;

        if (searchingOverlay.ActiveSelf != model.Searching)
            changedTween?.Play(true).Forget();
        searchingOverlay.SetActive(model.Searching);
        foreach (var hidden in hideWhileSearching)
            hidden.SetActive(!model.Searching);
    }

    /// <summary>The text for one stage of the search.</summary>
    public sealed record MatchmakingStageLocalisationMapping(MatchmakingStage Key, LocalisedString Value);
}
