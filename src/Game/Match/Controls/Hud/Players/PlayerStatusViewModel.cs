/*
 * Shows one side's nameplate, initiative and connection, and forwards a press to the callback in
 * the model. The model reads the plate and the initiative from the game, while the connection
 * stream and the callback are left for others to set. For each new model the view drops its old
 * subscriptions, then follows that model's connection and tutorial stages.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Who plays one side, and whether they hold the initiative.</summary>
public sealed class PlayerStatusModel : IDisposable
{
    public PlayerStatusModel() { }

    public PlayerStatusModel(GameModel game, bool isPlayer)
    {
        var team = isPlayer ? game.PlayerTeam : game.OpponentTeam;
        NameplateModel = PlateOf(game, isPlayer);
        Initiative = team.HasInitiative;
        FtueStagesModelMaskPlayer = new HighlightTarget("mask", team.TeamIndex).StagesOf(game.State);
    }

    public NameplateModel NameplateModel { get; init; } = new();
    public bool Initiative { get; init; }
    public FtueStagesModel FtueStagesModelMaskPlayer { get; init; } = FtueStagesModel.None;
    public IObservable<bool>? IsConnected { get; set; }
    public Action? OnPlayerStatusPressed { get; set; }

    /// <summary>
    /// Lets go of the callback, so that a discarded model no longer keeps alive whatever the
    /// callback captured.
    /// </summary>
    public void Dispose() => OnPlayerStatusPressed = null;

    /// <summary>
    /// Cosmetics are looked up by the side's index in the static game state. Where that state or
    /// the entry is missing, the plate is built from the name with null cosmetics.
    /// </summary>
    public static NameplateModel PlateOf(GameModel game, bool isPlayer) =>
        new(
            isPlayer ? game.PlayerName : game.OpponentName,
            game.State.StaticGameState?.PlayerCosmetics.GetValueOrDefault(
                isPlayer ? game.PlayerIndex : game.OpponentIndex
            )
        );
}

/// <summary>A side's plate, which opens its interaction panel.</summary>
public sealed class PlayerStatusViewModel : HudViewModel<PlayerStatusModel>
{
    public SceneObject? disconnectedMarker;
    public SceneObject? initiativeIndicator;
    public NameplateViewModel? nameplate;
    public Button? button;
    public SceneObject? playerMaskFtueHighlight;

    [Inject]
    IFtueService ftueService = null!;

    public static IReadOnlyDictionary<string, PlayerStatusModel> StaticTestData =>
        new Dictionary<string, PlayerStatusModel>
        {
            ["Example"] = new() { NameplateModel = new("Marisol", null), Initiative = true },
            ["Disconnected"] = new() { NameplateModel = new("Marisol", null), IsConnected = Observable.Return(false) },
        };

    protected override void OnStart() => Forward(button, model => model.OnPlayerStatusPressed);

    protected override void OnModelChanged(PlayerStatusModel model)
    {
        // Has to come before the new subscriptions, which go into the same collection; without it
        // the previous model's stream could still switch the marker. A model with no connection
        // stream counts as connected, which hides the marker.
        Subscriptions.Clear();
        (model.IsConnected ?? Observable.Return(true))
            .Subscribe(connected => ShowConnection(connected).Forget())
            .AddTo(Subscriptions);
        initiativeIndicator?.SetActive(model.Initiative);
        nameplate?.Model = model.NameplateModel;
        ftueService.Highlight(playerMaskFtueHighlight, model.FtueStagesModelMaskPlayer).AddTo(Subscriptions);
    }

    async Task ShowConnection(bool connected)
    {
        // The connection may be reported from another thread, but scene objects belong to the main
        // one. The marker is checked only after the switch, since it may be gone by then.
        await MainThread.Switch();
        disconnectedMarker.OrNull()?.SetActive(!connected);
    }
}
