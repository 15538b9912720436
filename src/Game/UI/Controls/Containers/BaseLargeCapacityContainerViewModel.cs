namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

public enum ListDirection
{
    Horizontal,
    Vertical,
}

/// <summary>The rows of a long scrolling list.</summary>
public class BaseLargeCapacityContainerModel<T>
    where T : class
{
    public List<T> Models { get; set; } = [];

    /// <summary>The row to scroll to when the model is applied.</summary>
    public int? StartingModelIndex { get; set; }
    public Vector2? TemplateSizeOverride { get; set; }
}

/// <summary>A scrolling list that keeps only a window of views alive, and places them by arithmetic instead of layout.</summary>
public abstract partial class BaseLargeCapacityContainerViewModel<TViewModelClass, TModelClass, T>
    : Component,
        IViewModel<TModelClass?>
    where TViewModelClass : Component, IViewModel<T>
    where TModelClass : BaseLargeCapacityContainerModel<T>
    where T : class
{
    /// <summary>In lengths of the list a second.</summary>
    const float SlowestAudibleScroll = 0.05f;

    public ScrollView? scrollRect;
    public RectTransform contentContainer = null!;
    public RectTransform? viewportContainer;
    public ITemplate<TViewModelClass>? template;
    public Vector2 templateSizeVertical = new(100);
    public Vector2 templateSizeHorizontal = new(100);
    public bool expandSizeToContainer;
    public float spacing;

    /// <summary>Puts as many items beside each other as there is room for.</summary>
    public bool fillsLines;
    public float contentBufferBefore;
    public float contentBufferAfter;
    public ListDirection direction = ListDirection.Horizontal;
    public int bufferCount = 2;
    public bool reverseSiblingIndex;

    /// <summary>Uses the landscape template and direction while the screen is not portrait.</summary>
    public bool reactive;
    public ITemplate<TViewModelClass>? templateLandscape;
    public ListDirection directionLandscape = ListDirection.Vertical;

    public bool playAudioWhileScrolling;
    public SoundEvent? scrollingAudio;
    public SoundParameter? menuScrollRTPC;

    [Inject(Optional = true)]
    ReactiveUIService? reactiveUIService = null;

    [Model]
    TModelClass? model;
    bool rebuildPending;

    /// <summary>When off, every model gets a view of its own.</summary>
    public bool Optimize { get; set; } = true;

    public virtual TModelClass? Model
    {
        get => model;
        set
        {
            model = value;
            OnBeforeModelProcessed(ref model);
            start = model?.StartingModelIndex;
            Rebuild();
            OnAfterModelProcessed(ref model);
        }
    }

    /// <summary>Named sample models for the preview gallery.</summary>
    public virtual IReadOnlyDictionary<string, TModelClass>? TestData => null;

    public ListDirection Direction => IsLandscape ? directionLandscape : direction;
    public ITemplate<TViewModelClass>? Template => IsLandscape ? templateLandscape : template;
    public Vector2 TemplateAnchor => IsVertical ? new(0.5f, 1) : new(0, 0.5f);
    public Vector2 TemplatePivot => IsVertical ? new(0.5f, 0) : new(0, 0.5f);

    public Vector2 TemplateRectSize
    {
        get
        {
            var size = model?.TemplateSizeOverride ?? (IsVertical ? templateSizeVertical : templateSizeHorizontal);
            if (!expandSizeToContainer)
                return size;

            return size * (IsVertical ? contentContainer.Rect.Width / size.X : contentContainer.Rect.Height / size.Y);
        }
    }

    bool IsLandscape => reactive && reactiveUIService is { IsPortrait: false };
    bool IsVertical => Direction == ListDirection.Vertical;
    Axis ListAxis => IsVertical ? Axis.Vertical : Axis.Horizontal;

    /// <summary>Lists its items in another direction, once its size has changed. About the same ones stay in view.</summary>
    public void Turn(ListDirection direction)
    {
        this.direction = direction;
        scrollRect?.Turn(ListAxis);
        shown = contentContainer.AnchoredPosition = Vector2.Zero;
    }

    protected virtual void OnBeforeModelProcessed(ref TModelClass? stored) { }

    protected virtual void OnAfterModelProcessed(ref TModelClass? stored) { }

    protected override void OnCreated()
    {
        if (scrollRect is not null)
        {
            scrollRect
                .ValueChanged.Subscribe(position =>
                    Guarded(() =>
                    {
                        RememberPlace();
                        Reposition(position[(int)ListAxis], force: false);
                    })
                )
                .AddTo(this);
            (scrollRect.Horizontal, scrollRect.Vertical) = (!IsVertical, IsVertical);
            SetUpScrollSound(scrollRect);
        }

        contentContainer.AnchoredPosition = Vector2.Zero;
        PoolExistingChildren();
    }

    protected override void OnRectSizeChanged()
    {
        if (rebuildPending)
            return;

        RememberPlace();
        RebuildNextFrame().Forget();
    }

    async Task RebuildNextFrame()
    {
        rebuildPending = true;
        await Wait.NextFrame(DestroyToken);
        rebuildPending = false;
        Rebuild(isResized: true);
    }

    void SetUpScrollSound(ScrollView view)
    {
        if (!playAudioWhileScrolling && (scrollingAudio is null || menuScrollRTPC is null))
            return;

        GameLogger.Debug("[ScrollAudio] Setting up scroll audio event subscription");
        var (lastPosition, lastTime) = (view.NormalisedPosition, Time.Now);
        view.ValueChanged.Where(_ => playAudioWhileScrolling && Time.Now - lastTime > 0.01f)
            .Subscribe(position =>
                Guarded(() =>
                {
                    PlayScrollSound(Vector2.Distance(position, lastPosition) / (Time.Now - lastTime));
                    (lastPosition, lastTime) = (position, Time.Now);
                })
            )
            .AddTo(this);
    }

    void PlayScrollSound(float speed)
    {
        if (speed < SlowestAudibleScroll)
            return;

        menuScrollRTPC?.Set(Maths.Clamp(2 * speed, 0.1f, 2), this);
        scrollingAudio?.Post(this);
    }

    // A failure that reached the stream would end it, and the list would never move again.
    static void Guarded(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            GameLogger.Exception(error);
        }
    }
}
