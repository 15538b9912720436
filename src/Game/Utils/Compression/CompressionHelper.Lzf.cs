/*
 * Packs bytes into literal runs and back references, and unpacks them again. The compressor walks
 * the input once, using a hash of the next three bytes to find an earlier copy; bytes without one
 * gather as literals, which are flushed before a match, at 32 and at the end. Both directions
 * return 0 when the output is too small, on which ActOnBytes retries with a doubled buffer up to
 * its limit.
 */
namespace QuillmoorGames.Velk.Game.Utils;

// The choice of matches fixes the text of every deck code, so it must not be "improved".
public static partial class CompressionHelper
{
    const int HashBits = 14;
    const int HashSize = 1 << HashBits;
    const int MaxLiterals = 32;
    /// <summary>
    /// A match stores its distance less one in 13 bits, five in the control byte and eight in the
    /// last byte, so 8192 is the farthest reach.
    /// </summary>
    const int MaxOffset = 8192;
    /// <summary>
    /// The largest length code is 7 plus an extra byte of 255, and a code stands for two bytes
    /// more: 7 + 255 + 2 = 264.
    /// </summary>
    const int MaxMatch = 264;
    const int LongMatch = 7;

    /// <summary>
    /// One table per thread spares an allocation per call. It has no initialiser, since that would
    /// run for one thread only.
    /// </summary>
    [ThreadStatic]
    static int[]? hashTable;

    /// <summary>Gives the number of bytes written, or 0 when they do not fit.</summary>
    public static int LZFCompress(byte[] input, OutputBuffer output)
    {
        var lastSeen = hashTable ??= new int[HashSize];
        // Entries left from an earlier call would change which matches are found, and with them
        // the output.
        Array.Clear(lastSeen);

        int position = 0,
            written = 0,
            literals = 0;
        var hash = input.Length < 2 ? 0 : PairAt(0);
        while (position < input.Length)
        {
            var earlier = position < input.Length - 2 ? Remember(position) : 0;
            if (Repeats(earlier))
            {
                // Worst case: a run header, the literals and a three-byte match.
                if (written + literals + 4 >= output.Length)
                    return 0;
                WriteLiterals();
                WriteMatch(earlier);
                continue;
            }

            position++;
            if (++literals == MaxLiterals && !TryWriteLiterals())
                return 0;
        }
        return literals == 0 || TryWriteLiterals() ? written : 0;

        uint PairAt(int index) => (uint)(input[index] << 8 | input[index + 1]);

        // Rolls the hash on to the three bytes at the index, and gives the last place that had the same slot.
        int Remember(int index)
        {
            hash = hash << 8 | input[index + 2];
            var slot = (hash ^ hash << 5) >> (int)((24 - HashBits - hash * 5) % 32) & HashSize - 1;
            var previous = lastSeen[slot];
            lastSeen[slot] = index;
            return previous;
        }

        // Slot value 0 means empty, so a match never starts at index 0. Different bytes can share
        // a slot, hence the comparison of the bytes themselves.
        bool Repeats(int earlier) =>
            earlier > 0
            && position - earlier - 1 < MaxOffset
            && position + 4 < input.Length
            && input.AsSpan(earlier, 3).SequenceEqual(input.AsSpan(position, 3));

        bool TryWriteLiterals()
        {
            if (written + literals + 1 >= output.Length)
                return false;
            WriteLiterals();
            return true;
        }

        void WriteLiterals()
        {
            if (literals == 0)
                return;
            output[written++] = (byte)(literals - 1);
            input.AsSpan(position - literals, literals).CopyTo(output.From(written));
            written += literals;
            literals = 0;
        }

        void WriteMatch(int earlier)
        {
            // Two bytes stay unmatched at the end, because the hashing after the match reads up to
            // one byte past the new position.
            var longest = Math.Min(input.Length - position - 2, MaxMatch);
            var length = input.AsSpan(earlier, longest).CommonPrefixLength(input.AsSpan(position, longest));
            var offset = position - earlier - 1;
            var lengthCode = length - 2;

            // Distance 300 and length 10 give offset 299 and length code 8, written as 225 (1 + 7
            // * 32), 1 and 43.
            output[written++] = (byte)((offset >> 8) + (Math.Min(lengthCode, LongMatch) << 5));
            if (lengthCode >= LongMatch)
                output[written++] = (byte)(lengthCode - LongMatch);
            output[written++] = (byte)offset;

            position += length;
            hash = PairAt(position - 2);
            Remember(position - 2);
            Remember(position - 1);
        }
    }

    /// <summary>Gives the number of bytes written, or 0 when they do not fit or a reference points before the start.</summary>
    public static int LZFDecompress(byte[] input, OutputBuffer output)
    {
        int position = 0,
            written = 0;
        while (position < input.Length)
        {
            int control = input[position++];
            if (control < MaxLiterals)
            {
                if (written + control + 1 > output.Length)
                    return 0;
                for (var i = 0; i <= control; i++)
                    output[written++] = input[position++];
                continue;
            }

            var lengthCode = control >> 5;
            // The extra length byte precedes the low offset byte, so this line must read before
            // the next. For 225, 1, 43 the length is 7 + 2 + 1 = 10 and the source lies 256 + 43 +
            // 1 = 300 back.
            var length = lengthCode + 2 + (lengthCode == LongMatch ? input[position++] : 0);
            var source = written - ((control & 0x1F) << 8) - input[position++] - 1;
            if (written + length > output.Length || source < 0)
                return 0;

            // Byte by byte, because a reference may overlap what it produces.
            for (var i = 0; i < length; i++)
                output[written++] = output[source++];
        }
        return written;
    }
}
