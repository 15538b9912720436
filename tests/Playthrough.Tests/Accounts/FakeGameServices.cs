/*
 * Stands in for a phone's sign-in SDK and for the server's check of its proofs, so that platform
 * sign-in runs without a real platform. Setup ties the two ends together: it binds the login
 * service to this object and has the server verify proofs with UserOf, which undoes ProofOf. A
 * test sets Answer to choose how the next interactive sign-in ends.
 */
using QuillmoorGames.Velk.Game.Authentication;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>A phone's game services, and the platform behind them that vouches for its users.</summary>
sealed class FakeGameServices : IGameServicesSdk
{
    public const string Caption = "Game services";
    const string ProofPrefix = "proof-of-";

    public string User => "heron";
    public SignInStatus Answer { get; set; }
    public bool IsSignedIn { get; private set; }

    public GameSetup Setup =>
        new()
        {
            Server = options => options with { VerifyPlatformProof = UserOf },
            Services = bindings =>
                bindings
                    .Single<PlatformLoginServiceGoogleAndroid>()
                    .WithArguments(this, new PlatformLoginVisuals { NameLocString = new("Test", "Platform", Caption) })
                    .WithId(IPlatformLoginService.Google)
                    .Eager(),
        };

    public static string ProofOf(string user) => ProofPrefix + user;

    public void EnableDebugLog() { }

    public async Task<SignInStatus> SignIn(bool interactive)
    {
        await Wait.Seconds(0.3);
        // Success sticks: once signed in, a later silent call also gives Success, whatever Answer
        // says. Before that, a silent call gives Canceled and leaves Answer unused.
        IsSignedIn |= interactive && Answer == SignInStatus.Success;
        return IsSignedIn ? SignInStatus.Success
            : interactive ? Answer
            : SignInStatus.Canceled;
    }

    public async Task<string?> RequestServerSideAccess()
    {
        await Wait.Seconds(0.3);
        return ProofOf(User);
    }

    /// <summary>
    /// Turns "proof-of-heron" back into "heron", and gives null for a proof without the prefix. The
    /// platform's name plays no part.
    /// </summary>
    static string? UserOf(string platform, string proof) =>
        proof.StartsWith(ProofPrefix, StringComparison.Ordinal) ? proof[ProofPrefix.Length..] : null;
}
