using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One life of a chronicle. A change that happened out of sight is played when it is next seen.</summary>
public sealed class LifeViewModel : ViewModel<LifeModel>
{
    public TweenImageColour? lifeImage;

    protected override void OnEnabled()
    {
        if (Model is { ShouldTransition: true } model)
            lifeImage?.Play(model.Available).Forget();
    }

    protected override void OnModelChanged(LifeModel model)
    {
        if (model.ShouldTransition && SceneObject.ActiveInHierarchy)
            lifeImage?.Play(model.Available).Forget();
        else
            lifeImage?.Snap(model.Available != model.ShouldTransition);
    }
}
