/*
 * Pairs a list of card attribute models with the container that shows a label view for them; the
 * list handling is all inherited from the base container types, and the one sample is an empty
 * list.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The attributes of one card.</summary>
public sealed class CardAttributesContainerModel : BaseContainerModel<CardAttributesModel>
{
    public CardAttributesContainerModel(List<CardAttributesModel>? models = null) => Models = models;
}

/// <summary>A list of attribute labels.</summary>
public sealed class CardAttributesContainerViewModel
    : BaseContainerViewModel<CardAttributesViewModel, CardAttributesContainerModel, CardAttributesModel>
{
    public override IReadOnlyDictionary<string, CardAttributesContainerModel> TestData =>
        new Dictionary<string, CardAttributesContainerModel> { ["Example"] = new([]) };
}
