namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Addresses that the server names. Only those of the web are opened or fetched.</summary>
public static class WebAddresses
{
    /// <summary>None unless the text is an absolute http or https address.</summary>
    public static Uri? Parse(string? text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" ? address : null;

    public static void Open(string? text)
    {
        if (Parse(text) is { } address)
            Application.Current.Platform.OpenUrl(address.AbsoluteUri);
        else
            GameLogger.WarningFormat("The link '{0}' is not a web address, and was not opened.", text);
    }
}
