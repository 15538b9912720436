namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Tells which way up the screen is. A square one counts as landscape.</summary>
public sealed class ReactiveUIService
{
    readonly IDisplay display = Application.Current.Platform.Display;

    public bool IsPortrait => display.Size.X < display.Size.Y;
}
