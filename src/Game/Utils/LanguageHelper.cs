using System.Globalization;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>The language code that accounts are tagged with.</summary>
public static class LanguageHelper
{
    const string English = "EN";

    static readonly HashSet<string> Known =
    [
        .. (
            "AF AR EU BY BG CA ZH CS DA NL EN ET FO FI FR DE EL IW HU IS IN IT JA KO LV LT NO PL PT RO RU SH SK SL ES SV TH TR UK VI"
        ).Split(' '),
    ];

    /// <summary>A two-letter, upper-case code for the language; "EN" for one that the server does not know.</summary>
    public static string Get2LetterIsoCodeFromSystemLanguage(CultureInfo language)
    {
        // The server knows some languages by older codes, and Chinese only where no script is given.
        var code = language.TwoLetterISOLanguageName.ToUpperInvariant() switch
        {
            "BE" => "BY",
            "HE" => "IW",
            "ID" => "IN",
            "NB" or "NN" => "NO",
            "SR" or "HR" or "BS" => "SH",
            "ZH" when language.Name != "zh" => English,
            var current => current,
        };
        return Known.Contains(code) ? code : English;
    }
}
