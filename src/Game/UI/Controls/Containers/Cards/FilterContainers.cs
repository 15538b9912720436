/*
 * Declares three pairs of list model and container view: the bars of a cost curve, the buttons of
 * the cost filter and those of the quick filter. The pairs share no state and differ only in their
 * item types and samples, while the handling of a list comes from the base container types. Each
 * view offers its samples both as a static property and through the instance override.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A deck's cost curve.</summary>
public sealed class ManaCurveBarContainerModel : BaseContainerModel<ManaCurveBarModel>
{
    /// <summary>
    /// Without an argument Models is assigned null, not an empty list.
    /// </summary>
    public ManaCurveBarContainerModel(List<ManaCurveBarModel>? models = null) => Models = models;
}

/// <summary>The bars of a cost curve.</summary>
public sealed class ManaCurveBarContainerViewModel
    : BaseContainerViewModel<ManaCurveBarViewModel, ManaCurveBarContainerModel, ManaCurveBarModel>
{
    /// <summary>
    /// Looks the sample bar up once and repeats it, so the six bars are alike. The dictionary is
    /// built anew at each read.
    /// </summary>
    public static IReadOnlyDictionary<string, ManaCurveBarContainerModel> StaticTestData =>
        new Dictionary<string, ManaCurveBarContainerModel>
        {
            ["Example"] = new([.. Enumerable.Repeat(ManaCurveBarViewModel.StaticTestData["Example"], 6)]),
        };

    /// <summary>
    /// An override cannot be static, so this one forwards to the property that can be read without
    /// a view.
    /// </summary>
    public override IReadOnlyDictionary<string, ManaCurveBarContainerModel> TestData => StaticTestData;
}

/// <summary>The costs to filter by.</summary>
public sealed class ManaFilterItemContainerModel : BaseContainerModel<ManaFilterItemModel>
{
    public ManaFilterItemContainerModel(List<ManaFilterItemModel>? models = null) => Models = models;
}

/// <summary>The buttons of the cost filter.</summary>
public sealed class ManaFilterItemContainerViewModel
    : BaseContainerViewModel<ManaFilterItemViewModel, ManaFilterItemContainerModel, ManaFilterItemModel>
{
    /// <summary>
    /// Takes all the samples of the item view instead of repeating one, so a sample added there
    /// shows up here too.
    /// </summary>
    public static IReadOnlyDictionary<string, ManaFilterItemContainerModel> StaticTestData =>
        new Dictionary<string, ManaFilterItemContainerModel>
        {
            ["Example"] = new([.. ManaFilterItemViewModel.StaticTestData.Values]),
        };

    public override IReadOnlyDictionary<string, ManaFilterItemContainerModel> TestData => StaticTestData;
}

/// <summary>The search terms on offer.</summary>
public sealed class QuickFilterItemContainerModel : BaseContainerModel<QuickFilterItemModel>
{
    public QuickFilterItemContainerModel(List<QuickFilterItemModel>? models = null) => Models = models;
}

/// <summary>The buttons of the quick filter.</summary>
public sealed class QuickFilterItemContainerViewModel
    : BaseContainerViewModel<QuickFilterItemViewModel, QuickFilterItemContainerModel, QuickFilterItemModel>
{
    public static IReadOnlyDictionary<string, QuickFilterItemContainerModel> StaticTestData =>
        new Dictionary<string, QuickFilterItemContainerModel>
        {
            ["Example"] = new([.. Enumerable.Repeat(QuickFilterItemViewModel.StaticTestData["Example"], 3)]),
        };

    public override IReadOnlyDictionary<string, QuickFilterItemContainerModel> TestData => StaticTestData;
}
