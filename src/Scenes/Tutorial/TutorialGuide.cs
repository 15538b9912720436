using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The lamplighter who guides a new player, with one name and one face wherever the tutorial speaks.</summary>
static class TutorialGuide
{
    /// <summary>The key of the name, and of the portrait.</summary>
    public const string Id = "TUTORIAL_GUIDE";

    /// <summary>The card that shows the whole figure.</summary>
    public const string CardId = "Card_00004";

    /// <summary>The portrait over the name.</summary>
    public static SceneObject Face(float size)
    {
        // One popup follows another, and the face must not blink between them.
        var portrait = Picture();
        portrait.With(
            new DownloadedSprite
            {
                image = portrait,
                useSpecificAsset = true,
                assetId = Id,
                assetType = AssetType.Avatar,
                persistLastAsset = true,
                persistId = Id,
            }
        );
        return Column(Widgets.Avatar(portrait).Size(size), Name(TypeSize.Caption)).Spaced(0).Width(size);
    }

    public static Label Name(float size = TypeSize.Body) => Figure(size: size).Tint(Palette.BrassLight).Reading(Id);
}
