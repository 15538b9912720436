namespace Games.Quillmoor.Engine.Audio;

/// <summary>The hall around the table: what is sent into it returns from all sides, and dies away.</summary>
sealed class Room
{
    const int Rate = IAudioStream.SampleRate;
    const int Walls = 8;

    /// <summary>After so many seconds, an echo is a thousand times weaker.</summary>
    const float Reverberation = 1;

    const float Silence = 1e-5f;

    // In samples, and without a common factor, so that no two ways through the room take equally long.
    static readonly int[] Distances = [1151, 1327, 1499, 1693, 1877, 2069, 2269, 2447];

    readonly Wall[] walls = Array.ConvertAll(Distances, distance => new Wall(distance));
    readonly Corner[] corners = [new(149), new(163), new(419), new(443)];
    readonly float[] echoes = new float[Walls];
    float rumbleLeft;
    float rumbleRight;
    int quiet = int.MaxValue;

    /// <summary>Adds to a block of stereo samples what comes back of what was sent.</summary>
    public void Answer(ReadOnlySpan<float> sent, Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i += IAudioStream.Channels)
        {
            var (left, right) = (sent[i], sent[i + 1]);
            if (left != 0 || right != 0)
                quiet = 0;
            else if (quiet > Distances[^1])
                continue;

            // Drums would fill the room for longer than they are heard.
            left -= rumbleLeft += (left - rumbleLeft) * 0.025f;
            right -= rumbleRight += (right - rumbleRight) * 0.025f;
            left = corners[2].Scatter(corners[0].Scatter(left));
            right = corners[3].Scatter(corners[1].Scatter(right));

            var sum = 0f;
            for (var wall = 0; wall < Walls; wall++)
                sum += echoes[wall] = walls[wall].Echo();
            for (var wall = 0; wall < Walls; wall += 2)
            {
                stereo[i] += echoes[wall];
                stereo[i + 1] += echoes[wall + 1];
                walls[wall].Send(left + echoes[wall] - sum * 2 / Walls);
                walls[wall + 1].Send(right + echoes[wall + 1] - sum * 2 / Walls);
            }
            Rest(MathF.Abs(echoes[0]) + MathF.Abs(echoes[1]) + MathF.Abs(sum));
        }
    }

    // What nobody hears any more is dropped, or it would go on for ever, in numbers that are slow to reckon with.
    void Rest(float heard)
    {
        quiet = heard < Silence ? quiet + 1 : 0;
        if (quiet <= Distances[^1])
            return;

        Array.ForEach(walls, wall => wall.Clear());
        Array.ForEach(corners, corner => corner.Clear());
        rumbleLeft = rumbleRight = 0;
    }

    /// <summary>Gives back later, weaker and duller what it is sent.</summary>
    sealed class Wall(int distance)
    {
        readonly float[] way = new float[distance];
        readonly float strength = MathF.Pow(0.001f, distance / (Reverberation * Rate));
        int at;
        float dull;

        public float Echo() => dull += (way[at] * strength - dull) * 0.45f;

        public void Send(float value)
        {
            way[at] = value;
            at = (at + 1) % way.Length;
        }

        public void Clear()
        {
            Array.Clear(way);
            (at, dull) = (0, 0);
        }
    }

    /// <summary>Breaks a knock up into many, so that it is not heard to return.</summary>
    sealed class Corner(int depth)
    {
        const float Share = 0.6f;

        readonly float[] way = new float[depth];
        int at;

        public float Scatter(float value)
        {
            var before = way[at];
            var into = way[at] = value + before * Share;
            at = (at + 1) % way.Length;
            return before - into * Share;
        }

        public void Clear()
        {
            Array.Clear(way);
            at = 0;
        }
    }
}
