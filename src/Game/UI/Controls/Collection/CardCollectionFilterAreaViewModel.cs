namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The filters that are always at hand above the collection.</summary>
public sealed record CardCollectionFilterAreaModel(
    FilterOptionsDrawerModel? FilterOptionsDrawerModel = null,
    InputFieldModel? SearchFilterModel = null
);

/// <summary>The search field and the drawer of filters.</summary>
public sealed class CardCollectionFilterAreaViewModel : AnimatedViewModel<CardCollectionFilterAreaModel>
{
    public InputFieldViewModel? searchFilter;
    public FilterOptionsDrawerViewModel? filterOptionsDrawer;

    public static IReadOnlyDictionary<string, CardCollectionFilterAreaModel> StaticTestData =>
        new Dictionary<string, CardCollectionFilterAreaModel> { ["Example"] = new() };

    protected override Task Transition(CardCollectionFilterAreaModel newModel)
    {
        StoreModel(newModel);
        ShowSearch(newModel);
        return filterOptionsDrawer.TransitionTo(newModel.FilterOptionsDrawerModel);
    }

    protected override void OnModelChanged(CardCollectionFilterAreaModel model)
    {
        ShowSearch(model);
        filterOptionsDrawer?.Model = model.FilterOptionsDrawerModel;
    }

    // While the player types, the field is ahead of the model.
    void ShowSearch(CardCollectionFilterAreaModel model)
    {
        if (searchFilter?.InputField is not { IsFocused: true })
            searchFilter?.Model = model.SearchFilterModel;
    }
}
