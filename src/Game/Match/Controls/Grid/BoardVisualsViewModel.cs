using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The lasting effects that lie on a slot.</summary>
public sealed class BoardVisualsModel(BoardVisualModel visuals)
{
    public bool HasPositiveBuff { get; } = visuals.Effects?.Exists(effect => effect.IsPositive) == true;
    public bool HasNegativeBuff { get; } = visuals.Effects?.Exists(effect => !effect.IsPositive) == true;
}

/// <summary>Marks a slot that helps or harms the card on it.</summary>
public sealed class BoardVisualsViewModel : ViewModel<BoardVisualsModel>
{
    public SceneObject? positiveBuffVfx;
    public SceneObject? negativeBuffVfx;

    protected override void OnModelChanged(BoardVisualsModel model)
    {
        positiveBuffVfx?.SetActive(model.HasPositiveBuff);
        negativeBuffVfx?.SetActive(model.HasNegativeBuff);
    }
}
