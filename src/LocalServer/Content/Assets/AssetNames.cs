namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>Picture ids that both the content and the painters need.</summary>
public static class AssetNames
{
    public const string TaskPoints = "TASK_POINTS";

    /// <summary>The looks of the tutorial's guide.</summary>
    public static readonly string[] GuideMoods = ["calm", "grave", "merry"];

    public static string ShopImage(string clanId) => $"shop_{clanId}";

    public static string News(string articleId) => $"news/{articleId}";

    public static string PictureFile(string name) => $"{name}.png";
}
