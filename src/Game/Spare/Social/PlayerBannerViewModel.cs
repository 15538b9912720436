namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A player's standing in a group.</summary>
public enum GroupRank
{
    Superadmin,
    Admin,
    Member,
    JoinRequest,
}

/// <summary>One member of a group.</summary>
public sealed record PlayerBannerModel(string? Name, GroupRank Rank, int Score);

/// <summary>A member's name and score beside a mark in the colour of their rank.</summary>
public sealed class PlayerBannerViewModel : ViewModel<PlayerBannerModel>
{
    public Label? playerNameText;
    public Label? playerScoreText;
    public Image? playerImage;

    public static IReadOnlyDictionary<string, PlayerBannerModel> StaticTestData =>
        new PlayerBannerModel[]
        {
            new("Pale Moth", GroupRank.Superadmin, 2140),
            new("Grey Heron", GroupRank.Admin, 1380),
            new("Quiet Otter", GroupRank.Member, 465),
        }.ToDictionary(sample => sample.Rank.ToString());

    protected override void OnModelChanged(PlayerBannerModel model)
    {
        playerNameText?.Text = model.Name ?? "";
        playerScoreText?.Text = $"{model.Score}";
        playerImage?.Colour = model.Rank switch
        {
            GroupRank.Superadmin => Colour.Hex("#C9B037"),
            GroupRank.Admin => Colour.Hex("#B4B4B4"),
            GroupRank.Member => Colour.Hex("#6A3805"),
            _ => Colour.Black,
        };
    }
}
