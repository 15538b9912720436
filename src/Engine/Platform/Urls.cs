namespace Games.Quillmoor.Engine.Platform;

/// <summary>Decides which addresses a platform may hand to the system.</summary>
public static class Urls
{
    /// <summary>Addresses come from servers, and any other scheme could start a program.</summary>
    public static bool IsOpenable(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto";
}
