/*
 * Starts the Firebase, Facebook and attribution SDKs in turn, and turns streams of player progress
 * into attribution and analytics events. FollowPlayer wires the streams on injection, and Follow
 * runs each handler through MainThread and ties its subscription to Dispose. Attribution events
 * pass through Track, which drops those without a token and sends the current consents ahead of
 * the rest.
 */
using Games.Quillmoor.Config;
using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.ConsentManagement;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Facebook;
using QuillmoorGames.Velk.Game.Firebase;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.UserAcquisition;

/// <inheritdoc cref="IUserAcquisitionService"/>
public sealed partial class UserAcquisitionService : IUserAcquisitionService, IDisposable
{
    const string TutorialCompleteEvent = "tutorial_complete";

    readonly CompositeDisposable disposables = [];

    [Inject]
    IAttributionSdk sdk = null!;

    [Inject]
    IConfigService configService = null!;

    [Inject]
    IUsercentricsService consent = null!;

    [Inject]
    IFirebaseService firebaseService = null!;

    [Inject]
    IFacebookService facebookService = null!;

    [Inject]
    ILocalGameDataService localGameData = null!;

    /// <summary>
    /// Read from the configuration on each use, so a later change is picked up. Without the
    /// section, the empty default leaves every token null and no attribution event goes out.
    /// </summary>
    AttributionConfiguration Tokens =>
        configService.GetConfig<AttributionConfiguration>("/attribution").Current() ?? new();

    public async Task Initialise()
    {
        await firebaseService.Initialise();
        await facebookService.Initialise();
        sdk.Start(Tokens.AppToken);
    }

    public void TrackFirebaseEvent(string eventName) => firebaseService.LogEvent(eventName);

    public void Dispose() => disposables.Dispose();

    [Inject]
    void FollowPlayer(
        INakamaConnection connection,
        IFtueService tutorial,
        INotificationsService notifications,
        ICollectionLevelService collectionLevel,
        IRankedService ranked
    )
    {
        // Repeats are dropped before empty ids, so the order matters: "a", "", "a" reports two
        // logins, while "a", "a" reports one.
        Follow(connection.UserId.DistinctUntilChanged().Where(id => !string.IsNullOrEmpty(id)), OnLogin);
        Follow(tutorial.UaFtueStepCompleted.DistinctUntilChanged(), OnTutorialStep);
        Follow(
            notifications
                .PushNotificationTokenChanged.DistinctUntilChanged()
                .WhereNotNull()
                .Where(token => token != ""),
            sdk.SetPushToken
        );
        // The tokens are looked up when a rise arrives, not when the stream is subscribed to.
        Follow(
            collectionLevel.CollectionLevelIncreased,
            rise => TrackMilestones(Tokens.EventTokens.OfCollectionLevel, rise.Start, rise.End)
        );
        Follow(consent.FacebookSDKConsent, facebookService.EnableTracking);
        Follow(
            ranked.RankChangeObservable,
            change =>
                TrackMilestones(
                    Tokens.EventTokens.OfRank,
                    change.StartingRank.HighestRankAchieved,
                    change.NewRank.HighestRankAchieved
                )
        );
    }

    void Follow<T>(IObservable<T> stream, Action<T> handle) =>
        stream.Subscribe(value => MainThread.Run(() => handle(value))).AddTo(disposables);

    void OnLogin(string userId)
    {
        firebaseService.SetUserId(userId);
        sdk.AddGlobalCallbackParameter("game_user_id", userId);
        Track(Tokens.EventTokens.Login);
        // Logged even when the login token is missing, because Track skips just the attribution
        // event.
        firebaseService.LogEvent("login");
    }

    void OnTutorialStep(decimal? completed)
    {
        // Ignores a null step, any step once the completion event has been counted as sent, and
        // any step not beyond the saved one. With 1 saved, a repeated 1 stops here and 2 goes on.
        if (
            completed is not { } step
            || localGameData.GetUaEventSends(TutorialCompleteEvent) > 0
            || step <= localGameData.GetUAFtueStep()
        )
            return;

        if (step == 1)
        {
            Track(Tokens.EventTokens.Tutorial);
        }
        else if (step == 2)
        {
            Track(Tokens.EventTokens.TutorialComplete);
            firebaseService.LogEvent(TutorialCompleteEvent);
        }
        // Saves steps that have no event too, such as 3. A jump from 0 straight to 2 reports
        // completion alone, and a later 1 is then ignored.
        localGameData.SetUAFtueStep(step);
    }

    /// <summary>
    /// Starts just above the old value and includes the new one: a rise from 9 to 25 tries 10 to
    /// 25, so both milestones are reported. An equal or lower new value reports nothing.
    /// </summary>
    void TrackMilestones(Func<int, string?> tokenOf, int before, int after)
    {
        for (var reached = before + 1; reached <= after; reached++)
            Track(tokenOf(reached));
    }

    void Track(string? token)
    {
        if (string.IsNullOrEmpty(token))
            return;

        // Sent before the event, and anew each time, so that the partner settings reflect the
        // consents held at that moment. Until the platform is initialised, the event goes out
        // without them.
        if (consent.IsInitialised)
            SendConsents();
        sdk.TrackEvent(token);
    }

    void SendConsents() =>
        sdk.TrackThirdPartySharing(
            "google_dma",
            new Dictionary<string, string>
            {
                ["eea"] = consent.IsEEA ? "1" : "0",
                ["ad_personalization"] = consent.GoogleAdsConsent ? "1" : "0",
                ["ad_user_data"] = consent.AdjustAdsConsent ? "1" : "0",
            }
        );
}
