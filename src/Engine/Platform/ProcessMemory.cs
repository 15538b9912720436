using System.Buffers.Text;
using Microsoft.Win32.SafeHandles;

namespace Games.Quillmoor.Engine.Platform;

/// <summary>The program's own use of memory, cheap enough to ask for in any frame.</summary>
public static class ProcessMemory
{
    /// <summary>On Linux the runtime's own answer is parsed out of a page of text, which makes garbage each time.</summary>
    const string PageCountsPath = "/proc/self/statm";

    static readonly SafeFileHandle? PageCounts = File.Exists(PageCountsPath) ? File.OpenHandle(PageCountsPath) : null;

    public static long ResidentBytes
    {
        get
        {
            if (PageCounts is null)
                return Environment.WorkingSet;

            Span<byte> line = stackalloc byte[64];
            line = line[..RandomAccess.Read(PageCounts, line, 0)];
            return Utf8Parser.TryParse(line[(line.IndexOf((byte)' ') + 1)..], out long pages, out _)
                ? pages * Environment.SystemPageSize
                : Environment.WorkingSet;
        }
    }
}
