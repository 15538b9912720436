namespace QuillmoorGames.Velk.Game.Authentication;

/// <summary>A phone platform's game services. Answers arrive on the main thread.</summary>
public interface IGameServicesSdk
{
    bool IsSignedIn { get; }

    void EnableDebugLog();

    Task<SignInStatus> SignIn(bool interactive);

    /// <summary>Asks for a code that the game server can exchange, without forcing a new refresh token.</summary>
    Task<string?> RequestServerSideAccess();
}

/// <summary>How a sign-in ended.</summary>
public enum SignInStatus
{
    Success,
    InternalError,
    Canceled,
}
