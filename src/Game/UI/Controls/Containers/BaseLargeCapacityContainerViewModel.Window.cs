namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

public abstract partial class BaseLargeCapacityContainerViewModel<TViewModelClass, TModelClass, T>
{
    // With S slots, slot s shows the model indices s, s + S, s + 2S and so on.
    readonly List<Slot> slots = [];
    readonly Queue<TViewModelClass> pool = new();
    Vector2 itemSize;
    float workingTemplateSize;
    int modelCount;
    int numVisible;
    float currentValue;
    int itemsPerLine = 1;

    /// <summary>The item to scroll to, once there is a layout.</summary>
    int? start;

    /// <summary>How far along the list was last scrolled, which it shows again whenever it gets another size.</summary>
    float place;

    /// <summary>Where that put the content. Anywhere else, it has been scrolled since.</summary>
    Vector2? shown;

    int Across => 1 - (int)ListAxis;
    int LineCount => (modelCount + itemsPerLine - 1) / itemsPerLine;

    /// <summary>The first model that has a view.</summary>
    int FirstIndex
    {
        get
        {
            var line = Maths.CeilToInt(Along(currentValue) * (LineCount - numVisible)) - bufferCount;
            return Optimize ? Math.Max(line, 0) * itemsPerLine : 0;
        }
    }

    /// <summary>The listed views, in the order of the models that they show.</summary>
    public List<TViewModelClass> GetOrderedViewModels() =>
        [.. slots.OrderBy(slot => slot.Index).Select(slot => slot.View)];

    void Rebuild(bool isResized = false)
    {
        if (model is null || viewportContainer is null)
            return;

        // The same position is another place in a list of another length.
        if (modelCount != model.Models.Count)
            (modelCount, shown) = (model.Models.Count, null);

        itemSize = TemplateRectSize;
        workingTemplateSize = spacing + itemSize[(int)ListAxis];
        itemsPerLine = fillsLines ? Math.Max(1, (int)(contentContainer.Rect.Size[Across] / itemSize[Across])) : 1;
        contentContainer.SetSize(ListAxis, contentBufferBefore + contentBufferAfter + workingTemplateSize * LineCount);

        // Before the first layout a stretched item has no length yet.
        numVisible =
            workingTemplateSize > 0
                ? Math.Max(0, Maths.CeilToInt(viewportContainer.Rect.Size[(int)ListAxis] / workingTemplateSize))
                : 0;
        if (numVisible > 0 && (isResized || start is not null))
            ShowPlace();

        currentValue = scrollRect?.NormalisedPosition[(int)ListAxis] ?? currentValue;
        Fill(Optimize ? Math.Min(modelCount, (numVisible + 2 * bufferCount) * itemsPerLine) : modelCount);
        Reposition(currentValue, force: true);
    }

    /// <summary>Brings the views to this number. Those that are still needed keep their items, as one may be held by the player.</summary>
    void Fill(int wanted)
    {
        if (wanted == slots.Count)
            return;

        var (first, kept) = (FirstIndex, new Slot?[wanted]);
        foreach (var slot in slots)
            if (slot.Index >= first && slot.Index < first + wanted)
                kept[slot.Index % wanted] = slot;
            else
                Pool(slot.View);

        slots.Clear();
        foreach (var slot in kept)
            if ((slot ?? (TakeView() is { } view ? new Slot(view) : null)) is { } filled)
                slots.Add(filled);
    }

    void ShowPlace()
    {
        (place, start) = (PlaceOf(start) ?? place, null);
        scrollRect?.NormalisedPosition = IsVertical ? new(0, 1 - place) : new(place, 0);
        shown = contentContainer.AnchoredPosition;
    }

    void RememberPlace()
    {
        if (rebuildPending || scrollRect is null || contentContainer.AnchoredPosition == shown)
            return;

        var isWhole = contentContainer.Rect.Size[(int)ListAxis] <= scrollRect.Viewport.Rect.Size[(int)ListAxis];
        place = isWhole ? 0 : Along(scrollRect.NormalisedPosition[(int)ListAxis]);
        shown = contentContainer.AnchoredPosition;
    }

    /// <summary>From 0 at the first item to 1 at the last.</summary>
    float Along(float value) => IsVertical ? 1 - Maths.Clamp01(value) : Maths.Clamp01(value);

    float? PlaceOf(int? index) =>
        index switch
        {
            null => null,
            _ when LineCount < 2 => 0,
            { } item => Maths.Clamp01(item / itemsPerLine / (float)(LineCount - 1)),
        };

    void Reposition(float value, bool force)
    {
        currentValue = value;
        if (slots.Count == 0 || model is null)
            return;

        var (first, moved) = (FirstIndex, false);
        for (var index = first; index < first + slots.Count; index++)
        {
            var slot = slots[index % slots.Count];
            if (!force && slot.Index == index)
                continue;

            moved = true;
            Bind(slot, index, model.Models);
        }

        if (moved)
            SortSiblings(first);
    }

    void Bind(Slot slot, int index, List<T> models)
    {
        slot.Index = index;
        var rect = slot.View.RectTransform;
        var offset = contentBufferBefore + index / itemsPerLine * workingTemplateSize;
        var across = (index % itemsPerLine - (itemsPerLine - 1) / 2f) * itemSize[Across];
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta) = (
            TemplateAnchor,
            TemplateAnchor,
            TemplatePivot,
            itemSize
        );
        rect.AnchoredPosition = IsVertical ? new(across, -itemSize.Y - offset) : new(offset, -across);

        slot.View.SetActive(index < models.Count);
        if (index < models.Count)
            slot.View.Model = models[index];
    }

    void SortSiblings(int first)
    {
        for (var place = 0; place < slots.Count; place++)
        {
            var index = first + (reverseSiblingIndex ? slots.Count - 1 - place : place);
            slots[index % slots.Count].View.Transform.SiblingIndex = place;
        }
    }

    TViewModelClass? TakeView() => pool.TryDequeue(out var pooled) ? pooled : Template?.Instantiate(contentContainer);

    void PoolExistingChildren()
    {
        // A model may have come, and made views, while the list was still inactive.
        var owned = pool.Concat(slots.Select(slot => slot.View));
        foreach (
            var view in contentContainer
                .Children.Select(child => child.GetComponent<TViewModelClass>())
                .OfType<TViewModelClass>()
                .Except(owned)
                .ToList()
        )
            Pool(view);
    }

    void Pool(TViewModelClass view)
    {
        pool.Enqueue(view);
        view.SetActive(false);
    }

    sealed class Slot(TViewModelClass view)
    {
        public TViewModelClass View => view;
        public int Index { get; set; } = -1;
    }
}
