/*
 * Shows the collection's cost and ownership filters in a drawer and reports changes of the
 * ownership toggle. UpdateLayout carries a model's values to the controls. In the other direction,
 * OnStart subscribes to the toggle once, and each change goes to the UnownedFilter callback of
 * whichever model is current by then.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The collection's filters by cost and by ownership.</summary>
public sealed class FilterOptionsDrawerModel : DrawerContainerModel
{
    public ManaFilterItemContainerModel? ManaFilterItemContainerModel { get; set; }
    public bool UnownedFilterEnabled { get; set; }
    public Action<bool>? UnownedFilter { get; set; }
}

/// <summary>The drawer of the collection's filters.</summary>
public sealed class FilterOptionsDrawerViewModel : DrawerContainerViewModel<FilterOptionsDrawerModel>
{
    public ManaFilterItemContainerViewModel? manaFilter;
    public Toggle? unownedToggle;

    public static IReadOnlyDictionary<string, FilterOptionsDrawerModel> StaticTestData =>
        new Dictionary<string, FilterOptionsDrawerModel>
        {
            ["Example"] = new()
            {
                Show = true,
                ManaFilterItemContainerModel = ManaFilterItemContainerViewModel.StaticTestData["Example"],
            },
        };

    /// <summary>
    /// Fills in just the members declared on this model, so those of the base, such as Show, keep a
    /// new model's defaults.
    /// </summary>
    public override FilterOptionsDrawerModel CopyModel(FilterOptionsDrawerModel model) =>
        new()
        {
            ManaFilterItemContainerModel = model.ManaFilterItemContainerModel,
            UnownedFilterEnabled = model.UnownedFilterEnabled,
            UnownedFilter = model.UnownedFilter,
        };

    protected override void OnStart()
    {
        base.OnStart();
        unownedToggle?.Changed.Subscribe(enabled => Model?.UnownedFilter?.Invoke(enabled)).AddTo(this);
    }

    protected override void UpdateLayout(FilterOptionsDrawerModel newModel)
    {
        manaFilter?.Model = newModel.ManaFilterItemContainerModel;
        // Set without raising Changed, or showing a model would call UnownedFilter as if the
        // player had pressed the toggle.
        unownedToggle?.SetWithoutNotify(newModel.UnownedFilterEnabled);
        unownedToggle?.ShowState();
    }
}
