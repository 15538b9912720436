namespace Games.Quillmoor.MVVM;

/// <summary>A view that shows a model as soon as it is given one.</summary>
public interface IViewModel<in T>
{
    T Model { set; }
}

/// <summary>A view that can also animate from what it shows to a new model.</summary>
public interface IAnimatedViewModel<in T> : IViewModel<T>
{
    Task TransitionToModel(T newModel);
}

/// <summary>Marks the field in which a view model stores its model, for tools that inspect views.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ModelAttribute : Attribute;
