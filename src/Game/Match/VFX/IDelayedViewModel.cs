namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>A view that holds its next model back until an effect says when to show it.</summary>
public interface IDelayedViewModel
{
    void UpdateToNextModel();
}
