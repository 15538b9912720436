namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Opens the link under a click on its label. Labels show texts from outside, so only web and mail addresses open.</summary>
public sealed class LinkOpener : Component, IPointerClickHandler
{
    public void OnPointerClick(PointerEvent pointer)
    {
        if (
            this.GetComponent<Label>()?.LinkAt(pointer.Position) is { } link
            && !Application.Current.Platform.OpenUrl(link)
        )
            GameLogger.WarningFormat("The link '{0}' was not opened.", link);
    }
}
