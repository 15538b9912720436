/*
 * Checks the services for attribution, consent, social and crash reporting against stubs of their
 * SDKs. The constructor binds the real data, settings and platform installers together with the
 * shipped config, and puts stubs in place of the other services. A test scripts what a stub
 * answers, or pushes values through the two subjects, then runs the service and inspects the calls
 * that the stub recorded.
 */
using Games.Quillmoor.Config;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Config;
using QuillmoorGames.Velk.Game.ConsentManagement;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Entry;
using QuillmoorGames.Velk.Game.Facebook;
using QuillmoorGames.Velk.Game.Firebase;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Tests.Data;
using QuillmoorGames.Velk.Game.UserAcquisition;

namespace QuillmoorGames.Velk.Game.Tests.Analytics;

public sealed class MarketingTests : IDisposable
{
    readonly IAttributionSdk attribution = Stub.Of<IAttributionSdk>();
    readonly IConsentPlatform banner = Stub.Of<IConsentPlatform>();
    readonly Subject<decimal?> tutorialSteps = new();
    readonly Subject<CollectionLevelIncrease> levels = new();
    readonly TestEngine engine;

    public MarketingTests() =>
        engine = new(bindings =>
        {
            bindings
                .Install(new DataInstaller())
                .Install(new SettingsInstaller())
                .Install(new PlatformInstaller())
                .Instance(Stub.Of<IErrorService>());
            // The tokens expected by the milestone test come from this config, so a change to it
            // can fail that test.
            bindings.Instance(new ConfigService(new ConfigDocument(ShippedConfig.Read(AppContext.BaseDirectory))));
            bindings.Instance(attribution);
            bindings.Instance(banner);
            bindings.Instance(Stub.Of<IAudioService>());
            bindings.Instance(Stub.Of<INakamaConnection>());
            bindings.Instance(Stub.Of<IRankedService>());
            // Gives the service a property that returns the subject, so that a test can raise its
            // steps.
            bindings.Instance(ScriptedConnection.Like<IFtueService>(new { UaFtueStepCompleted = tutorialSteps }));
            bindings.Instance(
                ScriptedConnection.Like<ICollectionLevelService>(new { CollectionLevelIncreased = levels })
            );
        });

    public void Dispose() => engine.Dispose();

    [Fact]
    public void EachMilestoneIsTrackedOnceUnderItsConfiguredToken()
    {
        engine.Run(engine.Get<ILocalGameDataService>().Load().FirstValue());
        engine.Run(engine.Get<IUserAcquisitionService>().Initialise());

        // Step 1 is sent twice and the two level pairs overlap between 25 and 27, yet each token
        // may appear just once in the list below.
        foreach (var step in new decimal?[] { null, 1, 2, 1 })
            tutorialSteps.OnNext(step);
        levels.OnNext(new(8, 27));
        levels.OnNext(new(25, 49));

        Assert.Equal("tebr7kunsemi", Assert.Single(Stub.For(attribution).CallsTo("Start"))[0]);
        Assert.Equal(
            ["h2wjd9", "b8rkm2", "e6qzc1", "g1yhn6"],
            Stub.For(attribution).CallsTo("TrackEvent").Select(call => call[0])
        );
    }

    [Fact]
    public void AConsentAnsweredInsideTheCallStillFinishesTheStepEveryTime()
    {
        var stored = new ConsentStatus(
            false,
            [new(UsercentricsService.ServiceTemplateIds.GoogleAds, false), new("unknown", true)]
        );
        // Answers before Initialise returns. A service that began to listen only after the call
        // would miss the answer, and the run would not finish. The second run checks that this
        // also holds once consent is known.
        Stub.For(banner).On("Initialise", args => ((Action<ConsentStatus>)args[0]!)(stored));
        var consent = engine.Get<IUsercentricsService>();

        engine.Run(consent.Initialise().FirstValue());
        engine.Run(consent.Initialise().FirstValue());

        Assert.False(consent.GoogleAdsConsent);
    }

    /// <summary>
    /// EL is what the European Union writes for Greece, whose ISO code is GR. Case and surrounding
    /// spaces do not matter, and no country at all counts as outside.
    /// </summary>
    [Theory]
    [InlineData("GR", true)]
    [InlineData("EL", true)]
    [InlineData(" de ", true)]
    [InlineData("US", false)]
    [InlineData(null, false)]
    public void TheEuropeanAreaIsToldByCountryCode(string? country, bool inside)
    {
        Stub.For(banner).Answer("CountryCode", _ => country);

        Assert.Equal(inside, engine.Get<IUsercentricsService>().IsEEA);
    }

    [Fact]
    public void ASocialSDKThatFailedToStartHoldsNobodyUpAndIsTriedAgainOnReturn()
    {
        engine.ExpectError("Failed to Initialize");
        var sdk = Stub.Of<IFacebookSdk>();
        // IsInitialised has no scripted answer yet, so the attempt ends after a second without
        // success and the expected error is logged.
        var calls = Stub.For(sdk).Answer("Initialise", _ => Wait.Seconds(1));
        using var social = new FacebookService(sdk);
        engine.Services.Inject(social);

        // Both calls share one attempt and finish despite its failure.
        engine.Run(Task.WhenAll(social.Initialise(), social.Initialise()));
        Assert.Single(calls.CallsTo("Initialise"));

        engine.Application.IsPaused = true;
        engine.Application.IsPaused = false;
        // Coming back has begun a second attempt, which is still in its one-second wait, so
        // success set now is seen when it ends.
        calls.Answer("IsInitialised", _ => true);
        engine.Advance(1.1);
        Assert.Single(calls.CallsTo("ActivateApp"));
    }

    [Fact]
    public void CallsWaitForTheCrashReporterAndThePushTokenNeverReachesIt()
    {
        var sdk = Stub.Of<IFirebaseSdk>();
        var calls = Stub.For(sdk)
            .Answer("CheckAndFixDependencies", _ => Task.FromResult(true))
            .Answer("RequestPushToken", _ => Task.FromResult<string?>("s3cret"));
        using var firebase = new FirebaseService(sdk);
        // Comes before Initialise, so the call is held back and passed on once the service has
        // started.
        firebase.SetUserId("me");
        engine.Step(3);
        Assert.Empty(calls.CallsTo("SetUserId"));

        engine.Run(firebase.Initialise());
        engine.Step();

        Assert.Equal("s3cret", engine.Run(firebase.GetPushNotificationToken()));
        Assert.Single(calls.CallsTo("SetUserId"));
        // The breadcrumb tells that a token came, but not the token itself.
        Assert.Equal("Log: Received a push token\n", Assert.Single(calls.CallsTo("AddBreadcrumb"))[0]);
    }
}
