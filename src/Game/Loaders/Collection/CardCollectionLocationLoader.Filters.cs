/*
 * Holds the collection's current filter in cardFilter and builds the filter bar, the filter popup
 * and the sort panel from it. Changes run in a circle: a control makes an altered copy of the
 * filter and gives it to UpdateCardFilter, which publishes it for new models to be built from. The
 * handlers of the bar start from cardFilter.Value at the moment of the press, not from the filter
 * their model was built with, so a change made in between is kept.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    /// <summary>The highest cost button, which stands for every higher cost too.</summary>
    const int MaxManaFilter = 8;

    /// <summary>
    /// Each string is both the tag handed to its button and the value compared with
    /// QuickSearchTerm, so at most one button is selected.
    /// </summary>
    static readonly string[] QuickFilterStrings = ["violent", "elitist", "beasts", "murderers", "seducers", "other"];

    readonly BehaviorSubject<CardFilter> cardFilter = new(new());

    static CardFilter DefaultFilter =>
        new() { AllowMoreThanLargestManaCost = true, SortTypes = [SortType.Blood, SortType.Id] };

    void UpdateCardFilter(CardFilter filter)
    {
        // Switched on before the filter goes out, because subscribers react within OnNext.
        cardCollectionService.SetPlayLoadingTweens(true);
        cardFilter.OnNext(filter);
    }

    CardCollectionFilterAreaModel CreateFilterAreaModel(CardFilter filter) =>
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

    /// <summary>
    /// Takes the popup's own button models and replaces only the press handler. That handler works
    /// as a toggle: with [3] chosen, 3 clears the costs, 5 gives [5], and 8 gives [8] and lets
    /// higher costs through.
    /// </summary>
    ManaFilterItemContainerModel CreateManaFilterModel(CardFilter filter) =>
        new(
            new FilterOptionsModel(filter, MaxManaFilter).ManaFilterItemModels.ConvertAll(button =>
                button with
                {
                    OnPressed = () => OnManaFilterPressed(button.ManaAmount),
                }
            )
        );

    /// <summary>
    /// Several costs can be chosen here. If the highest is among them, as in [3, 8], costs above 8
    /// are let in as well; otherwise the changed filter is passed on untouched.
    /// </summary>
    FilterOptionsModel CreateFilterPopupModel(CardFilter filter) =>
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
            OnClosePressed = CloseDeckDialogs,
        };

    SortOptionsModel CreateSortOptionsModel(CardFilter filter) =>
        new(filter) { OnUpdateFilter = UpdateCardFilter, OnClosePressed = CloseDeckDialogs };

    void Search(string text)
    {
        // No search term counts as empty text, so a field that reports "" on an unsearched
        // collection does not publish the filter again.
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

    /// <summary>
    /// Drops the search term, the costs and the quick tag, but keeps the sort order, its direction
    /// and the choice to show unowned cards, which the player has not asked to clear. The default
    /// sort applies only when none is set.
    /// </summary>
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
