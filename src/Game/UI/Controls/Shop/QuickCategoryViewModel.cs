/*
 * Shows a shop category as a button and follows a stream of the selected category's id to light
 * it. A press reports the button's own id and leaves its look alone; that changes when the stream
 * sends an id.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A button that jumps to a category of the shop.</summary>
public sealed class QuickCategoryModel(string categoryId)
{
    public string CategoryId { get; } = categoryId;
    public IObservable<string>? SelectedCategoryId { get; set; }
    public Action<string>? OnPressed { get; set; }
}

/// <summary>Shows a jump button, lit while its category is the one in view.</summary>
public sealed class QuickCategoryViewModel : ViewModel<QuickCategoryModel>
{
    public ServerLocaliseText? title;
    public Image? icon;
    public IdToSpriteMapping? iconMapping;
    public Button? button;
    public ButtonVisual? buttonVisual;

    /// <summary>
    /// Holds one subscription at a time. Assigning a new one disposes of the last, so a button
    /// given another model stops following the old stream.
    /// </summary>
    readonly SerialDisposable selection = new();

    protected override void OnStart() =>
        button?.Clicked.Subscribe(_ => Model?.OnPressed?.Invoke(Model.CategoryId)).AddTo(this);

    protected override void OnDestroyed() => selection.Dispose();

    protected override void OnModelChanged(QuickCategoryModel model)
    {
        title?.SetKey(model.CategoryId);
        icon?.Sprite = iconMapping?.GetDataForId(model.CategoryId);
        // Case is ignored, so "Gems" matches "GEMS". A model without a stream assigns null, which
        // ends the old subscription and leaves the button looking as it did.
        selection.Disposable = model
            .SelectedCategoryId?.Select(id => model.CategoryId.Equals(id, StringComparison.OrdinalIgnoreCase))
            .Subscribe(ShowSelected);
    }

    void ShowSelected(bool selected)
    {
        if (selected)
            buttonVisual?.SetButtonActive();
        else
            buttonVisual?.TweenButtonDefault();
    }
}
