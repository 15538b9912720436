using System.Globalization;

namespace Games.Quillmoor.Engine.Localisation;

/// <summary>A language that texts can be shown in, named by a code such as "en".</summary>
public sealed record Locale(string Code)
{
    public static Locale English { get; } = new("en");

    public CultureInfo Culture => CultureInfo.GetCultureInfo(Code);
}

/// <summary>The texts of one named table in one language, by key.</summary>
public sealed record StringTable(string Name, Locale Locale, IReadOnlyDictionary<string, string> Entries);
