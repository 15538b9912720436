namespace QuillmoorGames.Velk.LocalServer.Art;

/// <summary>Chance that depends only on a name, so that a picture is the same everywhere.</summary>
sealed class Dice(string seed)
{
    readonly Random random = new(seed.Aggregate(17, (hash, letter) => unchecked((hash ^ letter) * 16777619)));

    public float Between(float low, float high) => float.Lerp(low, high, random.NextSingle());

    public bool Chance(float probability) => random.NextSingle() < probability;

    public T OneOf<T>(params ReadOnlySpan<T> choices) => choices[random.Next(choices.Length)];
}
