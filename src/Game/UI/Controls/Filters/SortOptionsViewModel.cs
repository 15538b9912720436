/*
 * Lets the player choose a sort key and a direction for a card filter. OnModelChanged sets the
 * toggles from the model without raising their events; a change by the player makes HandOver read
 * the toggles afresh and send a copy of the model's filter through OnUpdateFilter. The choice
 * isn't stored in a field of its own: the toggles and Model hold it.
 */
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The order that a card filter asks for.</summary>
public sealed class SortOptionsModel(CardFilter filter)
{
    public CardFilter Filter { get; } = filter;
    public SortDirection SortOrder { get; } = filter.SortDirection;
    /// <summary>
    /// Only the first key is shown; with SortTypes null or empty, the panel falls back to Name.
    /// </summary>
    public SortType SortType { get; } = filter.SortTypes is [var first, ..] ? first : SortType.Name;
    public Action<CardFilter>? OnUpdateFilter { get; init; }
    public Action? OnClosePressed { get; init; }
}

/// <summary>The sort panel: one key, and a direction. Ties are broken by card id.</summary>
public sealed class SortOptionsViewModel : ViewModel<SortOptionsModel>
{
    /// <summary>On for ascending.</summary>
    public Toggle? sortOrderToggle;
    public LocaliseText? sortOrderLocText;

    /// <summary>What ascending means for each key.</summary>
    public Dictionary<SortType, LocalisedString> sortOrderStrings = [];
    public Toggle? nameToggle;
    public Toggle? bloodToggle;
    public Toggle? powerToggle;
    public Toggle? upgradableToggle;
    public Button? closeButton;

    /// <summary>Of the button that opens the panel, which stays lit while the panel is open.</summary>
    public Canvas? sortButtonCanvas;

    (SortType Key, Toggle? Toggle)[] Keys =>
        [
            (SortType.Name, nameToggle),
            (SortType.Upgradable, upgradableToggle),
            (SortType.Blood, bloodToggle),
            (SortType.Power, powerToggle),
        ];

    protected override void OnStart()
    {
        sortOrderToggle?.Changed.Subscribe(_ => HandOver()).AddTo(this);
        Forward(closeButton, model => model.OnClosePressed);
        // A key being turned off sends nothing, so moving from one key to another gives one
        // filter, not two.
        foreach (var (_, toggle) in Keys)
            toggle?.Changed.Where(on => on).Subscribe(_ => HandOver()).AddTo(this);
    }

    protected override void OnModelChanged(SortOptionsModel model)
    {
        sortOrderToggle?.SetWithoutNotify(model.SortOrder == SortDirection.Ascending);
        sortOrderLocText?.Set(sortOrderStrings.GetValueOrDefault(model.SortType));
        foreach (var (key, toggle) in Keys)
        {
            toggle?.SetWithoutNotify(key == model.SortType);
            toggle?.ShowState();
        }
    }

    /// <summary>
    /// The first toggle that is on, in the order of Keys, gives the sort key. With Blood on and the
    /// order toggle off, the filter gets Descending and [Blood, Id]; its other members stay as they
    /// were in the model.
    /// </summary>
    void HandOver() =>
        Model?.OnUpdateFilter?.Invoke(
            Model.Filter with
            {
                SortDirection = sortOrderToggle?.IsOn == true ? SortDirection.Ascending : SortDirection.Descending,
                SortTypes = [Keys.FirstOrDefault(entry => entry.Toggle?.IsOn == true).Key, SortType.Id],
            }
        );
}
