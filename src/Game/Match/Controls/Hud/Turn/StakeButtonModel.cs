using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The stake of the match in one state, and who has raised it.</summary>
public sealed class StakeButtonModel
{
    public StakeButtonModel() { }

    public StakeButtonModel(GameModel game)
    {
        var state = game.State;
        Enabled = state.GameTemplate.StakeTemplate.Enabled;
        Interactable = state.EndState is null;
        IsOpenToPlayers = state.GameTemplate.StakeTemplate.PlayersCanStake;
        CurrentStake = state.CurrentStake;
        NextStake = state.NextStake > state.CurrentStake && state.EndState is null ? state.NextStake : null;
        PlayerHasStaked = game.PlayerTeam.State.HasStaked;
        OpponentHasStaked = game.OpponentTeam.State.HasStaked;
        CanRetreat = game.CanSurrender && state.StaticGameState is { ResignAllowed: true };
        NeutralStake =
            NextStake > game.LastState?.NextStake
            && game.Teams.All(team => team.State.HasStaked == team.LastState?.HasStaked);
        FtueStagesModel = new HighlightTarget("stake").StagesOf(state);
    }

    public bool Enabled { get; set; } = true;
    public bool Interactable { get; set; } = true;
    public int CurrentStake { get; set; }

    /// <summary>A raise that takes effect with the next round.</summary>
    public int? NextStake { get; set; }
    public bool PlayerHasStaked { get; set; }
    public bool IsOpenToPlayers { get; set; } = true;

    /// <summary>Pressing the button now raises the stake.</summary>
    public bool CanRaise => Interactable && IsOpenToPlayers && !PlayerHasStaked;
    public bool OpponentHasStaked { get; set; }

    /// <summary>The player may answer the rival's raise with a retreat.</summary>
    public bool CanRetreat { get; set; }

    /// <summary>The rules raised the stake, not a player.</summary>
    public bool NeutralStake { get; set; }
    public FtueStagesModel FtueStagesModel { get; set; } = FtueStagesModel.None;
    public bool ShowPrompt { get; set; }
    public float PromptDelay { get; set; }

    /// <summary>Fires when the player's stake has been sent.</summary>
    public IObservable<Unit>? PlayerStakedObservable { get; set; }
    public Action? OnPressed { get; set; }

    /// <summary>A copy without the tutorial's prompt.</summary>
    public StakeButtonModel Clone()
    {
        var copy = (StakeButtonModel)MemberwiseClone();
        (copy.ShowPrompt, copy.PromptDelay) = (false, 0);
        return copy;
    }
}
