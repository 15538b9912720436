/*
 * Shows a card's rarity as a styled, localised label on a coloured background. The model swaps the
 * rarity of an obscured card for CardRarity.Invalid, so the view model works from the masked value
 * and looks up style, text and colour with it. The text binding outlives the call that makes it: a
 * new model replaces it, clearing the model drops it, and destruction disposes its holder.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A card's rarity, which a hidden card does not give away.</summary>
public sealed class CardRarityTextModel(CardRarity rarity, bool isObscured = false)
{
    public bool IsObscured { get; } = isObscured;
    public CardRarity CardRarity => IsObscured ? CardRarity.Invalid : rarity;
}

/// <summary>The label of a card's rarity.</summary>
public sealed class CardRarityTextViewModel : ViewModel<CardRarityTextModel>
{
    public Label? text;
    public Image? background;
    public CardRarityToLocalizedStringMapping? cardRarityToLocalizedStringMapping;
    public CardRarityToColourMapping? cardRarityToColourMapping;
    public CardRarityToMaterialMapping? cardRarityToMaterialMapping;
    public LocalisedString? obscuredLocString;
    public Colour obscuredColour = Colour.White;

    readonly SerialDisposable textBinding = new();

    protected override void OnModelChanged(CardRarityTextModel model)
    {
        var rarity = model.CardRarity;
        text?.Style = cardRarityToMaterialMapping?.GetDataForId(rarity);
        textBinding.Disposable = text?.Localise(
            model.IsObscured ? obscuredLocString : cardRarityToLocalizedStringMapping?.GetDataForId(rarity)
        );
        // White stands in when no colour mapping is assigned; an obscured card bypasses the
        // mapping altogether.
        background?.Colour = model.IsObscured
            ? obscuredColour
            : cardRarityToColourMapping?.GetDataForId(rarity) ?? Colour.White;
    }

    protected override void OnModelCleared() => textBinding.Disposable = null;

    protected override void OnDestroyed() => textBinding.Dispose();
}
