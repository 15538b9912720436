using System.Text.Json;
using System.Text.Json.Nodes;
using System.Threading.Channels;
using Nakama;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>A player at a match, over a real socket. It reads messages only when a test waits for something.</summary>
sealed class MatchClient
{
    const int Resend = 5;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    readonly Channel<IMatchState> inbox = Channel.CreateUnbounded<IMatchState>();
    readonly TaskCompletionSource<IMatchmakerMatched> matched = new();

    MatchClient(TestPlayer player, ISocket socket)
    {
        (Player, Socket) = (player, socket);
        socket.ReceivedMatchState += message => inbox.Writer.TryWrite(message);
        socket.ReceivedMatchmakerMatched += matched.SetResult;
    }

    public TestPlayer Player { get; }
    public ISocket Socket { get; }
    public string MatchId { get; private set; } = "";
    public int Team { get; private set; }
    public JsonNode State { get; } = new JsonObject();
    public int StatesSeen { get; private set; }
    public JsonNode Side => State.At($"teams/{Team}");
    public Task<IMatchmakerMatched> Matched => matched.Task.WaitAsync(Patience);
    public bool HasEnded => State["end_state"] is not null;
    public bool AwaitsRival => State.At($"teams/{1 - Team}")["return_by"] is not null;

    JsonNode? Payload => State["input_required"]?["payloads"]![$"{Team}"];

    public static async Task<MatchClient> Connect(TestPlayer player, Action<string>? received = null) =>
        new(player, await player.Connect(received));

    public static object Placing(params (int Card, string Slot)[] placements) =>
        new
        {
            actions = placements.Select(placement => new
            {
                place_Card = new { card_id = placement.Card, slot_id = placement.Slot },
            }),
        };

    public async Task<MatchClient> Join(string matchId)
    {
        MatchId = (await Socket.JoinMatchAsync(matchId)).Id;
        Team = (await Next(9)).Int(Player.Id);
        return this;
    }

    public Task<IMatchmakerTicket> Search(string? lobbyCode = null) =>
        Socket.AddMatchmakerAsync(
            "*",
            2,
            2,
            new()
            {
                ["mode"] = "ranked",
                ["private_game"] = lobbyCode is null ? "F" : "T",
                ["lobby_code"] = lobbyCode ?? "",
            }
        );

    public Task Send(int op, object? message = null) =>
        Socket.SendMatchStateAsync(MatchId, op, message as string ?? JsonSerializer.Serialize(message));

    public async Task<JsonNode> SendTurn(object turn, string? ackId = null, string? inputId = null)
    {
        await Send(
            1,
            new
            {
                ack_id = ackId ?? Guid.NewGuid().ToString(),
                id = inputId ?? State.Text("input_required/id"),
                full_turn = turn,
            }
        );
        return await Next(12);
    }

    /// <summary>The first card that can be played, on the first slot open to it.</summary>
    public (int Card, string Slot)[] FirstOption() =>
        [
            .. Payload
                .At("choose_action/PossibleDeployment")
                .AsObject()
                .Take(1)
                .Select(card => (int.Parse(card.Key), card.Value.Text("0/Slot"))),
        ];

    /// <summary>Answers the next prompt in the plainest way, and waits until it is taken.</summary>
    public async Task Move()
    {
        await UntilAsked();
        var (id, seen) = (State.Text("input_required/id"), StatesSeen);
        await (
            State.Text("input_required/type") switch
            {
                "chooseAction" => SendTurn(Placing(FirstOption())),
                "pickSlots" => Send(
                    1,
                    new { id, pick_slots = new { slots = new[] { Payload.Text("pick_slots/Slots/0") } } }
                ),
                _ => Send(
                    1,
                    new
                    {
                        id,
                        pick_cards = new
                        {
                            cards = Payload.At("pick_cards/Cards").Each().Take(Payload.Int("pick_cards/MinCards")),
                        },
                    }
                ),
            }
        );
        await Until(() => StatesSeen > seen);
    }

    /// <summary>Loses the connection for so long that the rival is told to wait.</summary>
    public async Task Leave(MatchClient rival, TestServer server)
    {
        await Socket.CloseAsync();
        while (!rival.AwaitsRival)
        {
            server.Skip(TimeSpan.FromSeconds(1));
            await Task.Delay(100);
            await rival.CatchUp();
        }
    }

    public async Task<MatchClient> Return() => await (await Connect(Player)).Join(MatchId);

    public Task UntilAsked() => Until(() => (bool?)Payload?["complete"] == false);

    public async Task Until(Func<bool> condition)
    {
        while (!condition())
            await Next(11);
    }

    /// <summary>Waits until the server has handled everything sent so far, and reads what came of it.</summary>
    public async Task CatchUp()
    {
        await Send(Resend, new { start_index = int.MaxValue });
        while ((await Next(11)).At("patches").AsArray().Count > 0) { }
    }

    public async Task<JsonNode> Next(int op)
    {
        while (true)
        {
            var message = await inbox.Reader.ReadAsync().AsTask().WaitAsync(Patience);
            var body = JsonNode.Parse(message.State)!;
            if (message.OpCode == 11)
                Apply(body);
            if (message.OpCode == op)
                return body;
        }
    }

    void Apply(JsonNode message)
    {
        foreach (var batch in message.At("patches").Each().Where(batch => batch.Int("update_index") >= StatesSeen))
        {
            Assert.Equal(StatesSeen++, batch.Int("update_index"));
            foreach (var delta in batch.At("patch").Each())
                Apply(delta.Text("path")[1..].Split('/'), delta["value"]?.DeepClone());
        }
    }

    void Apply(string[] path, JsonNode? value)
    {
        var parent = path.Length == 1 ? State : State.At(string.Join('/', path[..^1]));
        if (parent is not JsonArray array)
            parent[path[^1]] = value;
        else if (path[^1] == "-")
            array.Add(value);
        else
            array[int.Parse(path[^1])] = value;
    }
}
