/*
 * Holds one row of collection tiles and builds its staggered entrance. A caller runs
 * EvaluateSequenceStart first and then GenerateSequence, which merges the tiles' own tweens into
 * one sequence. Both walk ActiveViewModels, so the row must have its tiles before either call.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The tiles of one row of the collection.</summary>
public sealed class CardCollectionCardContainerModel : BaseContainerModel<CardCollectionCardModel>
{
    public CardCollectionCardContainerModel(List<CardCollectionCardModel>? models = null) => Models = models;
}

/// <summary>A row of the collection, whose tiles enter one after another.</summary>
public sealed class CardCollectionCardContainerViewModel
    : BaseContainerViewModel<CardCollectionCardViewModel, CardCollectionCardContainerModel, CardCollectionCardModel>,
        IEntryTweenProvider
{
    /// <summary>Seconds between tiles.</summary>
    public float tweenCascading = 0.05f;

    public override IReadOnlyDictionary<string, CardCollectionCardContainerModel> TestData =>
        new Dictionary<string, CardCollectionCardContainerModel>
        {
            ["Example"] = new([.. Enumerable.Repeat(CardCollectionCardViewModel.StaticTestData["Example"], 3)]),
        };

    public void EvaluateSequenceStart()
    {
        foreach (var tile in ActiveViewModels)
            tile.EvaluateSequenceStart();
    }

    public Tween GenerateSequence(out float nonBlockingDuration)
    {
        var sequence = Tween.Sequence();
        // A tile without an entrance still uses up its turn, as the delay comes from its index.
        foreach (var (index, tile) in ActiveViewModels.Index())
            if (tile.GenerateSequence(out _) is { } entrance)
                sequence.Insert(index * tweenCascading, entrance);

        // Counts the stagger alone, not the length of the tweens: three tiles at 0.05 give 0.15.
        nonBlockingDuration = ActiveViewModels.Count * tweenCascading;
        return sequence;
    }
}
