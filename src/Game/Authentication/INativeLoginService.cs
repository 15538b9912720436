using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Authentication;

/// <summary>The login of a platform that takes the place of the device id. None is bound in this build.</summary>
public interface INativeLoginService
{
    NativeLoginPlatform Platform { get; }
    string PlatformName { get; }
    IObservable<bool> LoggedIn { get; }
    PlatformLoginVisuals? Visuals { get; }
    bool Available { get; }
    string IdToken { get; }
    GameCenterLoginCredentials GameCenterLoginCredentials { get; }

    Task Login();

    void Logout();
}

/// <summary>The platforms that have a native login.</summary>
public enum NativeLoginPlatform
{
    Steam,
    GameCenter,
}

/// <summary>The proof of a Game Center sign-in. Its text form is how it is remembered, so it must not be logged.</summary>
public sealed record GameCenterLoginCredentials(
    string BundleID,
    string PlayerID,
    string Signature,
    string Salt,
    string PublicKeyUrl,
    string Timestamp
)
{
    public static GameCenterLoginCredentials? FromString(string json) =>
        JsonConvert.DeserializeObject<GameCenterLoginCredentials>(json);

    public override string ToString() => JsonConvert.SerializeObject(this);
}
