using System.Reflection;
using System.Runtime.Serialization;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Wire names of enumeration members.</summary>
public static class JsonUtils
{
    /// <summary>The name that the member declares for the wire; empty when it declares none.</summary>
    public static string GetEnumMemberValue(this Enum value) =>
        value.GetType().GetField(value.ToString())?.GetCustomAttribute<EnumMemberAttribute>()?.Value ?? "";
}
