/*
 * Finds the error service in the container of the object's scene and applies it to the source. An
 * object without one throws at the call, not through the observable.
 */
namespace Games.Quillmoor.Errors;

public static partial class ErrorObservableExtensions
{
    public static IObservable<T> UseErrorService<T>(this IObservable<T> source, SceneObject sceneObject, bool retry) =>
        source.UseErrorService(GetContainer(sceneObject).Resolve<IErrorService>(), retry);

    /// <summary>The container that injects the object's scene.</summary>
    public static Container GetContainer(SceneObject sceneObject) =>
        sceneObject.Scene?.Container ?? throw new InvalidOperationException($"'{sceneObject.Name}' is in no scene.");
}
