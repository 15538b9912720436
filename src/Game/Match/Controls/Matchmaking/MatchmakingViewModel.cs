/*
 * Spreads one matchmaking model over the parts of the search screen and plays a sound when an
 * opponent turns up. OnModelChanged passes each part its own model, then decides whether the sound
 * is due. GetViewRect stands apart from that flow: it turns the layout's opening for the map into
 * pixels for a given camera.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The two sides of a search for an opponent.</summary>
public sealed class MatchmakingModel
{
    public MatchmakingNameplateModel? NameplateModel { get; set; }
    public MatchmakingNameplateModel? OpponentNameplateModel { get; set; }
    public bool CanCancel { get; set; }
    public MatchmakingPrivateLobbyInfoModel? MatchmakingPrivateLobbyInfoModel { get; set; }
    public bool ShowOpponentNameplate { get; set; } = true;
    public Action? OnCancelMatchmakingPressed { get; set; }
}

/// <summary>The screen that lies over the map while an opponent is sought.</summary>
public sealed class MatchmakingViewModel : ViewModel<MatchmakingModel>
{
    public MatchmakingNameplateViewModel? nameplateViewModel;
    public MatchmakingNameplateViewModel? opponentNameplateViewModel;
    public Button? cancelMatchmakingButton;
    public MatchmakingPrivateLobbyInfoViewModel? matchmakingPrivateLobbyInfo;
    public SoundEvent? onOpponentFoundAudio;

    /// <summary>Where the map shows through.</summary>
    public RectTransform? cameraViewRect;

    /// <summary>
    /// Not reset anywhere, so the sound plays at most once for this view model, however many models
    /// follow.
    /// </summary>
    bool hasPlayedOpponentFoundAudio;

    /// <summary>
    /// Built anew on each read, so changing one sample does not affect the next.
    /// </summary>
    public static Dictionary<string, MatchmakingModel> StaticTestData =>
        new()
        {
            ["Example"] = new()
            {
                NameplateModel = new(new() { DisplayName = "player" }),
                OpponentNameplateModel = new() { Searching = true, MatchmakingStage = MatchmakingStage.Matchmaking },
                MatchmakingPrivateLobbyInfoModel = new()
                {
                    Show = true,
                    IsHost = true,
                    Code = "K7QP",
                },
                CanCancel = true,
            },
        };

    /// <summary>The whole pixels through which a camera shows the map.</summary>
    public Rect GetViewRect(Camera camera)
    {
        // Without an area the result is an empty rectangle, which the caller has to expect.
        if (cameraViewRect is null)
            return default;

        Span<Vector3> corners = stackalloc Vector3[4];
        cameraViewRect.GetWorldCorners(corners);
        // Starting from the infinities lets the first corner replace both bounds.
        var (low, high) = (Vector2.PositiveInfinity, Vector2.NegativeInfinity);
        foreach (var corner in corners)
        {
            // Taking the lowest and highest values makes the order of the corners irrelevant.
            // Corners that project to (10.4, 20.2) and (200.6, 300.7) give a rectangle from (10,
            // 20) to (201, 301).
            var pixel = Vector2.Round(camera.WorldToScreenPoint(corner).XY);
            (low, high) = (Vector2.Min(low, pixel), Vector2.Max(high, pixel));
        }
        return Rect.FromCorners(low, high);
    }

    protected override void OnStart() => Forward(cancelMatchmakingButton, model => model.OnCancelMatchmakingPressed);

    protected override void OnModelChanged(MatchmakingModel model)
    {
        nameplateViewModel?.Model = model.NameplateModel;
        opponentNameplateViewModel?.Model = model.OpponentNameplateModel;
        opponentNameplateViewModel?.SetActive(model.ShowOpponentNameplate);
        cancelMatchmakingButton?.SetActive(model.CanCancel);
        cancelMatchmakingButton?.Enabled = model.CanCancel;
        matchmakingPrivateLobbyInfo?.Model = model.MatchmakingPrivateLobbyInfoModel;

        // While the opponent's plate is hidden the flag stays unset, so a later model that shows
        // it can still play the sound.
        if (hasPlayedOpponentFoundAudio || !model.ShowOpponentNameplate)
            return;
        // The opponent counts as found once the search is over and the name has at least one
        // character; the pattern rejects both null and empty names.
        if (model.OpponentNameplateModel is { Searching: false, NameplateModel.DisplayName: [_, ..] })
        {
            hasPlayedOpponentFoundAudio = true;
            onOpponentFoundAudio?.Post(this);
        }
    }
}
