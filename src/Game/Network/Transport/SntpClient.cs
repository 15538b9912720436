using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace QuillmoorGames.Velk.Game.Network.Transport;

/// <summary>Asks a time server what time it is (RFC 4330).</summary>
public static class SntpClient
{
    const int PacketLength = 48;
    const int OriginateOffset = 24;
    const int TransmitOffset = 40;
    const byte Version4Client = 0b00_100_011;
    const int ServerMode = 4;
    const int Unsynchronised = 3;
    const int ReceiveTimeoutMilliseconds = 3000;
    const double EraSeconds = 1L << 32;

    static readonly DateTime Epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>The current UTC time. Blocks until the server answers or the wait runs out.</summary>
    public static DateTime Query(string host, int port)
    {
        // The server echoes the transmit time, so a random one ties the answer to this question.
        var request = new byte[PacketLength];
        request[0] = Version4Client;
        RandomNumberGenerator.Fill(request.AsSpan(TransmitOffset));

        using var udp = new UdpClient(host, port);
        udp.Client.ReceiveTimeout = ReceiveTimeoutMilliseconds;
        var sent = Stopwatch.GetTimestamp();
        udp.Send(request);
        IPEndPoint? sender = null;
        var reply = udp.Receive(ref sender);

        if (!Answers(reply, request))
            throw new InvalidDataException("The time server's answer cannot be trusted.");
        return ReadTime(reply.AsSpan(TransmitOffset)) + Stopwatch.GetElapsedTime(sent) / 2;
    }

    static bool Answers(byte[] reply, byte[] request) =>
        reply is [var flags, var stratum, ..] and { Length: >= PacketLength }
        && (flags & 0b111) == ServerMode
        && flags >> 6 != Unsynchronised
        && stratum != 0
        && reply.AsSpan(OriginateOffset).StartsWith(request.AsSpan(TransmitOffset));

    static DateTime ReadTime(ReadOnlySpan<byte> timestamp)
    {
        var seconds = BinaryPrimitives.ReadUInt64BigEndian(timestamp) / EraSeconds;

        // The count wraps round in 2036; a time that seems to lie before 1968 is after that.
        return Epoch.AddSeconds(seconds < EraSeconds / 2 ? seconds + EraSeconds : seconds);
    }
}
