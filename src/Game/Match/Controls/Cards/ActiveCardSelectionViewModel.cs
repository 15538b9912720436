/*
 * Turns the server's request for input into the prompt that tells the player how many cards or
 * slots to pick. The model's constructor reads the game state once and copies out the kind of
 * pick, its limit, whether it is optional and the count so far. The view model then only chooses a
 * text and fills it in. When this player has nothing to pick, the model keeps its default values,
 * Show is false and the panel is hidden.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What the server is waiting for the player to pick.</summary>
public enum SelectionTypes
{
    /// <summary>
    /// Must keep the value zero, because the constructor's fallback arm yields default and Show
    /// reads that as nothing to pick.
    /// </summary>
    None,
    Cards,
    Slots,
}

/// <summary>The pick that the player must make, outside the mulligan.</summary>
public sealed class ActiveCardSelectionModel
{
    public ActiveCardSelectionModel() { }

    public ActiveCardSelectionModel(GameModel game)
    {
        if (game.State is not { Phase: not GamePhase.Mulligan, InputRequired: { } required })
            return;

        // Purpose stays null if the source, the trait id, the template or the trait is missing;
        // the prompt then appears without its purpose text.
        if (
            required.AbilitySource is { Character: { } source, TraitId: { } traitId }
            && game.Teams[source.Team].Cards[source.Card].Template?.Traits.GetValueOrDefault(traitId) is { } trait
        )
            Purpose = trait.Description;

        // Payloads are looked up by this player's index, so a request meant only for someone else
        // reaches the default arm. With PickCards, MaxCards 2 and one card already selected, the
        // result is (Cards, 2, Optional, 1); with no input state the count is 0.
        var input = game.InputState;
        (SelectionType, SelectionLimit, SelectionOptional, NumSelected) = (
            required.Type,
            required.Payloads.GetValueOrDefault(game.PlayerIndex)
        ) switch
        {
            (InputRequiredTypes.PickSlots, { PickSlots: { } pick }) => (
                SelectionTypes.Slots,
                pick.MaxSlots,
                pick.Optional,
                input?.SelectedSlots?.Count ?? 0
            ),
            (InputRequiredTypes.PickCards, { PickCards: { } pick }) => (
                SelectionTypes.Cards,
                pick.MaxCards,
                pick.Optional,
                input?.SelectedCards?.Count ?? 0
            ),
            _ => default,
        };
    }

    public bool Show => SelectionType != SelectionTypes.None;
    public SelectionTypes SelectionType { get; init; }
    public int SelectionLimit { get; init; }
    public bool SelectionOptional { get; init; }
    public int NumSelected { get; init; }

    /// <summary>The text key of the ability that the pick is for.</summary>
    public string? Purpose { get; init; }
}

/// <summary>Tells the player how many cards or slots to pick, and what for.</summary>
public sealed class ActiveCardSelectionViewModel : ViewModel<ActiveCardSelectionModel>
{
    public SceneObject? panel;
    public LocaliseText? promptLocText;
    public ServerLocaliseText? purposeText;
    public LocalisedString? cardPromptLocString;
    public LocalisedString? cardOptionalPromptLocString;
    public LocalisedString? slotPromptLocString;
    public LocalisedString? slotOptionalPromptLocString;

    protected override void OnModelChanged(ActiveCardSelectionModel model)
    {
        panel?.SetActive(model.Show);
        if (!model.Show)
            return;

        // None was ruled out by the return above, so whatever is not Slots here is Cards.
        var (required, optional) =
            model.SelectionType == SelectionTypes.Slots
                ? (slotPromptLocString, slotOptionalPromptLocString)
                : (cardPromptLocString, cardOptionalPromptLocString);
        promptLocText?.Set(model.SelectionOptional ? optional : required, model.SelectionLimit);
        purposeText?.SetActive(model.Purpose is not null);
        purposeText?.SetKey(model.Purpose);
    }
}
