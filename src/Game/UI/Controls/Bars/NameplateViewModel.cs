/*
 * Gathers what identifies a player into one model and spreads it over the labels, pictures and
 * rank icon of a nameplate. The model's constructors accept either loose values or a user record,
 * whose cosmetics are read from its metadata. The rank arrives either as a finished icon model or
 * as a user id that the icon controller is given instead.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Account;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A player's name, avatar, title and rank.</summary>
public sealed class NameplateModel
{
    public NameplateModel() { }

    public NameplateModel(string? displayName, EquippedCosmetics? cosmetics)
        : this(displayName, null, cosmetics) { }

    /// <summary>
    /// Without a rank the icon is hidden, and without cosmetics the avatar and title ids stay null.
    /// </summary>
    public NameplateModel(string? displayName, RankInfo? rank, EquippedCosmetics? cosmetics)
    {
        DisplayName = displayName;
        RankedIconModel = rank is null ? null : new RankedIconModel(rank);
        ShowRank = rank is not null;
        ProfileImageId = cosmetics?.GetValueOrDefault(CosmeticType.Avatar);
        TitleId = cosmetics?.GetValueOrDefault(CosmeticType.Title);
    }

    /// <summary>The rank is looked up by the user's id when the nameplate is shown.</summary>
    public NameplateModel(IApiUser? user, bool showRank)
        : this(user?.DisplayName, CosmeticsOf(user)) => (RankedUserId, ShowRank) = (user?.Id, showRank);

    public string? DisplayName { get; set; }
    public string? ProfileImageId { get; set; }
    public string? TitleId { get; set; }
    /// <summary>
    /// Used only while RankedIconModel is null, since a finished icon model takes precedence.
    /// </summary>
    public string? RankedUserId { get; set; }
    public RankedIconModel? RankedIconModel { get; set; }
    public bool ShowRank { get; set; }
    public Action? OnEditPressed { get; set; }

    /// <summary>
    /// Missing or empty metadata counts as having no cosmetics and is never parsed.
    /// </summary>
    static EquippedCosmetics? CosmeticsOf(IApiUser? user) =>
        string.IsNullOrEmpty(user?.Metadata)
            ? null
            : JsonConvert.DeserializeObject<AccountMetadata>(user.Metadata)?.EquippedCosmetics;
}

/// <summary>Shows who a player is.</summary>
public sealed class NameplateViewModel : ViewModel<NameplateModel>
{
    public Label? displayName;
    public DownloadedSprite? profileImage;
    public DownloadedTexture? alternateProfileImage;
    public RankedIconController? rankedIconController;
    public ServerLocaliseText? playerTitleLocText;

    [Inject(Optional = true)]
    ICosmeticsService? cosmeticsService = null;

    protected override void OnModelChanged(NameplateModel model)
    {
        displayName?.Text = model.DisplayName ?? "";
        profileImage?.SetAsset(model.ProfileImageId, AssetType.Avatar, false);
        alternateProfileImage?.SetMaterialAsset(model.ProfileImageId, AssetType.Avatar, false);
        ShowRank(model);
        // The model holds only the title's id, so its name key comes from the cosmetics service.
        // Without the service or a matching title, the key set is null.
        playerTitleLocText?.SetKey(cosmeticsService?.GetCosmetic(CosmeticType.Title, model.TitleId)?.Name);
    }

    void ShowRank(NameplateModel model)
    {
        // The icon is switched on by ShowRank alone, even if neither a model nor a user id is
        // there to fill it.
        rankedIconController?.SetActive(model.ShowRank);
        if (model is { ShowRank: true, RankedIconModel: { } rank })
            rankedIconController?.SetRankedIconViewModel(rank);
        else if (model is { ShowRank: true, RankedUserId: { Length: > 0 } userId })
            rankedIconController?.SetUserId(userId);
    }
}
