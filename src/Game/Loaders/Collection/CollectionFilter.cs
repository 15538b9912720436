using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Which cards the collection shows and in which order, and the controls that choose.</summary>
sealed class CollectionFilter(ICardCollectionService cardCollectionService)
{
    /// <summary>The highest cost button, which stands for every higher cost too.</summary>
    public const int MaxManaFilter = 8;

    static readonly string[] QuickFilterStrings = ["violent", "elitist", "beasts", "murderers", "seducers", "other"];

    readonly BehaviorSubject<CardFilter> cardFilter = new(DefaultFilter);

    public IObservable<CardFilter> CardFilter => cardFilter;

    static CardFilter DefaultFilter =>
        new() { AllowMoreThanLargestManaCost = true, SortTypes = [SortType.Blood, SortType.Id] };

    public CardCollectionFilterAreaModel CreateFilterAreaModel(CardFilter filter) =>
        new(
            new()
            {
                Show = true,
                ManaFilterItemContainerModel = CreateManaFilterModel(filter),
                UnownedFilterEnabled = filter.ShowUnowned,
                UnownedFilter = show => UpdateCardFilter(cardFilter.Value with { ShowUnowned = show }),
            },
            new(filter.SearchTerm) { ContentType = InputContentType.Standard, OnInputChanged = Search }
        );

    public FilterOptionsModel CreateFilterPopupModel(CardFilter filter, Action close) =>
        new(filter, MaxManaFilter)
        {
            QuickFilterItemModels =
            [
                .. QuickFilterStrings.Select(tag => new QuickFilterItemModel(tag, tag == filter.QuickSearchTerm)),
            ],
            OnClearFilter = ClearFilter,
            OnUpdateFilter = changed =>
                UpdateCardFilter(
                    changed.ManaCosts?.Contains(MaxManaFilter) == true
                        ? changed with
                        {
                            AllowMoreThanLargestManaCost = true,
                        }
                        : changed
                ),
            OnClosePressed = close,
        };

    public SortOptionsModel CreateSortOptionsModel(CardFilter filter, Action close) =>
        new(filter) { OnUpdateFilter = UpdateCardFilter, OnClosePressed = close };

    void UpdateCardFilter(CardFilter filter)
    {
        cardCollectionService.SetPlayLoadingTweens(true);
        cardFilter.OnNext(filter);
    }

    ManaFilterItemContainerModel CreateManaFilterModel(CardFilter filter) =>
        new(
            new FilterOptionsModel(filter, MaxManaFilter).ManaFilterItemModels.ConvertAll(button =>
                button with
                {
                    OnPressed = () => OnManaFilterPressed(button.ManaAmount),
                }
            )
        );

    void Search(string text)
    {
        if (text != (cardFilter.Value.SearchTerm ?? ""))
            UpdateCardFilter(cardFilter.Value with { SearchTerm = text });
    }

    /// <summary>Above the grid, one cost is chosen at a time.</summary>
    void OnManaFilterPressed(int cost) =>
        UpdateCardFilter(
            cardFilter.Value.ManaCosts?.Contains(cost) == true
                ? cardFilter.Value with
                {
                    ManaCosts = null,
                }
                : cardFilter.Value with
                {
                    ManaCosts = [cost],
                    AllowMoreThanLargestManaCost = cost == MaxManaFilter,
                }
        );

    void ClearFilter() =>
        UpdateCardFilter(
            DefaultFilter with
            {
                SortTypes = cardFilter.Value.SortTypes ?? DefaultFilter.SortTypes,
                SortDirection = cardFilter.Value.SortDirection,
                ShowUnowned = cardFilter.Value.ShowUnowned,
            }
        );
}
