using System.Buffers.Binary;

namespace Games.Quillmoor.Engine.Audio;

/// <summary>A sound's mono samples in 16 bits that just span its loudest, packed to about half of that without loss.</summary>
/// <remarks>The wave is kept in blocks, each as the changes of its samples, or of its slope, in as few bits as they need.</remarks>
sealed class Samples
{
    const int BlockLength = 128;

    /// <summary>The leap from the lowest value to the highest needs no more.</summary>
    const int MostBits = 17;

    readonly Block[] blocks;
    readonly byte[] changes;
    readonly float stepSize;

    public Samples(float[] values, int rate)
    {
        (Rate, Length) = (rate, values.Length);
        var peak = float.Epsilon;
        foreach (var value in values)
            peak = MathF.Max(peak, MathF.Abs(value));

        stepSize = peak / short.MaxValue;
        blocks = new Block[(Length + BlockLength - 1) / BlockLength];
        changes = Pack(Array.ConvertAll(values, value => (int)MathF.Round(value / peak * short.MaxValue)));
    }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }
    public int Length { get; }

    byte[] Pack(int[] steps)
    {
        var packed = new byte[steps.Length * MostBits / 8 + sizeof(uint)];
        var (end, last, slope) = (0, 0, 0);
        Span<int> bySlope = stackalloc int[BlockLength];
        Span<int> byBend = stackalloc int[BlockLength];
        for (var i = 0; i < blocks.Length; i++)
        {
            var block = steps.AsSpan(i * BlockLength, Math.Min(BlockLength, steps.Length - i * BlockLength));
            var (before, slopeBefore) = (last, slope);
            for (var j = 0; j < block.Length; j++)
            {
                bySlope[j] = block[j] - last;
                byBend[j] = bySlope[j] - slope;
                (last, slope) = (block[j], bySlope[j]);
            }

            var (slopeBits, bendBits) = (BitsOf(bySlope[..block.Length]), BitsOf(byBend[..block.Length]));
            var bends = bendBits < slopeBits;
            var bits = Math.Min(slopeBits, bendBits);
            blocks[i] = new(end, before, slopeBefore, (byte)bits, bends);
            foreach (var change in (bends ? byBend : bySlope)[..block.Length])
            {
                var place = packed.AsSpan(end >> 3);
                var added = ((uint)change & ((1u << bits) - 1)) << (end & 7);
                BinaryPrimitives.WriteUInt32LittleEndian(place, BinaryPrimitives.ReadUInt32LittleEndian(place) | added);
                end += bits;
            }
        }
        return packed[..(end / 8 + sizeof(uint))];
    }

    /// <summary>The fewest bits that hold each of the changes, and its sign.</summary>
    static int BitsOf(ReadOnlySpan<int> changes)
    {
        var all = 0;
        foreach (var change in changes)
            all |= change < 0 ? ~change : change;
        return BitOperations.Log2(((uint)all << 1) | 1) + 1;
    }

    /// <summary>Where a block's changes start, in bits, what they change, and whether that is the slope.</summary>
    readonly record struct Block(int Start, int Before, int SlopeBefore, byte Bits, bool Bends);

    /// <summary>Reads samples one after the other, or from anywhere. Each thread needs its own.</summary>
    public sealed class Reader(Samples samples)
    {
        readonly float[] values = new float[BlockLength];
        int unpacked = -1;

        public float this[int index]
        {
            get
            {
                if (index / BlockLength != unpacked)
                    Unpack(index / BlockLength);
                return values[index % BlockLength];
            }
        }

        /// <summary>The value between two samples, and silence after the last.</summary>
        public float At(double place) =>
            (int)place is var index && index < samples.Length - 1
                ? float.Lerp(this[index], this[index + 1], (float)(place - index))
                : 0;

        void Unpack(int number)
        {
            var (place, value, slope, bits, bends) = samples.blocks[number];
            var count = Math.Min(BlockLength, samples.Length - number * BlockLength);
            for (var i = 0; i < count; i++, place += bits)
            {
                var word = BinaryPrimitives.ReadUInt32LittleEndian(samples.changes.AsSpan(place >> 3));
                var change = (int)(word << (32 - bits - (place & 7))) >> (32 - bits);
                slope = bends ? slope + change : change;
                value += slope;
                values[i] = value * samples.stepSize;
            }
            unpacked = number;
        }
    }
}
