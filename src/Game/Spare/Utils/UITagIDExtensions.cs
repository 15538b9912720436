using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.UI.UITags;

/// <summary>Converts tag ids to and from their wire names.</summary>
public static class UITagIDExtensions
{
    public static UITagID ParseUITagID(string? text) =>
        JsonConvert.DeserializeObject<UITagID>(JsonConvert.ToString(text ?? nameof(UITagID.Invalid)));

    public static string GetEnumMember(this UITagID id) => JsonConvert.SerializeObject(id).Trim('"');
}
