/*
 * Lets the player change a card filter by cost, quick term, search text and ownership.
 * OnModelChanged fills the controls from a FilterOptionsModel; a control's event then builds a
 * changed copy of the filter field, which HandOver completes, stores and sends through
 * OnUpdateFilter. The active icon is refreshed in OnModelChanged alone, so whoever handles the
 * callback has to supply a new model for it to follow.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A card filter, and the choices by which it can be changed.</summary>
public sealed class FilterOptionsModel(CardFilter filter, int maxManaFilter)
{
    public CardFilter Filter { get; } = filter;

    /// <summary>
    /// Offers the costs from 1 to maxManaFilter, the last of them with Plus: a maximum of 7 gives 1
    /// to 6 and then 7 with Plus. A negative maximum is raised to 0 and gives an empty list, since
    /// Range throws on a negative count.
    /// </summary>
    public List<ManaFilterItemModel> ManaFilterItemModels { get; } =
    [
        .. Enumerable
            .Range(1, Math.Max(maxManaFilter, 0))
            .Select(cost => new ManaFilterItemModel(
                cost,
                Plus: cost == maxManaFilter,
                Selected: filter.ManaCosts?.Contains(cost) == true
            )),
    ];

    public List<QuickFilterItemModel> QuickFilterItemModels { get; init; } = [];
    public bool ShowUnowned { get; } = filter.ShowUnowned;
    public InputFieldModel InputFieldModel { get; } = new(filter.SearchTerm);
    public Action? OnClearFilter { get; init; }
    public Action<CardFilter>? OnUpdateFilter { get; init; }
    public Action? OnClosePressed { get; init; }
}

/// <summary>The filter panel. It filters nothing itself: each change hands a new filter to the screen.</summary>
public sealed class FilterOptionsViewModel : ViewModel<FilterOptionsModel>
{
    const float ActiveIconFadeSeconds = 0.33f;

    public ManaFilterItemContainerViewModel? manaFilter;
    public QuickFilterItemContainerViewModel? quickFilter;
    public InputFieldViewModel? inputField;
    public Toggle? unownedToggle;
    public Button? clearButton;
    public Button? closeButton;

    /// <summary>Of the button that opens the panel, which stays lit while the panel is open.</summary>
    public Canvas? filterButtonCanvas;

    /// <summary>Shows while any filter is set.</summary>
    public Image? filterActiveIcon;

    CardFilter filter = new();
    bool? isShownActive;

    protected override void OnStart()
    {
        unownedToggle?.Changed.Subscribe(ShowUnowned).AddTo(this);
        inputField?.InputField?.EditEnded.Subscribe(Search).AddTo(this);
        clearButton?.Clicked.Subscribe(_ => Clear()).AddTo(this);
        Forward(closeButton, model => model.OnClosePressed);
    }

    protected override void OnModelChanged(FilterOptionsModel model)
    {
        filter = model.Filter;
        unownedToggle?.SetWithoutNotify(model.ShowUnowned);
        unownedToggle?.ShowState();
        inputField?.Model = model.InputFieldModel;
        manaFilter?.Model = new(
            model.ManaFilterItemModels.ConvertAll(cost => cost with { OnPressed = () => ToggleCost(cost.ManaAmount) })
        );
        quickFilter?.Model = new(
            model.QuickFilterItemModels.ConvertAll(term => term with { OnPressed = () => ToggleTerm(term.SearchTerm) })
        );
        ShowWhetherActive();
    }

    void ToggleCost(int cost)
    {
        // Works on a copy, so the list inside the current filter stays as it is. Pressing 3 turns
        // [2, 3] into [2]; pressing 2 after that empties the list, which is handed over as null.
        List<int> costs = [.. filter.ManaCosts ?? []];
        if (!costs.Remove(cost))
            costs.Add(cost);

        HandOver(filter with { ManaCosts = costs is [] ? null : costs });
    }

    /// <summary>
    /// A press on the term already set takes it away; another term replaces it, so at most one is
    /// set.
    /// </summary>
    void ToggleTerm(string term) =>
        HandOver(filter with { QuickSearchTerm = filter.QuickSearchTerm == term ? "" : term });

    void ShowUnowned(bool show) => HandOver(filter with { ShowUnowned = show }, clearable: false);

    void Search(string text) => HandOver(filter with { SearchTerm = text });

    void Clear()
    {
        unownedToggle?.IsOn = false;
        Model?.OnClearFilter?.Invoke();
    }

    void HandOver(CardFilter changed, bool clearable = true)
    {
        // Stored before the callback runs, so a second change made before a new model arrives
        // builds on the first. AllowMoreThanLargestManaCost is derived here, and is true only
        // while ManaCosts is null, whatever the incoming filter said.
        filter = changed with { AllowMoreThanLargestManaCost = changed.ManaCosts is null, Clearable = clearable };
        Model?.OnUpdateFilter?.Invoke(filter);
    }

    void ShowWhetherActive()
    {
        var active = filter.ShowUnowned || filter.ManaCosts is [_, ..] || filter.GetSearchTerms().Length > 0;
        // isShownActive starts as null, so the first model always sets the looks; later ones start
        // tweens only when the state flips.
        if (active == isShownActive)
            return;

        isShownActive = active;
        var look = clearButton?.GetComponent<ButtonVisual>();
        if (active)
            look?.TweenButtonDefault();
        else
            look?.TweenButtonInactive();

        if (filterActiveIcon is { } icon)
            Tween.To(() => icon.Alpha, alpha => icon.Alpha = alpha, active ? 1f : 0, ActiveIconFadeSeconds);
    }
}
