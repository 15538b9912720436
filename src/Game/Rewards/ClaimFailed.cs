using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>The server did not pay a reward that the player claimed.</summary>
public sealed class ClaimFailed(Exception inner) : ClientException("claim_failed", inner.Message, inner)
{
    /// <summary>The error to show for a failed claim. One that names its own cause is kept.</summary>
    public static Exception Explain(Exception failure) =>
        failure.Explain() switch
        {
            ClientException cause and not (NotFound or InvalidArgument or PermissionDenied or NotPossibleNow) => cause,
            _ => new ClaimFailed(failure),
        };
}
