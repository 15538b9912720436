namespace QuillmoorGames.Velk.Game.Authentication;

/// <summary>A phone platform's game-services sign-in, which yields a code that the game server accepts.</summary>
public interface IPlatformLoginService
{
    /// <summary>The id under which the Google sign-in is bound.</summary>
    const string Google = "google";

    bool Interactable { get; }
    IObservable<bool> LoggedIn { get; }
    PlatformLoginVisuals? Visuals { get; }
    bool AwaitingLogin { get; }

    /// <summary>Why the last interactive sign-in failed.</summary>
    Exception? LoginException { get; }
    string? IdToken { get; }
    bool Native { get; }

    /// <summary>Starts a sign-in; <see cref="AwaitingLogin"/> is set until it has been answered.</summary>
    void Login(bool silent);

    void Logout();

    /// <summary>Fetches a fresh access code.</summary>
    Task<string?> GetIdTokenAsync();
}

/// <summary>The look of a platform's sign-in button.</summary>
public sealed class PlatformLoginVisuals
{
    public Colour BackgroundColour { get; init; } = Colour.White;
    public Colour TextColour { get; init; } = Colour.Black;
    public Sprite? LogoSprite { get; init; }
    public LocalisedString? NameLocString { get; init; }
}
