/*
 * Checks the network clock against a small time server played by a local UDP socket, and the
 * judging of time windows against that clock. Start builds an engine with just a configuration
 * service and the time service, and Answer replies to one query in the NTP packet layout. The
 * first test gives a bad reply and then a good one, and afterwards moves the device clock to show
 * that it no longer matters.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Games.Quillmoor.Config;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Network;

public sealed class NetworkTimeTests
{
    /// <summary>
    /// Lies far from the device's time, so a clock that shows it can only have taken it from the
    /// reply.
    /// </summary>
    static readonly DateTime ServerTime = new(2040, 5, 6, 7, 8, 9, DateTimeKind.Utc);

    [Fact]
    public void TheTimeServerSetsTheClockAfterABadAnswerAndTheDeviceCannotMoveIt()
    {
        using var udp = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        // The replies are served from another thread because the test's own thread is busy driving
        // the engine. The first reply lacks the echo and must be rejected; the second is accepted.
        _ = Task.Run(async () =>
        {
            await Answer(udp, echoQuestion: false);
            await Answer(udp, echoQuestion: true);
        });
        using var engine = Start(
            new { timeServer = new { host = "127.0.0.1", port = ((IPEndPoint)udp.Client.LocalEndPoint!).Port } }
        );
        engine.ExpectError("Failed to fetch network time");
        var clock = engine.Get<INetworkTimeService>();

        // After 19 seconds the clock still follows the device. The next query has to succeed
        // within the two seconds after that.
        engine.Advance(19);
        Assert.Equal(Time.UtcNow, clock.Date, TimeSpan.FromSeconds(0.1));
        engine.Until(() => clock.IsServerTime, seconds: 2);
        engine.DeviceClock.Ahead = TimeSpan.FromDays(3);
        engine.Advance(10);

        Assert.Equal(ServerTime.AddSeconds(10), clock.Date, TimeSpan.FromSeconds(1));
    }

    [Theory]
    [InlineData(1, -1, TimedInteractionState.Starting)]
    [InlineData(-1, 1, TimedInteractionState.Ongoing)]
    [InlineData(null, 1, TimedInteractionState.Ongoing)]
    [InlineData(-1, null, TimedInteractionState.Ended)]
    [InlineData(null, -1, TimedInteractionState.Ended)]
    [InlineData(null, null, TimedInteractionState.None)]
    public void AWindowIsJudgedAgainstTheClock(int? startsInHours, int? endsInHours, TimedInteractionState expected)
    {
        using var engine = Start(new { });
        var clock = engine.Get<INetworkTimeService>();

        Assert.Equal(expected, clock.GetTimedInteractionState(In(startsInHours), In(endsInHours)));

        // A null hour count makes the whole sum null, which stands for a window that is open on
        // that side.
        static DateTime? In(int? hours) => Time.UtcNow + hours * TimeSpan.FromHours(1);
    }

    static TestEngine Start(object config) =>
        new(bindings =>
        {
            bindings.Instance<IConfigService>(new ConfigService(Observable.Return(JToken.FromObject(config))));
            bindings.Single<NetworkTimeService>();
        });

    static async Task Answer(UdpClient udp, bool echoQuestion)
    {
        var question = await udp.ReceiveAsync();
        var answer = new byte[48];
        (answer[0], answer[1]) = (0b00_100_100, 1);
        // The client's transmit timestamp, at byte 40 of the query, belongs in the originate field
        // at byte 24 of the reply. Without it the client cannot match the reply to its question.
        if (echoQuestion)
            question.Buffer.AsSpan(40).CopyTo(answer.AsSpan(24));
        // NTP counts seconds from 1900 in 32 bits, which run out in 2036. The 4,428,889,689
        // seconds up to ServerTime therefore wrap to 133,922,393, and the client has to place them
        // in the following era. Going through long keeps the wrap well defined, which a direct
        // cast from double would not.
        BinaryPrimitives.WriteUInt32BigEndian(
            answer.AsSpan(40),
            (uint)(long)(ServerTime - new DateTime(1900, 1, 1)).TotalSeconds
        );
        await udp.SendAsync(answer, question.RemoteEndPoint);
    }
}
