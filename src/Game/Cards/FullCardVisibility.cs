namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>A stack of named overrides that force parts of one card view on or off.</summary>
public sealed class FullCardVisibility
{
    readonly List<(int Priority, Values Layer)> valueList = [];
    readonly BehaviorSubject<Values?> currentValues = new(new Values());

    /// <summary>The layers combined; null and unset flags alike mean that nothing is forced.</summary>
    public Values? CurrentValues => currentValues.Value;

    public IObservable<Values?> OnCurrentValuesChanged => currentValues.DistinctUntilChanged();

    /// <summary>Adds or replaces a layer. The highest priority wins, and among equals the latest.</summary>
    public void Add(string id, Values values, int priority)
    {
        Remove(id, announceUpdate: false);
        values.Id = id;
        valueList.Insert(valueList.FindLastIndex(entry => entry.Priority <= priority) + 1, (priority, values));
        Recombine();
    }

    public void Remove(string id, bool announceUpdate = true)
    {
        if (valueList.RemoveAll(entry => entry.Layer.Id == id) > 0 && announceUpdate)
            Recombine();
    }

    void Recombine()
    {
        var combined = new Values();
        foreach (var (_, layer) in valueList)
            combined.ApplyLayer(layer);

        currentValues.OnNext(valueList.Count > 0 ? combined : null);
    }

    /// <summary>One layer. An unset flag has no say on its part of the card.</summary>
    public sealed class Values
    {
        public string? Id { get; set; }
        public bool? ShowName { get; set; }
        public bool? ShowCost { get; set; }
        public bool? ShowPower { get; set; }
        public bool? ShowFtueHighlights { get; set; }

        public void ApplyLayer(Values other)
        {
            ShowName = other.ShowName ?? ShowName;
            ShowCost = other.ShowCost ?? ShowCost;
            ShowPower = other.ShowPower ?? ShowPower;
            ShowFtueHighlights = other.ShowFtueHighlights ?? ShowFtueHighlights;
        }
    }
}
