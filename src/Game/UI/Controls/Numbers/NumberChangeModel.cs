using System.Globalization;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A number for a counter to step to, and how it looks and sounds on the way.</summary>
public sealed class NumberChangeModel
{
    public NumberChangeModel() { }

    public NumberChangeModel(int number, int? shineThreshold = null) =>
        (Number, ShineThreshold) = (number, shineThreshold);

    public int Number { get; set; }
    public string? FormatString { get; set; } = "{0}";
    public ColourChangeOptions? ColourChange { get; set; }

    /// <summary>The counter shines while its number is above this.</summary>
    public int? ShineThreshold { get; set; }
    public float Speed { get; set; } = 1;
    public SoundEvent? OnIncreaseAudio { get; set; }
    public SoundEvent? OnDecreaseAudio { get; set; }
    public SoundEvent? OnTickUpAudio { get; set; }
    public SoundEvent? OnTickDownAudio { get; set; }

    /// <summary>Heard as a count upwards arrives at the number.</summary>
    public SoundEvent? OnCountedUpAudio { get; set; }

    /// <summary>The colour that the number takes once it has counted as far as the threshold.</summary>
    public sealed class ColourChangeOptions
    {
        public Colour? EndColour { get; set; }
        public int ValueThreshold { get; set; }
    }
}

static class NumberText
{
    public static string Format(int number, string? format, bool clampToZero) =>
        string.IsNullOrEmpty(format)
            ? $"{number}"
            : string.Format(CultureInfo.InvariantCulture, format, clampToZero ? Math.Max(number, 0) : number);
}
