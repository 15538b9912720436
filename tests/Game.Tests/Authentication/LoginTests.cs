/*
 * Runs the login service against a scripted server, with the test class itself as the Google
 * sign-in SDK and a stub for the native platform. The fields answer and codeDelay are read when
 * the SDK is called, so a test sets them before it runs a login. The calls that the server
 * recorded then show what was authenticated, linked or unlinked.
 */
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Tests.Data;

namespace QuillmoorGames.Velk.Game.Tests.Authentication;

public sealed class LoginTests : IGameServicesSdk, IDisposable
{
    readonly ScriptedConnection server = new();
    readonly TestEngine engine;
    readonly IGeneralLoginService login;
    readonly INativeLoginService native = Stub.Of<INativeLoginService>();
    SignInStatus answer = SignInStatus.Success;
    double codeDelay = 0.5;

    public LoginTests()
    {
        Stub.For(native).Answer("Platform", _ => NativeLoginPlatform.GameCenter).Answer("Available", _ => true);
        engine = new(bindings =>
        {
            bindings.Instance(server.Connection);
            bindings.Instance(native);
            bindings.Instance(Stub.Of<IDebugService>());
            bindings
                .Single<PlatformLoginServiceGoogleAndroid>()
                .WithArguments(this, new PlatformLoginVisuals())
                .WithId("google");
            bindings.Single<GeneralLoginService>();
        });
        login = engine.Get<IGeneralLoginService>();
    }

    public bool IsSignedIn => false;

    void IGameServicesSdk.EnableDebugLog() { }

    /// <summary>
    /// A sign-in that is not interactive is cancelled whatever answer holds, so the tests log in
    /// with silent set to false.
    /// </summary>
    Task<SignInStatus> IGameServicesSdk.SignIn(bool interactive) =>
        Task.FromResult(interactive ? answer : SignInStatus.Canceled);

    async Task<string?> IGameServicesSdk.RequestServerSideAccess()
    {
        await Wait.Seconds(codeDelay);
        return "the-code";
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void ASignInWaitsForItsCodeAndSurvivesAFailedDeviceLink()
    {
        server.Calls.Answer("LinkWithGameCenter", _ => Task.FromException(new IOException()));

        engine.Run(login.LoginWithPlatform(silent: false, create: true));

        Assert.Equal(["the-code", true], Assert.Single(server.Calls.CallsTo("AuthenticateWithGoogle")));
        Assert.False(engine.HasLogged("the-code"));
    }

    [Theory]
    [InlineData(SignInStatus.Canceled, 0, "was cancelled")]
    [InlineData(SignInStatus.Success, 1000, "no access code")]
    public void ASignInWithoutACodeFails(SignInStatus status, double delay, string logged)
    {
        engine.ExpectError(logged);
        (answer, codeDelay) = (status, delay);

        // In the second case the code would take 1000 seconds and the run is given 31, so the
        // login must give up by itself within that time.
        Assert.Throws<PlatformLoginFailed>(() =>
            engine.Run(login.LoginWithPlatform(silent: false, create: true), seconds: 31)
        );
        Assert.True(engine.HasLogged(logged));
    }

    [Fact]
    public void ThePlatformStaysLinkedWhenTheDeviceCannotTakeItsPlace()
    {
        server.Calls.Answer("LinkWithGameCenter", _ => Task.FromException(new IOException()));

        // The device is linked first, and a failure there must stop the unlinking, or the account
        // could be left with neither.
        Assert.Throws<IOException>(() => engine.Run(login.UnlinkPlatform()));
        Assert.Empty(server.Calls.CallsTo("UnlinkGoogle"));
    }

    [Theory]
    [InlineData(NativeLoginPlatform.Steam, "UnlinkSteam")]
    [InlineData(NativeLoginPlatform.GameCenter, "UnlinkDevice")]
    public void OnlyASteamLoginIsUnlinkedAsSteam(NativeLoginPlatform platform, string call)
    {
        // Replaces the constructor's answer after the login service was built, so the platform has
        // to be read when the call is made.
        Stub.For(native).Answer("Platform", _ => platform);

        engine.Run(login.UnlinkDevice());

        Assert.Single(server.Calls.CallsTo(call));
    }
}
