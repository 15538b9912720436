/*
 * Registers the scene's own components with the bindings, so that others can have them injected.
 * The slot grid and the card locators are bound under interfaces, which keeps their view models
 * out of sight of those who ask; the rest go by class.
 */
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Binds the parts of the match scene that its other parts ask for. The effects have an installer of their own.</summary>
public sealed class MatchInstaller : Component, IInstaller
{
    public required CardSlotLocatorViewModel slotGrid;
    public required BoardCardsViewModel boardCardLocator;
    public required HandCardsContainerViewModel playerHandCardLocator;
    public required LineEffectBuilderViewModel lineEffectBuilderViewModel;
    public required Camera worldCamera;
    public required EnvironmentCentre environmentCentre;
    public required MatchDialogueSystem matchDialogueSystem;

    public void Install(Bindings bindings)
    {
        bindings.Instance<ISlotLocator>(slotGrid);
        bindings.Instance<IBoardCardLocator>(boardCardLocator);
        bindings.Instance<IHandCardLocator>(playerHandCardLocator);
        bindings.Instance(lineEffectBuilderViewModel);
        bindings.Instance(worldCamera);
        bindings.Instance(environmentCentre);
        bindings.Instance(matchDialogueSystem);
        // The same object under its base type, so that asking for either type gives one dialogue
        // system.
        bindings.Instance<BaseDialogueSystem>(matchDialogueSystem);
        // Given by type only, as there is no scene object to hand over.
        bindings.Single<SummonTokenVfxController>();
        bindings.Single<UIFocusService>();
    }
}
