namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The kinds of credential that an account can be reached by.</summary>
public enum AuthenticationType
{
    Invalid,
    Device,
    Email,
    Google,
    Apple,
    Steam,
    GameCenter,
}
