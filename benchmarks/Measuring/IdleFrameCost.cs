namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The bytes that one frame allocated, and whether a request was sent, awaited or answered in it.</summary>
readonly record struct IdleFrameCost(double Bytes, bool HasTraffic);
