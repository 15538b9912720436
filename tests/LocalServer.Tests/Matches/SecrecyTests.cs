/*
 * Plays the same seeded match on the server and in the local rules, and uses the local states to
 * judge what the server told one player. The reader is team 0, and its client puts each raw
 * message into a queue. Play keeps both sides in step and compares the look of hidden cards after
 * every answer. Afterwards Parts splits the messages by state, and a card name may occur in a text
 * only if the reader could know it by then.
 */
using System.Collections.Concurrent;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Matches.Hosting;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;
using QuillmoorGames.Velk.Tests;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>Reads everything that one player receives in a whole match, for what they are not to know.</summary>
public sealed partial class SecrecyTests : IAsyncDisposable
{
    /// <summary>These steal, lure, send back to a hand, and add to it.</summary>
    static readonly string[] Meddlers = ["Card_00036", "Card_00040", "Card_00048", "Card_00011", "Card_00037"];

    readonly TestServer server = new();
    /// <summary>
    /// Filled by the client's callback while the test is running, hence a queue that bears use from
    /// several threads.
    /// </summary>
    readonly ConcurrentQueue<string> received = [];

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Theory]
    [InlineData(1, "masque_theatre")]
    [InlineData(2, "masque_theatre")]
    [InlineData(3, "smugglers_quay")]
    [InlineData(4, "lamp_market")]
    public async Task ACardOfTheRivalsIsNotNamedBeforeItIsShown(int seed, string location)
    {
        var (reader, rival) = (await server.SignIn(), await server.SignIn());
        var terms = Terms(seed, location, reader, rival);
        // Opens the match straight in the host, with terms made here, because the local copy needs
        // the very same seed, place and decks.
        server.Server.Backend.Database.Transact(() =>
        {
            ((MatchHost)server.Server.Backend.Matches).Open(terms);
        });
        MatchClient[] clients = [await MatchClient.Connect(reader, received.Enqueue), await MatchClient.Connect(rival)];
        foreach (var client in clients)
            await client.Join(terms.Id);

        var states = await Play(terms.Setup, clients);

        // The list of templates names the whole rulebook and so gives nothing away. That is why
        // Parts can leave it out.
        Assert.Equal(
            Rulebook.Cards.Keys,
            clients[0].State.At("static_game_state/character_templates").AsObject().Select(card => card.Key)
        );
        // One set for each state: the reader's own cards wherever they are, and those of the
        // rival's that are shown.
        var known = states
            .Select(state =>
                state
                    .Teams[0]
                    .Cards.Concat(state.Teams[1].Cards.Where(IsShown))
                    .Select(card => card.Rules.Id)
                    .ToHashSet()
            )
            .ToList();
        // What was once seen stays known, even if the card goes back to a hand. Each set takes in
        // the one before, which already holds all earlier names; the first has none before it.
        foreach (var (index, names) in known.Index().Skip(1))
            names.UnionWith(known[index - 1]);
        foreach (var (index, text) in received.SelectMany(Parts))
            Assert.Subset(known[index], CardName().Matches(text).Select(name => name.Value).ToHashSet());
    }

    /// <summary>Plays the match here and on the server alike, and looks at each of the reader's states.</summary>
    static async Task<List<MatchState>> Play(MatchSetup setup, MatchClient[] clients)
    {
        var players = Team.Both.Select(team => new RandomPlayer(setup.Seed + team)).ToList();
        List<MatchState> states = [.. MatchRules.Start(setup)];
        while (true)
        {
            // Both clients must have received as many states as the local rules produced.
            // Otherwise the look below would compare different moments, or an answer would go to
            // an old prompt.
            foreach (var client in clients)
                await client.Until(() => client.StatesSeen == states.Count);
            CheckHiddenCards(states[^1], clients[0].State);
            if (states[^1] is not { Ending: null, Prompt: { } prompt } state)
                return states;

            // If both teams are awaited, team 0 answers first and the next pass finds team 1.
            var team = Team.Both.First(state.WaitsFor);
            var answer = players[team].Answer(state, team);
            // The same answer goes to the local rules and to the server. If they came to different
            // numbers of states, the wait above would not be met.
            states.AddRange(MatchRules.Answer(state, team, answer));
            await clients[team].Send(1, Message(StateDocument.IdOf(prompt), answer));
        }
    }

    /// <summary>Nothing but its place tells one of the cards in the rival's deck and hand from another.</summary>
    static void CheckHiddenCards(MatchState state, JsonNode seen)
    {
        // Leaves out cards that were added during the match, whose index lies beyond the deck, and
        // banned ones, as these may look different.
        var looks = state
            .Teams[1]
            .Cards.Where(card =>
                card.Zone is Zone.Deck or Zone.Hand
                && card.Ref.Index < state.Setup.Decks[1].Count
                && !state.IsBanned(card)
            )
            .Select(card =>
            {
                // The uid differs by nature. Members that are null count as absent, and sorting by
                // key keeps their order from mattering.
                var look = seen.At($"teams/1/cards/{card.Ref.Index}")
                    .AsObject()
                    .Where(member => member is { Key: not "uid", Value: not null });
                return string.Join(
                    ' ',
                    look.OrderBy(member => member.Key).Select(member => $"{member.Key}={member.Value!.ToJsonString()}")
                );
            });
        // With no hidden card left there are no looks at all, which passes too.
        Assert.True(looks.Distinct().Count() <= 1, string.Join('\n', looks));
    }

    static MatchTerms Terms(int seed, string location, params TestPlayer[] players)
    {
        var dice = new Dice(seed);
        var others = dice.Shuffled(Catalogue.Collectibles.Select(card => card.Id).Except(Meddlers));
        // Team 0 gets the first 15 shuffled cards, team 1 the next 10 and the five meddlers. The
        // decks share no card, so a rival's name cannot pass unnoticed because the reader owns the
        // same one.
        DeckCard[][] decks =
        [
            .. Team.Both.Select(team =>
                others
                    .Skip(team * 15)
                    .Take(15 - team * Meddlers.Length)
                    .Concat(team == 1 ? Meddlers : [])
                    .Select(id => new DeckCard(id, ExtraBlood: -2))
                    .ToArray()
            ),
        ];
        // The order of the players sets their teams: the first is team 0, the reader.
        return new(
            new(seed, location, decks),
            [.. players.Select(player => new Contestant(player.Id, "Ann", 1, new Dictionary<string, string>()))]
        );
    }

    static object Message(string id, Answer answer) =>
        answer switch
        {
            Turn turn => new
            {
                id,
                full_turn = MatchClient.Placing([.. turn.Placements.Select(placed => (placed.Card, placed.Slot.Id))]),
            },
            CardPick pick => new { id, pick_cards = new { cards = pick.Cards.Select(CharacterRef.Of) } },
            SlotPick pick => new { id, pick_slots = new { slots = pick.Slots.Select(slot => slot.Id) } },
            _ => throw new ArgumentOutOfRangeException(nameof(answer)),
        };

    /// <summary>
    /// A masked card lies revealed on the board, yet its name is still a secret.
    /// </summary>
    static bool IsShown(Card card) => card is { Revealed: true, Masked: false };

    /// <summary>A message's texts, each with the index of the state that it belongs to.</summary>
    static IEnumerable<(int State, string Text)> Parts(string message)
    {
        // Anything but a patch counts as state 0, where the fewest names are known, and so meets
        // the strictest check.
        if (JsonNode.Parse(message)!["match_data"] is not { } match)
            return [(0, message)];

        var body = Encoding.UTF8.GetString(Convert.FromBase64String(match.Text("data")));
        // A message with code 11 can carry several states at once. Each change is therefore paired
        // with the update_index of its batch, or a name shown later would excuse one given too
        // early.
        return match.Text("op_code") != "11"
            ? [(0, body)]
            : JsonNode
                .Parse(body)
                .At("patches")
                .Each()
                .SelectMany(batch =>
                    batch
                        .At("patch")
                        .Each()
                        .Where(delta => delta.Text("path") != "/static_game_state")
                        .Select(delta => (batch.Int("update_index"), delta.ToJsonString()))
                );
    }

    [GeneratedRegex(@"Card_\d+")]
    private static partial Regex CardName();
}
