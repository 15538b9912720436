using System.Diagnostics.CodeAnalysis;

namespace Games.Quillmoor.MVVM;

/// <summary>A view model that animates from model to model, and queues those that arrive meanwhile.</summary>
public abstract class BaseModelQueueViewModel<T> : Component, IViewModel<T>
    where T : new()
{
    readonly Queue<T> modelQueue = new();
    CancellationTokenSource modelQueueCancellationTokenSource = new();

    [Model]
    T model = new();

    /// <summary>The model shown. Setting it cancels the running transition and applies the queued models at once.</summary>
    [AllowNull]
    public virtual T Model
    {
        get => model;
        set
        {
            if (model is not null && model.Equals(value))
                return;

            Store(value!);
            OnModelChanged();
        }
    }

    public bool RunningQueue { get; set; }

    /// <summary>Named sample models for the preview gallery.</summary>
    public abstract IReadOnlyDictionary<string, T> TestData { get; }

    /// <summary>Queues a transition; the task ends when that model is shown or the queue stops.</summary>
    public Task QueueModel(T newModel)
    {
        if (modelQueue.Count == 0 ? ModelIsAlreadySet(newModel) : ModelsAreEquivalent(modelQueue.Last(), newModel))
            return Task.CompletedTask;

        if (modelQueue.Count == 0 && ShouldSnap())
        {
            Model = newModel;
            return Task.CompletedTask;
        }

        modelQueue.Enqueue(newModel);
        if (!RunningQueue)
            ProcessQueue(modelQueueCancellationTokenSource.Token).Forget();

        return Wait.Until(() => !RunningQueue || ReferenceEquals(model, newModel));
    }

    /// <summary>Overrides show the new model and call this, which cancels the queue.</summary>
    protected virtual void OnModelChanged()
    {
        if (model is not null)
            CancelQueue();
    }

    protected override void OnDestroyed()
    {
        modelQueue.Clear();
        CancelQueue();
        (model as IDisposable)?.Dispose();
    }

    /// <summary>Shows a model's values without animation.</summary>
    protected virtual void SetValue(T nextModel) { }

    protected virtual bool ModelsAreEquivalent(T a, T b) => false;

    protected virtual bool ModelIsAlreadySet(T newModel) => false;

    protected virtual bool ShouldSnap() => false;

    protected abstract Task TransitionToModel(T newModel, CancellationToken token);

    async Task ProcessQueue(CancellationToken token)
    {
        RunningQueue = true;
        try
        {
            while (modelQueue.TryDequeue(out var next))
            {
                if (token.IsCancellationRequested)
                    Model = next;
                else
                    await Transition(next, token);
            }
        }
        finally
        {
            modelQueue.Clear();
            RunningQueue = false;
        }
    }

    async Task Transition(T next, CancellationToken token)
    {
        try
        {
            await TransitionToModel(next, token);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            // A model set from outside has taken over; this one is out of date.
            return;
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }

        if (!this.Exists())
            return;

        SetValue(next);
        Store(next);
    }

    void Store(T next)
    {
        if (!ReferenceEquals(model, next))
            (model as IDisposable)?.Dispose();
        model = next;
    }

    void CancelQueue()
    {
        // Cancelling can resume the queue at once, which must find the new source in place.
        using var cancelled = modelQueueCancellationTokenSource;
        modelQueueCancellationTokenSource = new CancellationTokenSource();
        cancelled.Cancel();
    }
}
