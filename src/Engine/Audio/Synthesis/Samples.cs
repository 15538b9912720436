using System.Buffers.Binary;

namespace Games.Quillmoor.Engine.Audio;

/// <summary>A sound's mono samples in 16 bits that just span its loudest, packed to about half of that without loss.</summary>
/// <remarks>The wave is kept in blocks, each as the changes of its samples, or of its slope, in as few bits as they need.</remarks>
sealed class Samples
{
    const int BlockLength = 128;

    readonly Block[] blocks;
    readonly byte[] changes;
    readonly float peak = float.Epsilon;

    public Samples(float[] values, int rate)
    {
        (Rate, Length) = (rate, values.Length);
        foreach (var value in values)
            peak = MathF.Max(peak, MathF.Abs(value));

        blocks = new Block[(Length + BlockLength - 1) / BlockLength];
        changes = new byte[Measure(values) / 8 + sizeof(uint)];
        Pack(values);
    }

    /// <summary>Samples a second.</summary>
    public int Rate { get; }
    public int Length { get; }

    /// <summary>Finds the fewest bits for each block, and gives the sum.</summary>
    int Measure(float[] values)
    {
        var (end, last, slope) = (0, 0, 0);
        for (var i = 0; i < blocks.Length; i++)
        {
            var (start, before, slopeBefore) = (end, last, slope);
            var (slopes, bends) = (0, 0);
            var block = BlockOf(values, i);
            foreach (var value in block)
            {
                var change = StepsOf(value) - last;
                slopes |= WithoutSign(change);
                bends |= WithoutSign(change - slope);
                (last, slope) = (last + change, change);
            }

            var bits = Math.Min(BitsOf(slopes), BitsOf(bends));
            blocks[i] = new(start, before, slopeBefore, (byte)bits, Bends: bits < BitsOf(slopes));
            end += bits * block.Length;
        }
        return end;
    }

    void Pack(float[] values)
    {
        for (var i = 0; i < blocks.Length; i++)
        {
            var (end, last, slope, bits, bends) = blocks[i];
            foreach (var value in BlockOf(values, i))
            {
                var change = StepsOf(value) - last;
                var kept = (uint)(bends ? change - slope : change) & ((1u << bits) - 1);
                var place = changes.AsSpan(end >> 3);
                BinaryPrimitives.WriteUInt32LittleEndian(
                    place,
                    BinaryPrimitives.ReadUInt32LittleEndian(place) | (kept << (end & 7))
                );
                (end, last, slope) = (end + bits, last + change, change);
            }
        }
    }

    static ReadOnlySpan<float> BlockOf(float[] values, int number) =>
        values.AsSpan(number * BlockLength, Math.Min(BlockLength, values.Length - number * BlockLength));

    int StepsOf(float value) => (int)MathF.Round(value / peak * short.MaxValue);

    static int WithoutSign(int change) => change < 0 ? ~change : change;

    /// <summary>The fewest that hold each of the changes joined here, and its sign.</summary>
    static int BitsOf(int changes) => BitOperations.Log2(((uint)changes << 1) | 1) + 1;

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
            var stepSize = samples.peak / short.MaxValue;
            for (var i = 0; i < count; i++, place += bits)
            {
                var word = BinaryPrimitives.ReadUInt32LittleEndian(samples.changes.AsSpan(place >> 3));
                var change = (int)(word << (32 - bits - (place & 7))) >> (32 - bits);
                slope = bends ? slope + change : change;
                value += slope;
                values[i] = value * stepSize;
            }
            unpacked = number;
        }
    }
}
