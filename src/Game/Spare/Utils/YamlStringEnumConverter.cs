/*
 * Reads and writes enumeration members as YAML scalars. Reading tries an exact wire name first and
 * then a number; writing prefers the wire name and falls back to the member's own name.
 */
using System.Globalization;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;
using YamlDotNet.Serialization;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Enumerations in YAML, by their wire names or their numbers.</summary>
public sealed class YamlStringEnumConverter : IYamlTypeConverter
{
    public bool Accepts(Type type) => type.IsEnum;

    public object ReadYaml(IParser parser, Type type, ObjectDeserializer rootDeserializer)
    {
        var scalar = parser.Consume<Scalar>();
        // The first test keeps an empty scalar from matching a member whose wire name is empty.
        if (
            scalar.Value != ""
            && Enum.GetValues(type).Cast<Enum>().FirstOrDefault(member => member.GetEnumMemberValue() == scalar.Value)
                is { } named
        )
            return named;
        // Enum.ToObject accepts numbers that no member has, so IsDefined must follow: with members
        // 0 to 2, "7" ends in the exception.
        if (
            int.TryParse(scalar.Value, CultureInfo.InvariantCulture, out var number)
            && Enum.ToObject(type, number) is var numbered
            && Enum.IsDefined(type, numbered)
        )
            return numbered;

        throw new YamlException(scalar.Start, scalar.End, $"Value '{scalar.Value}' not found in enum '{type.Name}'");
    }

    public void WriteYaml(IEmitter emitter, object? value, Type type, ObjectSerializer serializer)
    {
        var member = (Enum)value!;
        emitter.Emit(new Scalar(member.GetEnumMemberValue() is { Length: > 0 } name ? name : member.ToString()));
    }
}
