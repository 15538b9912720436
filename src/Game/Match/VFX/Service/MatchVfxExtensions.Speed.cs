using System.Globalization;
using NCalc;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Turns the parameters of a play into what its timeline needs.</summary>
public static partial class MatchVfxExtensions
{
    /// <summary>The play's speed, times the value of a formula in which {0} is the repeat count.</summary>
    public static float GetSpeed(this Parameters parameters, string? repeatSpeedExpression = null)
    {
        var speed = parameters.TryGetParam(VFXParameters.AnimationSpeed, out float given) ? given : 1;
        return
            !string.IsNullOrEmpty(repeatSpeedExpression)
            && parameters.TryGetParam(VFXParameters.RepeatCount, out int repeats)
            ? speed * Evaluate(repeatSpeedExpression, repeats)
            : speed;
    }

    /// <summary>
    /// Works out a formula on a worker thread, with each kind of term that the effects use. The very first of a kind has
    /// code to load, which can take longer than a frame.
    /// </summary>
    internal static Task PrepareFormulas() => Worker.Run(() => Evaluate("Min(1 + 0.2 * {0}, 2)", repeats: 1));

    static float Evaluate(string formula, int repeats)
    {
        var culture = CultureInfo.InvariantCulture;
        try
        {
            var value = Convert.ToSingle(
                new Expression(string.Format(culture, formula, repeats), culture).Evaluate(),
                culture
            );
            return float.IsFinite(value) ? value : 1;
        }
        catch (Exception error)
            when (error is NCalc.Exceptions.NCalcException or FormatException or ArithmeticException)
        {
            return 1;
        }
    }
}
