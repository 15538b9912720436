/*
 * Returns the player's or the opponent's effect by the IsPlayer parameter for the play's index;
 * the chosen field may be null.
 */
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Selectors;

/// <summary>Chooses by whose card it is.</summary>
public sealed class TeamSelector : BaseVfxSelector
{
    public BaseMatchVfx? playerVfx;
    public BaseMatchVfx? opponentVfx;

    protected override BaseMatchVfx? Select(Parameters parameters, int index) =>
        parameters.GetParamSingle<bool>(VFXParameters.IsPlayer, index) ? playerVfx : opponentVfx;
}
