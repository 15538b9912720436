namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>A figure that a timeline can count from the number it shows to the next.</summary>
public interface INumberChangeContainer
{
    int GetNextNumber();
    int GetCurrentNumber();
    Colour GetCurrentColour();
    Colour GetNextColour();
}
