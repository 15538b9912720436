/*
 * Walks up from an object to the nearest one with an active handler, or calls the handlers on one
 * object. Both ways rest on the same test, so null, destroyed or handlerless objects simply yield
 * nothing.
 */
namespace Games.Quillmoor.Engine.Input;

/// <summary>Finds and calls the enabled components that implement a handler interface.</summary>
static class HandlerSearch
{
    public static SceneObject? Nearest<THandler>(SceneObject? start)
        where THandler : class
    {
        for (var node = start.Exists() ? start.Transform : null; node is not null; node = node.Parent)
            if (On<THandler>(node.SceneObject) is not null)
                return node.SceneObject;
        return null;
    }

    public static THandler? On<THandler>(SceneObject? target)
        where THandler : class
    {
        for (var i = 0; target.Exists() && i < target.Components.Count; i++)
            if (target.Components[i] is THandler handler and Component { IsActiveAndEnabled: true })
                return handler;
        return null;
    }

    public static void Deliver<THandler, TArgument>(
        SceneObject? target,
        TArgument argument,
        Action<THandler, TArgument> deliver
    )
        where THandler : class
    {
        // Also rules out a null or destroyed target, which the loop below relies on.
        if (On<THandler>(target) is null)
            return;

        // Handlers add, disable and destroy their neighbours, so the receivers are settled first.
        foreach (var handler in target!.Components.Where(c => c.IsActiveAndEnabled).OfType<THandler>().ToArray())
        {
            // One handler's exception is logged here, so the remaining handlers and the caller's
            // later steps still run.
            try
            {
                // An earlier handler may have destroyed the target; one that was merely disabled
                // meanwhile still hears the message.
                if (target.Exists())
                    deliver(handler, argument);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}
