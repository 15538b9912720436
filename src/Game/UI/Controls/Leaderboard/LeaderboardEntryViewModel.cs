/*
 * Turns a leaderboard record into a row model and displays it. From takes rank, score and owner
 * from the record, and the avatar and preferred name from its metadata; OnModelChanged then writes
 * them to the labels, portrait and background. A missing score, an unparsable rank or malformed
 * metadata gets a substitute instead of failing.
 */
using System.Globalization;
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One row of a leaderboard.</summary>
public sealed record LeaderboardEntryModel(int Position, string? Score, string? Name, string? Avatar, bool IsPlayer)
{
    public static LeaderboardEntryModel From(IApiLeaderboardRecord record, string userId)
    {
        var metadata = ReadMetadata(record);
        // A rank that is null or not a whole number becomes position 0. Without metadata, the row
        // takes the username and has no avatar.
        return new(
            int.TryParse(record.Rank, CultureInfo.InvariantCulture, out var position) ? position : 0,
            record.Score ?? "0",
            metadata is null ? record.Username : metadata.DisplayName,
            metadata?.Cosmetics?.GetValueOrDefault(CosmeticType.Avatar),
            record.OwnerId == userId
        );
    }

    static LeaderboardMetadata? ReadMetadata(IApiLeaderboardRecord record)
    {
        try
        {
            return WireJson.Read<LeaderboardMetadata>(record.Metadata);
        }
        catch (JsonException e)
        {
            // One malformed record must not keep the others from being shown.
            GameLogger.Exception(e);
            return null;
        }
    }
}

/// <summary>A player's place, portrait, name and score.</summary>
public sealed class LeaderboardEntryViewModel : ViewModel<LeaderboardEntryModel>
{
    public Label? positionText;
    public Label? nameText;
    public Label? scoreText;
    public DownloadedSprite? avatar;
    public Image? background;
    public Colour playerColour;
    public Colour evenColour;
    public Colour oddColour;

    protected override void OnModelChanged(LeaderboardEntryModel model)
    {
        positionText?.Text = model.Position.DisplayWithSuffix();
        nameText?.Text = model.Name ?? "";
        scoreText?.Text = model.Score ?? "";
        avatar?.SetAsset(model.Avatar, AssetType.Avatar);
        // The player's own colour comes before the striping: at position 3 another player's row
        // gets oddColour, and at 4 or 0 it gets evenColour.
        background?.Colour =
            model.IsPlayer ? playerColour
            : int.IsOddInteger(model.Position) ? oddColour
            : evenColour;
    }
}
