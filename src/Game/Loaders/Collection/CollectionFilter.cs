/*
 * Keeps the current card filter and builds the controls that change it. Each control makes a
 * changed copy of the filter and passes it to UpdateCardFilter, which publishes it through
 * CardFilter; the loader then fetches the matching list and builds new controls from the new
 * value. The quick bar above the grid and the popup share this one filter, but treat mana costs
 * differently.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Which cards the collection shows and in which order, and the controls that choose.</summary>
sealed class CollectionFilter(ICardCollectionService cardCollectionService)
{
    /// <summary>The highest cost button, which stands for every higher cost too.</summary>
    public const int MaxManaFilter = 8;

    /// <summary>
    /// These tags are compared with QuickSearchTerm to mark the chosen button, so they must match
    /// the stored term exactly.
    /// </summary>
    static readonly string[] QuickFilterStrings = ["violent", "elitist", "beasts", "murderers", "seducers", "other"];

    /// <summary>
    /// A BehaviorSubject hands its current value to a new subscriber, so the card list can load
    /// before the player touches a filter.
    /// </summary>
    readonly BehaviorSubject<CardFilter> cardFilter = new(DefaultFilter);

    public IObservable<CardFilter> CardFilter => cardFilter;

    static CardFilter DefaultFilter =>
        new() { AllowMoreThanLargestManaCost = true, SortTypes = [SortType.Blood, SortType.Id] };

    CardFilter Current => cardFilter.Value;

    public CardCollectionFilterAreaModel CreateFilterAreaModel() =>
        new(
            new()
            {
                Show = true,
                ManaFilterItemContainerModel = CreateManaFilterModel(),
                UnownedFilterEnabled = Current.ShowUnowned,
                UnownedFilter = show => UpdateCardFilter(Current with { ShowUnowned = show }),
            },
            new(Current.SearchTerm) { ContentType = InputContentType.Standard, OnInputChanged = Search }
        );

    public FilterOptionsModel CreateFilterPopupModel(Action close) =>
        new(Current, MaxManaFilter)
        {
            QuickFilterItemModels =
            [
                .. QuickFilterStrings.Select(tag => new QuickFilterItemModel(tag, tag == Current.QuickSearchTerm)),
            ],
            OnClearFilter = ClearFilter,
            OnUpdateFilter = AdoptFromPopup,
            OnClosePressed = close,
        };

    public SortOptionsModel CreateSortOptionsModel(Action close) =>
        new(Current) { OnUpdateFilter = UpdateCardFilter, OnClosePressed = close };

    /// <summary>
    /// The tweens are switched on before the filter is published, because subscribers may react
    /// within OnNext.
    /// </summary>
    void UpdateCardFilter(CardFilter filter)
    {
        cardCollectionService.SetPlayLoadingTweens(true);
        cardFilter.OnNext(filter);
    }

    /// <summary>
    /// Borrows the buttons of the popup's model and swaps only their press handler, so that here a
    /// press goes through OnManaFilterPressed.
    /// </summary>
    ManaFilterItemContainerModel CreateManaFilterModel() =>
        new(
            new FilterOptionsModel(Current, MaxManaFilter).ManaFilterItemModels.ConvertAll(button =>
                button with
                {
                    OnPressed = () => OnManaFilterPressed(button.ManaAmount),
                }
            )
        );

    void Search(string text)
    {
        // A missing term counts as empty text. Without this test, input that changes nothing would
        // reload the list and replay the tweens.
        if (text != (Current.SearchTerm ?? ""))
            UpdateCardFilter(Current with { SearchTerm = text });
    }

    /// <summary>Above the grid, one cost is chosen at a time.</summary>
    void OnManaFilterPressed(int cost)
    {
        // Pressing the chosen cost again removes it. Pressing 3 gives [3] with higher costs
        // excluded; pressing 8 gives [8] and lets costs such as 9 through.
        if (Current.ManaCosts?.Contains(cost) == true)
            UpdateCardFilter(Current with { ManaCosts = null });
        else
            UpdateCardFilter(Current with { ManaCosts = [cost], AllowMoreThanLargestManaCost = cost == MaxManaFilter });
    }

    void AdoptFromPopup(CardFilter filter)
    {
        // The popup can select several costs, so it is enough that 8 is among them: [2, 8] also
        // admits 9.
        if (filter.ManaCosts?.Contains(MaxManaFilter) == true)
            filter = filter with { AllowMoreThanLargestManaCost = true };
        UpdateCardFilter(filter);
    }

    /// <summary>
    /// Resets the search text, quick tag and mana costs, but keeps the sorting and the choice to
    /// show unowned cards.
    /// </summary>
    void ClearFilter() =>
        UpdateCardFilter(
            DefaultFilter with
            {
                SortTypes = Current.SortTypes ?? DefaultFilter.SortTypes,
                SortDirection = Current.SortDirection,
                ShowUnowned = Current.ShowUnowned,
            }
        );
}
