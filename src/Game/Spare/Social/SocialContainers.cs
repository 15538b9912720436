/*
 * Gives the shared container base classes their concrete types for two lists: nameplates of other
 * players, and banners of group members. The base classes build the rows; the code here adds only
 * a notice for an empty nameplate list and sample data for the banners.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>Other players.</summary>
public sealed class SocialNameplateContainerModel : BaseContainerModel<SocialNameplateModel>
{
    /// <summary>
    /// A null list becomes an empty one here, whereas PlayerBannerContainerModel passes null on
    /// unchanged.
    /// </summary>
    public SocialNameplateContainerModel(List<SocialNameplateModel>? models = null) => Models = models ?? [];
}

/// <summary>A list of other players, with a notice while it is empty.</summary>
public sealed class SocialNameplateContainerViewModel
    : BaseContainerViewModel<SocialNameplateViewModel, SocialNameplateContainerModel, SocialNameplateModel>
{
    public SceneObject? emptyContainer;

    /// <summary>
    /// Waits until the children are processed, since the notice depends on the number of active
    /// rows.
    /// </summary>
    protected override void OnAfterProcessChildren() => emptyContainer?.SetActive(ActiveViewModels.Count == 0);
}

/// <summary>The members of a group.</summary>
public sealed class PlayerBannerContainerModel : BaseContainerModel<PlayerBannerModel>
{
    public PlayerBannerContainerModel(List<PlayerBannerModel>? models = null) => Models = models;
}

/// <summary>A list of a group's members.</summary>
public sealed class PlayerBannerContainerViewModel
    : BaseContainerViewModel<PlayerBannerViewModel, PlayerBannerContainerModel, PlayerBannerModel>
{
    public static IReadOnlyDictionary<string, PlayerBannerContainerModel> StaticTestData =>
        new Dictionary<string, PlayerBannerContainerModel>
        {
            ["Example"] = new([
                .. Sample(GroupRank.Superadmin, 1),
                .. Sample(GroupRank.Admin, 3),
                .. Sample(GroupRank.Member, 7),
            ]),
        };

    public override IReadOnlyDictionary<string, PlayerBannerContainerModel> TestData => StaticTestData;

    /// <summary>
    /// Looks the banner up by the rank's name and repeats that same instance. A rank without a
    /// sample there, such as JoinRequest, would throw.
    /// </summary>
    static IEnumerable<PlayerBannerModel> Sample(GroupRank rank, int count) =>
        Enumerable.Repeat(PlayerBannerViewModel.StaticTestData[rank.ToString()], count);
}
