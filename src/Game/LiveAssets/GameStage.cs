using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>How far the player has come, which decides the assets that must be on the device.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum GameStage
{
    None,
    Ftue,
    MainGame,
    Last,
}
