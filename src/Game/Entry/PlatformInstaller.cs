using Games.Quillmoor.Notifications;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.ConsentManagement;
using QuillmoorGames.Velk.Game.Facebook;
using QuillmoorGames.Velk.Game.Firebase;
using QuillmoorGames.Velk.Game.Gyro;
using QuillmoorGames.Velk.Game.Store;
using QuillmoorGames.Velk.Game.UserAcquisition;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>
/// Binds the services that stand on a phone's facilities and on third-party SDKs. A desktop has none of those, so each
/// gets a backend that sends nothing; a platform sign-in, a native login and a consent platform stay unbound.
/// </summary>
public sealed class PlatformInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<DummyNotificationsService>();
        bindings.Single<OfflineFirebaseSdk>();
        bindings.Single<OfflineFacebookSdk>();
        bindings.Single<OfflineAttributionSdk>();

        bindings.Single<FirebaseService>();
        bindings.Single<FacebookService>();
        bindings.Single<UserAcquisitionService>();
        bindings.Single<UsercentricsService>();
        bindings.Single<AppTrackingTransparencyService>();
        bindings.Single<GeneralLoginService>();
        bindings.Single<StoreService>();
        bindings.Single<GyroRotationService>();
    }
}
