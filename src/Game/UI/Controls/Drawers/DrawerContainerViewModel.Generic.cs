/*
 * Drives a drawer between its three states. Setting Model applies it at once through Prepare and
 * Settle, whereas TransitionToModel runs Prepare, animates the frame alongside the subclass's own
 * tasks, and only then publishes the visibility and stores the model. The expand button and
 * outside clicks change the wishes of the current model and send it down the animated route. These
 * routes share one LatestRun, so a newer request cancels the one under way.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A panel that is hidden, visible or expanded as its model, its button or a click beside it asks.</summary>
public abstract class DrawerContainerViewModel<T> : DrawerContainerViewModel, IAnimatedViewModel<T?>
    where T : DrawerContainerModel
{
    public SceneObject? blocker;
    public BlockingBehaviour blockingBehaviour;
    public Button? expandButton;
    public ExpandButtonBehaviour expandButtonBehaviour;
    public bool closeWhenClickedOutside;

    readonly ReactiveProperty<DrawerVisibility> currentVisibility = new();
    readonly LatestRun transition = new();

    [Model]
    T? model;
    /// <summary>
    /// True only during a transition started by the button or an outside click, and further presses
    /// are ignored meanwhile. A model given by code can still overtake it.
    /// </summary>
    bool transitioning;

    public DrawerVisibility CurrentVisibility => currentVisibility.Value;

    public virtual T? Model
    {
        get => model;
        set
        {
            // Must come before the assignment: an overtaken transition still ends by storing its
            // own model and visibility, which would overwrite the new ones.
            transition.Cancel();
            model = value;
            ValidateSizes();
            if (value is not null)
                ShowAtOnce(value);
        }
    }

    /// <summary>A transition that is overtaken jumps to its end before the new one starts.</summary>
    public Task TransitionToModel(T? newModel) => TransitionToModel(newModel, transition.Begin());

    /// <summary>
    /// An expanded drawer blocks under either behaviour, and one that is merely visible blocks only
    /// under Show.
    /// </summary>
    public bool GetShouldBlock(DrawerVisibility visibility) =>
        blockingBehaviour == BlockingBehaviour.Show
            ? visibility != DrawerVisibility.Hidden
            : visibility == DrawerVisibility.Expanded;

    /// <summary>A new model with another's payload, and none of its wishes for the drawer itself.</summary>
    public abstract T CopyModel(T model);

    /// <summary>Hands the model's payload to the controls in the drawer.</summary>
    protected virtual void UpdateLayout(T newModel) { }

    /// <summary>The drawer's own animations, which run alongside its movement.</summary>
    protected virtual Task GetTransitionToModelTasks(T newModel) => Task.CompletedTask;

    protected virtual void AfterModelChanged() => ValidateSizes();

    protected virtual void OnExpandedChanged(DrawerVisibility visibility) { }

    protected virtual void AfterTransitionToModel(T newModel) { }

    // A screen is given its first model before it is shown, so waking must not forget what that model asked for.
    protected override void OnEnabled()
    {
        // Reset first so that unset wishes are read against a hidden drawer. A model with Show
        // unset wakes hidden, and one with Show true and Expanded unset wakes visible.
        currentVisibility.Value = DrawerVisibility.Hidden;
        Settle(model is null ? DrawerVisibility.Hidden : GetTargetVisibility(model));
    }

    protected override void OnStart()
    {
        currentVisibility
            .Subscribe(visibility =>
            {
                OnExpandedChanged(visibility);
                model?.OnVisibilityChanged?.Invoke(visibility);
            })
            .AddTo(this);

        expandButton?.Clicked.Subscribe(_ => ExpandButtonPressed()).AddTo(this);
        // The expand button is exempt because its click would otherwise count twice, once as an
        // outside click and once as a press.
        if (closeWhenClickedOutside)
            drawerRectTransform
                ?.OnClickedOutside(expandButton is null ? [] : [expandButton])
                .Subscribe(_ => ExpandButtonPressed(forced: false))
                .AddTo(this);
    }

    protected override void OnDestroyed() => transition.Cancel();

    protected virtual async Task TransitionToModel(T? newModel, CancellationToken token)
    {
        // A null model is only forgotten; the drawer is not moved.
        if (newModel is null)
        {
            model = null;
            return;
        }

        var target = Prepare(newModel);
        var moves = target != CurrentVisibility;
        // Switched on before the movement so that it can be seen. A drawer on its way to hidden
        // keeps its container until the movement ends.
        if (moves && target != DrawerVisibility.Hidden)
            containerToHide?.SetActive(true);

        try
        {
            // The subclass's tasks are given no token, so WaitAsync is what ends the wait for them
            // on cancellation.
            await Wait.All(
                    moves ? Animate(target, newModel.ItemCount, token) : Task.CompletedTask,
                    GetTransitionToModelTasks(newModel)
                )
                .WaitAsync(token);
        }
        catch (OperationCanceledException)
        {
            // After the jump the method carries on and records visibility and model as if it had
            // finished, so that the next transition starts from a settled state.
            Snap(target, newModel.ItemCount);
        }
        finally
        {
            transitioning = false;
        }

        // OnDestroyed cancels the transition, so this point can be reached when the view is
        // already gone.
        if (IsDestroyed)
            return;
        if (target == DrawerVisibility.Hidden)
            containerToHide?.SetActive(false);
        currentVisibility.Value = target;
        AfterTransitionToModel(newModel);
        model = newModel;
    }

    void ShowAtOnce(T newModel) => Settle(Prepare(newModel));

    DrawerVisibility Prepare(T newModel)
    {
        var target = GetTargetVisibility(newModel);
        blocker?.SetActive(GetShouldBlock(target));
        UpdateLayout(newModel);
        if (newModel.Expanded == true)
            drawerRectTransform?.GetComponent<Selectable>()?.Select();
        return target;
    }

    void Settle(DrawerVisibility visibility)
    {
        currentVisibility.Value = visibility;
        Snap(visibility, model?.ItemCount);
        AfterModelChanged();
    }

    /// <summary>
    /// Show is decided before Expanded, and an unset wish falls back on the present state. Show
    /// false with Expanded true gives Hidden; on a visible drawer, Show unset with Expanded true
    /// gives Expanded.
    /// </summary>
    DrawerVisibility GetTargetVisibility(T wishes) =>
        !(wishes.Show ?? CurrentVisibility != DrawerVisibility.Hidden) ? DrawerVisibility.Hidden
        : wishes.Expanded ?? CurrentVisibility == DrawerVisibility.Expanded ? DrawerVisibility.Expanded
        : DrawerVisibility.Visible;

    void ExpandButtonPressed(bool? forced = null)
    {
        if (transitioning || model is null)
            return;

        // Without a forced value the wish is flipped, and an unset one becomes true. An outside
        // click forces false, which hides the drawer under Show but only collapses it to visible
        // under Expand. The wishes are written into the caller's own model object.
        if (expandButtonBehaviour == ExpandButtonBehaviour.Show)
            model.Show = forced ?? model.Show != true;
        else
            (model.Show, model.Expanded) = (true, forced ?? model.Expanded != true);

        // Begin ends the earlier run, whose finally block clears the flag, so the flag is set only
        // afterwards.
        var token = transition.Begin();
        transitioning = true;
        TransitionToModel(model, token).Forget();
    }
}
