namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>Picture ids that both the content and the painters need.</summary>
public static class AssetNames
{
    public const string TaskPoints = "TASK_POINTS";

    public static string ShopImage(string clanId) => $"shop_{clanId}";

    public static string News(string articleId) => Picture("news", articleId);

    /// <summary>A picture's file name: its kind, then the parts of its id.</summary>
    public static string Picture(params ReadOnlySpan<string> parts) => $"{string.Join('/', parts)}.png";
}
