/*
 * Picks the ending from the last two digits. The pattern for a tens digit of 1 must come first, so
 * that 112 gives "112th" while 102 gives "102nd".
 */
using System.Globalization;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Numbers as English ordinals.</summary>
public static class IntegerExtensions
{
    /// <summary>"1st", "2nd", "11th", "23rd".</summary>
    public static string DisplayWithSuffix(this int number)
    {
        var digits = number.ToString(CultureInfo.InvariantCulture);
        return digits
            + digits switch
            {
                [.., '1', _] => "th",
                [.., '1'] => "st",
                [.., '2'] => "nd",
                [.., '3'] => "rd",
                _ => "th",
            };
    }
}
