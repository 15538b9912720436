using System.Reflection;
using System.Runtime.CompilerServices;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// The English texts of the interface, a file for each feature. A property's name is its key, so a missing
/// or doubled key does not compile; a translation is a <see cref="StringTable"/> with the same keys.
/// </summary>
public static partial class Strings
{
    /// <summary>Every text, as the table in which code finds those whose key it computes.</summary>
    public static StringTable EnglishTable() =>
        new(
            LocalisedString.DefaultTable,
            Locale.English,
            typeof(Strings)
                .GetProperties(BindingFlags.Public | BindingFlags.Static)
                .Select(property => property.GetValue(null))
                .OfType<LocalisedString>()
                .ToDictionary(text => text.Entry!, text => text.SourceText!)
        );

    // A new reference each time, because labels put their own variables into it.
    static LocalisedString Text(string english, [CallerMemberName] string key = "") =>
        new(LocalisedString.DefaultTable, key, english);
}
