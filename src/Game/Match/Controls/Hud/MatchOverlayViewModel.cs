using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A match's id, for telling support about it.</summary>
public sealed record MatchIdModel(string? MatchId)
{
    public MatchIdModel(GameModel game)
        : this(game.MatchId) { }

    /// <summary>The id without the name of the server node.</summary>
    public string? MatchIdNumber => MatchId?.IndexOf('.') is > 0 and var dot ? MatchId[..dot] : MatchId;
}

/// <summary>Shows the short id of the match and copies the whole one.</summary>
public sealed class MatchIdViewModel : AnimatedViewModel<MatchIdModel>
{
    public Label? idText;
    public Button? copyButton;

    protected override void OnStart() => Forward(copyButton, model => () => model.MatchId?.CopyToClipboard());

    protected override void OnModelChanged(MatchIdModel model) => idText?.Text = model.MatchIdNumber ?? "";
}

/// <summary>What lies over the match without being part of it.</summary>
public sealed class MatchOverlayModel(GameModel game)
{
    public MatchIdModel MatchIdModel { get; } = new(game);
}

/// <summary>Carries the match id.</summary>
public sealed class MatchOverlayViewModel : AnimatedViewModel<MatchOverlayModel>
{
    public MatchIdViewModel? matchIdViewModel;

    protected override void OnModelChanged(MatchOverlayModel model) => matchIdViewModel?.Model = model.MatchIdModel;
}
