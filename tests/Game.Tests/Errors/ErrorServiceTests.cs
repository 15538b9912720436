using Google.Protobuf;
using QuillmoorGames.Velk.Game.Errors;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Errors;

public sealed class ErrorServiceTests : IErrorHandler, IDisposable
{
    const string Lookup = "NameResolutionFailure";

    readonly FilteredErrorService.FilteredErrorSettings settings = new() { FriendlyErrorCodes = new("friendly") };
    readonly List<ErrorDisplay> shown = [];
    readonly List<string> dismissed = [];
    readonly TestEngine engine;
    readonly IErrorService errors;
    bool canShow = true;
    string? onScreen;

    public ErrorServiceTests()
    {
        engine = new(bindings =>
        {
            bindings.Instance(new ErrorHandlerMapping { FallbackHandler = new(ErrorHandlerType.Generic) });
            bindings.Instance(
                new ErrorCodeMapping { ErrorInfoList = [new(ErrorCodes.SomethingWentWrongRestart, new(), null)] }
            );
            bindings.Instance<IErrorHandler>(this).As<IErrorHandler>().WithId(ErrorHandlerType.Generic);
            bindings.Single<FilteredErrorService>().WithArguments(settings);
        });
        engine.ExpectError(nameof(ClientException));
        errors = engine.Get<IErrorService>();
    }

    bool IErrorHandler.ShowException(ErrorDisplay error)
    {
        shown.Add(error);
        onScreen = error.Description;
        return canShow;
    }

    void IErrorHandler.HideException(ErrorDisplay error)
    {
        if (onScreen == error.Description)
            onScreen = null;
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void TheNewestErrorIsShownAndTheOlderReturnsAfterIt()
    {
        Report("a", "b");

        Assert.False(errors.DismissError(shown[0].Instance));
        Assert.True(errors.DismissError(shown[1].Instance, 500));
        Assert.Equal(["b"], dismissed);

        engine.Advance(0.4);
        Assert.Equal(2, shown.Count);
        engine.Advance(0.2);
        Assert.Equal(["a", "b", "a"], shown.Select(error => error.Description));
    }

    [Fact]
    public void AnErrorThatNoLongerHoldsIsTakenBackFromBeneathAnother()
    {
        Report("a", "b");

        errors.Withdraw(shown[0].Instance);
        Assert.Equal(["a"], dismissed);
        errors.Withdraw(shown[1].Instance);
        engine.Advance(0.2);
        Assert.Equal(["a", "b"], shown.Select(error => error.Description));
    }

    [Fact]
    public void AnErrorThatCannotBeShownCountsAsDismissed()
    {
        canShow = false;
        Report("a");

        Assert.Equal(["a"], dismissed);
        Assert.False(new GenericErrorHandler().ShowException(shown[0]));
    }

    [Theory]
    [InlineData(false, new[] { Lookup + "1" })]
    [InlineData(true, new[] { Lookup + "2", Lookup + "1" })]
    public void DiscardedLookupFailuresReleaseThoseWhoWait(bool includingCurrent, string[] released)
    {
        Report("x", $"{Lookup}1", $"{Lookup}2");

        errors.DismissAllNameResolutionErrors(includingCurrent);

        Assert.Equal(released, dismissed);
        Assert.Equal(!includingCurrent, errors.DoesNameResolutionFailureErrorsExist());
        Assert.Equal(includingCurrent ? "x" : $"{Lookup}2", onScreen);
    }

    [Fact]
    public void ARetryingStreamStartsAgainWhenItsErrorIsDismissed()
    {
        var attempts = 0;
        List<int> values = [];
        Observable
            .Defer(() => ++attempts < 3 ? Observable.Throw<int>(new ClientException("x")) : Observable.Return(attempts))
            .UseErrorService(errors, retry: true)
            .Subscribe(values.Add);

        errors.DismissError(shown[^1].Instance);
        Assert.Empty(values);
        errors.DismissError(shown[^1].Instance);
        Assert.Equal([3], values);
    }

    [Fact]
    public void FiveLikeSuppressedFailuresWithinAMinuteAskForARestart()
    {
        engine.ExpectError(nameof(SomethingWentWrongRestart));
        settings.SuppressUnknownErrors = true;
        Report("m");
        engine.Clock.Advance(TimeSpan.FromSeconds(61));
        Report("m", "m", "n", "m", "m");
        Assert.Empty(shown);

        Report("m", "m");

        Assert.Equal((ErrorCodes.SomethingWentWrongRestart, "m"), (Assert.Single(shown).Code, shown[0].Description));
    }

    [Fact]
    public void AFriendlyCodeIsOnlyAWarningUnlessItIsWrapped()
    {
        var friendly = new ClientException("friendly", "inner");
        errors.ReportException(friendly);
        errors.ReportException(new InvalidOperationException("outer", friendly));

        Assert.Equal([LogKind.Warning, LogKind.Exception], engine.Log.Select(entry => entry.Kind));
        Assert.Equal(new ErrorDisplay(friendly.ErrorInstance, "friendly", "inner"), shown[1]);
    }

    [Fact]
    public void TheErrorMessageHasItsWireForm() =>
        Assert.Equal(
            [0x0A, 1, 0x61, 0x1A, 1, 0x62],
            new global::Quillmoor.Errors.V1.Error { ErrorCode = "a", InstanceId = "b" }.ToByteArray()
        );

    void Report(params string[] messages)
    {
        foreach (var message in messages)
            errors.ReportException(new ClientException("code", message)).Subscribe(_ => dismissed.Add(message));
    }
}
