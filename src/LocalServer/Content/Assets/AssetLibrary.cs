using System.Text.Json;
using QuillmoorGames.Velk.LocalServer.Art;

namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>Every file of the asset host, and the manifest that lists them.</summary>
public static class AssetLibrary
{
    const int FirstStage = 1;
    const int CityStage = 2;
    const int Never = -1;
    const int WhenIdle = 1;

    static readonly Dictionary<string, Asset> ByName = DataFiles
        .All()
        .Concat(Pictures.All())
        .ToDictionary(asset => asset.Name);

    /// <summary>
    /// The intro's views, speakers and claimants of the Prince's seat, and what the tutorial's matches show besides cards. A
    /// new player is there before anything can be fetched ahead.
    /// </summary>
    static readonly HashSet<string> FirstSights =
    [
        .. new[] { "old_palace", "masque_theatre", "smugglers_quay" }.Select(place =>
            AssetNames.PictureFile($"background/{place}/view")
        ),
        .. new[]
        {
            "great_forge",
            "exchange",
            "wild_gardens",
            "gallows_bridge",
            "masque_theatre",
            "smugglers_quay",
        }.Select(place => AssetNames.PictureFile($"map_pin_background/{place}")),
        .. new[] { "08", "16", "24", "32", "40", "48" }.Select(card =>
            AssetNames.PictureFile($"card_texture/Card_000{card}/{CardVariant.Plain}/{ArtLayer.Figure}")
        ),
        .. AssetNames.GuideMoods.Append("eyelids").Select(look => AssetNames.PictureFile($"character/guide_{look}")),
        .. Rulebook
            .TutorialMatches.Values.SelectMany(match =>
                new[]
                {
                    $"background_layer/{match.Location}/{ArtLayer.LocationTexture}",
                    $"background_layer/{match.Location}/board",
                    $"background_layer/{match.Location}/board_lanes_hidden",
                    $"background_layer/{match.Location}/vfx_overlay",
                    $"location_nameplate/{match.Location}",
                    $"avatar/{match.OpponentCosmetics?.GetValueOrDefault("avatar")}",
                }
            )
            .Append("avatar/DEFAULT_AVATAR")
            .Append("avatar/TUTORIAL_GUIDE")
            .Append("avatar/TUTORIAL_GUIDE_MERRY")
            .Append("avatar/TUTORIAL_GUIDE_EYELIDS")
            .Select(AssetNames.PictureFile),
    ];

    static bool arePrepared;

    /// <summary>The cards of the tutorial's matches, which are fetched while the intro tells its story.</summary>
    static readonly HashSet<string> FirstCards =
    [
        .. Rulebook
            .TutorialMatches.Values.SelectMany(match => (match.PlayerDeck ?? []).Concat(match.OpponentDeck ?? []))
            .SelectMany(
                _ => new[] { ArtLayer.Sky, ArtLayer.Figure, ArtLayer.Foreground },
                (card, layer) => AssetNames.PictureFile($"card_texture/{card}/{CardVariant.Plain}/{layer}")
            ),
    ];

    /// <summary>
    /// The currencies that the top of a screen counts. The city waits for them, and a new player's tutorial leaves the time to
    /// fetch them.
    /// </summary>
    static readonly HashSet<string> Counted =
    [
        .. new[] { "COINS", "GEMS", "TOKENS", "PRESTIGE_1" }.Select(id => AssetNames.PictureFile($"currency/{id}")),
    ];

    /// <summary>Faces that a rival may turn out to have, who is seen as soon as one is found.</summary>
    static readonly HashSet<string> Faces =
    [
        .. Catalogue
            .Cosmetics.Values.Where(cosmetic => cosmetic.Kind == "avatar")
            .Select(face => AssetNames.PictureFile($"avatar/{face.Id}")),
    ];

    public static byte[] Manifest { get; } =
        JsonSerializer.SerializeToUtf8Bytes(
            new
            {
                FileEntries = ByName.Values.ToDictionary(
                    asset => asset.Name,
                    asset => new
                    {
                        Etag = asset.EntityTag,
                        RequiredStage = asset.IsRequired || FirstSights.Contains(asset.Name) ? FirstStage
                        : Counted.Contains(asset.Name) ? CityStage
                        : Never,
                        asset.Size,
                        StaleTime = 0,
                        BackgroundPriority = FirstCards.Contains(asset.Name)
                        || Counted.Contains(asset.Name)
                        || Faces.Contains(asset.Name)
                            ? WhenIdle
                            : Never,
                    }
                ),
            }
        );

    public static Asset? Find(string name)
    {
        // A player who waits asks for them one after another.
        if (FirstSights.Contains(name) && !Interlocked.Exchange(ref arePrepared, true))
        {
            foreach (var sight in FirstSights)
                ByName[sight].Prepare();
        }
        return ByName.GetValueOrDefault(name);
    }
}
