/*
 * Finds an installed font for a character and remembers the answer, misses included. FontFor tries
 * the fonts already found before Find asks the system, through fontconfig on Linux and through
 * Skia elsewhere. Has decides in both steps whether a font will do.
 */
using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Text;

/// <summary>The fonts of the player's system, for what the game's own cannot draw.</summary>
static partial class SystemFonts
{
    const string Library = "libfontconfig.so.1";

    static readonly ConcurrentDictionary<Rune, Font?> Found = new();

    /// <summary>Null if there is none that has the character.</summary>
    public static Font? FontFor(Rune character) =>
        Found.GetOrAdd(
            character,
            static wanted => Found.Values.FirstOrDefault(font => font?.Has(wanted) == true) ?? Find(wanted)
        );

    static Font? Find(Rune character)
    {
        // Where the system's fonts are, Skia knows on every system but Linux.
        var typeface = OperatingSystem.IsLinux()
            ? FindByFontconfig(character)
            : SKFontManager.Default.MatchCharacter(character.Value);
        // The system may answer with its nearest font, which can still lack the character, so the
        // answer is tested before it is used.
        return typeface is not null && new Font(typeface) is var font && font.Has(character) ? font : null;
    }

    static SKTypeface? FindByFontconfig(Rune character)
    {
        try
        {
            // The code point goes in as hexadecimal: U+0416 gives ":charset=416".
            var pattern = ParsePattern($":charset={character.Value:x}");
            // Fontconfig expects both substitutions to be made on a pattern before it is matched.
            Substitute(config: 0, pattern, kind: 0);
            SubstituteDefaults(pattern);
            var match = Match(config: 0, pattern, out _);
            // Each lookup returns 0 when it succeeds. The index is needed because one font file
            // may hold several faces.
            var typeface =
                match != 0
                && GetString(match, "file", 0, out var path) == 0
                && GetInteger(match, "index", 0, out var index) == 0
                    ? SKTypeface.FromFile(Marshal.PtrToStringUTF8(path), index)
                    : null;
            // The path points into the match, so the match must last until the path has been read.
            Destroy(match);
            Destroy(pattern);
            return typeface;
        }
        catch (DllNotFoundException)
        {
            // Without the library the character counts as not found, and FontFor stores that null
            // as well.
            return null;
        }
    }

    [LibraryImport(Library, EntryPoint = "FcNameParse", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint ParsePattern(string name);

    [LibraryImport(Library, EntryPoint = "FcConfigSubstitute")]
    private static partial int Substitute(nint config, nint pattern, int kind);

    [LibraryImport(Library, EntryPoint = "FcDefaultSubstitute")]
    private static partial void SubstituteDefaults(nint pattern);

    [LibraryImport(Library, EntryPoint = "FcFontMatch")]
    private static partial nint Match(nint config, nint pattern, out int result);

    /// <summary>
    /// The string still belongs to the pattern, hence the raw pointer: marshalling it as a string
    /// would also try to free it.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "FcPatternGetString", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int GetString(nint pattern, string property, int number, out nint value);

    [LibraryImport(Library, EntryPoint = "FcPatternGetInteger", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int GetInteger(nint pattern, string property, int number, out int value);

    [LibraryImport(Library, EntryPoint = "FcPatternDestroy")]
    private static partial void Destroy(nint pattern);
}
