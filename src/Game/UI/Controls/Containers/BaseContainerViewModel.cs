/*
 * Matches a list of child models to views by index, reusing views that already sit in the
 * container and instantiating the template when they run out. A model can be applied at once
 * through OnModelChanged or animated through TransitionToModel; both go through MatchChildrenTo,
 * then run the layout hooks around each child's assignment. The active views are always the
 * leading part of the spawned list, and this shared order is what lets a count serve as the index
 * of the next view to reuse. Subclasses adapt the process by overriding the hooks.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>An ordered list of child models. Null counts as empty.</summary>
public class BaseContainerModel<T>
    where T : class
{
    public List<T>? Models { get; set; }
}

/// <summary>Keeps one child view for each child model. Surplus views are deactivated and reused, never destroyed.</summary>
public abstract class BaseContainerViewModel<TViewModelClass, TModelClass, T>
    : ViewModel<TModelClass>,
        IAnimatedViewModel<TModelClass?>
    where TViewModelClass : Component, IViewModel<T>
    where TModelClass : BaseContainerModel<T>
    where T : class
{
    public Transform? container;
    public ITemplate<TViewModelClass>? template;

    readonly List<TViewModelClass> activeViewModels = [];
    readonly List<TViewModelClass> spawnedViewModels = [];
    /// <summary>
    /// Set once the container's children have been collected, so that a later call neither adds
    /// them twice nor hides views in use.
    /// </summary>
    bool cachedViewModels;

    public ITemplate<TViewModelClass>? Template => template;

    /// <summary>The view at each index shows the model at that index.</summary>
    public IReadOnlyList<TViewModelClass> ActiveViewModels => activeViewModels;

    /// <summary>Named sample models for the preview gallery.</summary>
    public virtual IReadOnlyDictionary<string, TModelClass>? TestData => null;

    protected virtual bool ReverseModelAssignment => false;

    public virtual async Task TransitionToModel(TModelClass? newModel)
    {
        // A null model changes nothing: the views already shown stay. A model whose Models is
        // null, by contrast, hides them.
        if (newModel is null || container is null)
            return;

        StoreModel(newModel);
        OnBeforeProcessChildren();
        // Arguments are evaluated left to right, so an override of TransitionToModelWithChildren
        // runs up to its first await before the children are matched to the new model. The closing
        // hook waits for both tasks.
        await Wait.All(TransitionToModelWithChildren(newModel), TransitionChildren(newModel));
        OnAfterProcessChildren();
    }

    protected override void OnStart() => CollectExistingChildren();

    protected override void OnModelChanged(TModelClass model)
    {
        if (container is null)
            return;

        OnBeforeProcessChildren();
        foreach (var (child, childModel, index) in MatchChildrenTo(model))
        {
            OnBeforeChildLayout(child, childModel);
            child.Model = childModel;
            FinishChild(child, childModel, index);
        }

        OnAfterProcessChildren();
    }

    protected virtual void OnBeforeProcessChildren() { }

    protected virtual void OnBeforeChildLayout(TViewModelClass child, T childModel) { }

    protected virtual void OnAfterChildLayout(TViewModelClass child, T childModel) { }

    protected virtual void OnAfterChildLayout(TViewModelClass child, T childModel, int index) { }

    protected virtual void OnAfterProcessChildren() { }

    protected virtual void OnChildSpawned(TViewModelClass child) { }

    protected virtual void OnChildDespawned(TViewModelClass child) { }

    /// <summary>Runs beside the children's own transitions.</summary>
    protected virtual Task TransitionToModelWithChildren(TModelClass newModel) => Task.CompletedTask;

    async Task TransitionChildren(TModelClass model) =>
        await Wait.All(MatchChildrenTo(model).Select(pair => TransitionChild(pair.Child, pair.Model, pair.Index)));

    async Task TransitionChild(TViewModelClass child, T childModel, int index)
    {
        OnBeforeChildLayout(child, childModel);
        // Children that can animate are awaited; others take their model at once, so their closing
        // hooks run without delay.
        if (child is IAnimatedViewModel<T> animated)
            await animated.TransitionToModel(childModel);
        else
            child.Model = childModel;
        FinishChild(child, childModel, index);
    }

    void FinishChild(TViewModelClass child, T childModel, int index)
    {
        OnAfterChildLayout(child, childModel);
        OnAfterChildLayout(child, childModel, index);
    }

    /// <summary>
    /// Hides surplus views, activates missing ones and pairs the rest by index. Without a template
    /// there may be fewer views than models, and the models left over get no view. The result is a
    /// finished list, so the matching is complete before a child receives its model.
    /// </summary>
    List<(TViewModelClass Child, T Model, int Index)> MatchChildrenTo(TModelClass model)
    {
        var models = model.Models ?? [];
        CollectExistingChildren();
        HideChildrenFrom(models.Count);
        while (activeViewModels.Count < models.Count && NextChild() is { IsDestroyed: false } child)
        {
            activeViewModels.Add(child);
            child.SetActive(true);
            OnChildSpawned(child);
        }

        var pairs = activeViewModels.Select((child, index) => (child, models[index], index));
        // Reversal changes only the order of assignment, not the pairs: three models are handled
        // as indices 2, 1, 0, each still with its own view.
        return [.. ReverseModelAssignment ? pairs.Reverse() : pairs];
    }

    void HideChildrenFrom(int first)
    {
        if (first >= activeViewModels.Count)
            return;

        // With five active views and three models, first is 3: the views at 3 and 4 are hidden and
        // leave the active list, but stay in the spawned list for reuse.
        foreach (var child in activeViewModels[first..])
        {
            OnChildDespawned(child);
            child.SetActive(false);
        }

        activeViewModels.RemoveRange(first, activeViewModels.Count - first);
    }

    TViewModelClass? NextChild()
    {
        // Instantiates only when no spare view is left. With five spawned and two active, the view
        // at index 2 is reused; with five of each and no template, the result is null and matching
        // stops.
        if (activeViewModels.Count == spawnedViewModels.Count && template is not null)
            spawnedViewModels.Add(template.Instantiate(container));
        return spawnedViewModels.ElementAtOrDefault(activeViewModels.Count);
    }

    /// <summary>
    /// Called from OnStart and from matching, since a model may come before OnStart. Without a
    /// container the flag stays unset, so a later call can still collect.
    /// </summary>
    void CollectExistingChildren()
    {
        if (cachedViewModels || container is null)
            return;

        cachedViewModels = true;
        // OfType drops the nulls of children that lack the component.
        spawnedViewModels.AddRange(
            container.Children.Select(child => child.GetComponent<TViewModelClass>()).OfType<TViewModelClass>()
        );
        spawnedViewModels.ForEach(child => child.SetActive(false));
    }
}
