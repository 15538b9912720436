/*
 * Cuts the collection into rows of tiles for a scrolling list that keeps views for only a window
 * of them. Setting the model runs OnBeforeModelProcessed, which sizes the rows and switches the
 * drop target, then the base rebuild, then OnAfterModelProcessed, which plays the entrance over
 * the rows that now have views. One cascade is held at a time, and it is finished before another
 * starts or the view is destroyed.
 */
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The collection's tiles, in rows.</summary>
public sealed class CardCollectionCardGroupContainerModel
    : BaseLargeCapacityContainerModel<CardCollectionCardContainerModel>
{
    public CardCollectionCardGroupContainerModel(List<CardCollectionCardContainerModel>? models = null) =>
        Models = models ?? [];

    /// <summary>The last row holds the remainder.</summary>
    public CardCollectionCardGroupContainerModel(IEnumerable<CardCollectionCardModel> cardModels, int numPerGroup)
        : this([.. cardModels.Chunk(numPerGroup).Select(row => new CardCollectionCardContainerModel([.. row]))]) =>
        NumPerGroup = numPerGroup;

    /// <summary>
    /// Null when ready-made rows were passed in; no row size is then worked out from it.
    /// </summary>
    public int? NumPerGroup { get; }
    public bool CanDropCard { get; init; }
    public bool ShouldPlayTweens { get; init; }
    public Action<SceneObject?>? ItemDropped { get; init; }
}

/// <summary>The scrolling grid of the collection. Its rows cascade in when the model asks for it.</summary>
public sealed class CardCollectionCardGroupContainerViewModel
    : BaseLargeCapacityContainerViewModel<
        CardCollectionCardContainerViewModel,
        CardCollectionCardGroupContainerModel,
        CardCollectionCardContainerModel
    >
{
    public Vector2 sizePerCard = new(600, 900);
    public DragTarget? dragTarget;
    public SceneObject? dragTargetIndicator;

    /// <summary>Seconds between rows.</summary>
    public float tweenCascading;
    public SoundEvent? onTweenAudio;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    TweenSequence? cascade;

    public override IReadOnlyDictionary<string, CardCollectionCardGroupContainerModel> TestData =>
        new Dictionary<string, CardCollectionCardGroupContainerModel>
        {
            ["Large"] = new(
                Enumerable.Repeat(CardCollectionCardViewModel.StaticTestData["Example"], 300),
                numPerGroup: 3
            ),
        };

    /// <summary>
    /// Reads Model at the moment of the drop, so the handler is that of the current model.
    /// </summary>
    protected override void OnStart() =>
        dragTarget?.DroppedItem.Subscribe(item => Model?.ItemDropped?.Invoke(item)).AddTo(this);

    protected override void OnDestroyed() => FinishCascade();

    protected override void OnBeforeModelProcessed(ref CardCollectionCardGroupContainerModel? stored)
    {
        if (stored is null)
            return;

        // Set before the base setter rebuilds, as TemplateRectSize reads the override: 3 columns
        // of 600 by 900 make a row of 1800 by 900.
        if (stored.NumPerGroup is { } columns)
            stored.TemplateSizeOverride = sizePerCard with { X = sizePerCard.X * columns };
        dragTarget?.Enabled = stored.CanDropCard;
        dragTargetIndicator?.SetActive(stored.CanDropCard);
    }

    protected override void OnAfterModelProcessed(ref CardCollectionCardGroupContainerModel? stored)
    {
        if (stored is not { ShouldPlayTweens: true })
            return;

        FinishCascade();
        PlayCascade();
        // The model's own flag is init-only and stays set, so assigning the same model again plays
        // the cascade again.
        cardCollectionService.SetPlayLoadingTweens(false);
    }

    void PlayCascade()
    {
        cascade = Tween.Sequence();
        var position = 0f;
        foreach (var row in GetOrderedViewModels())
        {
            row.EvaluateSequenceStart();
            cascade.Insert(position, row.GenerateSequence(out var busy));
            // Rows overlap, as busy covers only the stagger of the tiles. With a busy of 0.15 and
            // a tweenCascading of 0.1, rows start at 0, 0.25 and 0.5.
            position += busy + tweenCascading;
        }

        onTweenAudio?.Post(this);
        cascade.Play();
    }

    void FinishCascade()
    {
        cascade?.Kill(complete: true);
        cascade = null;
    }
}
