/*
 * Pins down how failures from the Nakama and Satori clients, web sockets and HTTP become client
 * exceptions with an error code, and how tasks pass their faults on. The conversion tests build an
 * exception by hand, convert it and read the code or message. The last test follows a shared busy
 * counter through two tasks that end differently.
 */
using System.Net.WebSockets;
using Nakama;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.LiveOps;
using NetworkUtils = QuillmoorGames.Velk.Game.Network.Utils;

namespace QuillmoorGames.Velk.Game.Tests.Network;

public sealed class ErrorConversionTests
{
    /// <summary>
    /// A known text outranks the status: status 9 gives client_version_error or no_lives_left when
    /// the message says so, and not_possible_now when it is just "no". Null means that no code came
    /// out, as for status 13 with an unknown text.
    /// </summary>
    [Theory]
    [InlineData("failed minimum client version, not a valid client version", 9, "client_version_error")]
    [InlineData("Invalid credentials: the id is already in use", 16, "invalid_credentials")]
    [InlineData("Device ID already in use.", 6, "token_already_in_use")]
    [InlineData("in maintenance mode", 14, "maintenance_mode")]
    [InlineData("Storage write rejected - version check failed.", 3, "version_check_failed")]
    [InlineData("no", 7, "permission_denied")]
    [InlineData("no", 9, "not_possible_now")]
    [InlineData("No lives are left.", 9, "no_lives_left")]
    [InlineData("no", 14, "no_answer")]
    [InlineData("no", 16, "not_authenticated")]
    [InlineData("no", 13, null)]
    public void ARefusalIsKnownByItsTextAndThenByItsStatus(string message, int status, string? code)
    {
        // Both client libraries must give the same code for the same text and status. The 400 is
        // the same in every row, so it cannot be what tells the cases apart.
        Exception[] refusals =
        [
            new ApiResponseException(400, message, status),
            new SatoriApiException(message, status),
        ];

        Assert.All(
            refusals,
            refusal => Assert.Equal(code, (refusal.ConvertToClientException() as ClientException)?.ErrorCode)
        );
    }

    /// <summary>
    /// Here too the text comes first: InvalidState with the wallet message gives not_enough_funds,
    /// and only an unknown text falls back to invalid_argument. Faulted has no such fallback, hence
    /// the null.
    /// </summary>
    [Theory]
    [InlineData(WebSocketError.Faulted, "Invalid match ID", "match_not_found")]
    [InlineData(WebSocketError.InvalidState, "wallet update rejected negative value", "not_enough_funds")]
    [InlineData(WebSocketError.InvalidState, "no", "invalid_argument")]
    [InlineData(WebSocketError.Faulted, "no", null)]
    public void ASocketErrorIsFoundInsideItsWrappers(WebSocketError kind, string message, string? code)
    {
        var wrapped = new AggregateException(new WebSocketException(kind, message));

        Assert.Equal(code, (wrapped.ConvertToClientException() as ClientException)?.ErrorCode);
    }

    [Fact]
    public void AHostThatIsNotFoundIsToldFromAServerThatDoesNotAnswer()
    {
        // The marker for a failed name lookup is put into the message, while a refused connection
        // keeps its own words unchanged.
        Assert.Contains(ErrorService.NameResolutionFailure, MessageOf(HttpRequestError.NameResolutionError));
        Assert.Equal("words", MessageOf(HttpRequestError.ConnectionError));

        static string MessageOf(HttpRequestError kind) =>
            new HttpRequestException(kind, "words").ConvertToClientException().Message;
    }

    [Fact]
    public void AnUnknownChainGivesTheWrapperOfItsInnermostLink()
    {
        // The chain runs from InvalidOperationException through IOException to FormatException.
        // The expected result is the middle one, the direct parent of the innermost, and it must
        // be the same object and not a copy.
        var middle = new IOException("middle", new FormatException());

        Assert.Same(middle, NetworkUtils.ConvertException(new InvalidOperationException("outer", middle)));
        // A cancelled task must stay cancelled and not turn into a faulted one.
        Assert.True(Task.FromCanceled(new CancellationToken(true)).ConvertExceptions().IsCanceled);
    }

    [Fact]
    public void TheBusyCounterComesDownHoweverATaskEnds()
    {
        using var engine = new TestEngine();
        var busy = new ReactiveProperty<int>();
        var (first, second) = (new TaskCompletionSource(), new TaskCompletionSource<int>());
        var tasks = new[] { first.Task.WithCounter(busy), second.Task.WithCounter(busy) };
        Assert.Equal(2, busy.Value);

        first.SetException(new IOException());
        second.SetResult(7);
        // The step gives the engine a turn, so that work the finished tasks left to it is done
        // before the counter is read.
        engine.Step();

        Assert.Equal(0, busy.Value);
        Assert.IsType<IOException>(tasks[0].Exception?.InnerException);
    }
}
