/*
 * Shows a search term as a button, with an icon and a tint looked up by that term. OnModelChanged
 * fills the display and picks the active or default look. Presses go to the model's OnPressed, and
 * the selection changes only with a new model.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A search term on offer.</summary>
public sealed record QuickFilterItemModel(string SearchTerm = "", bool IsSelected = false, Action? OnPressed = null);

/// <summary>A button that searches for its term.</summary>
public sealed class QuickFilterItemViewModel : ViewModel<QuickFilterItemModel>
{
    public Label? quickFilterText;
    public ButtonVisual? buttonVisual;
    public Button? button;

    /// <summary>Shows what the term finds.</summary>
    public Image? signImage;
    public IdToSpriteMapping? signMapping;
    public IdToColourMapping? signColourMapping;

    public static IReadOnlyDictionary<string, QuickFilterItemModel> StaticTestData =>
        new Dictionary<string, QuickFilterItemModel> { ["Example"] = new("beasts") };

    protected override void OnStart()
    {
        Forward(button, model => model.OnPressed);
        // Leaves a selected item alone, so the active look that its model has asked for isn't
        // undone. With no model yet, the default look applies.
        if (Model?.IsSelected != true)
            buttonVisual?.SetButtonDefault();
    }

    protected override void OnModelChanged(QuickFilterItemModel model)
    {
        signImage?.Sprite = signMapping?.GetDataForId(model.SearchTerm);
        // White is used when there is no colour mapping or the lookup gives null for the term.
        signImage?.Colour = signColourMapping?.GetDataForId(model.SearchTerm) ?? Colour.White;
        quickFilterText?.Text = model.SearchTerm.ToLowerInvariant().ToTitleCase();
        if (model.IsSelected)
            buttonVisual?.TweenButtonActive();
        else
            buttonVisual?.TweenButtonDefault();
    }
}
