using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.UI.FlyingObjects;

/// <summary>Sends reward icons flying, above every screen, to the counters that show those rewards.</summary>
public interface IFlyingObjectsService
{
    Transform? FlyingObjectsContainer { get; set; }
    Camera? FlyingObjectsCamera { get; set; }

    /// <summary>A component of the flying scene; icons fly for as long as it lives.</summary>
    Component? PersistentBehaviour { get; set; }

    /// <summary>The target registered last takes the icons; a default one only when there is no other.</summary>
    IDisposable RegisterTarget(string id, FlyingObjectsTarget flyingObjectsTarget, bool isDefault = false);

    /// <summary>Starts a flight from a point, or from the middle of the screen. Without a target it completes at once.</summary>
    void SpawnFlyingObjects(string id, int amount, Vector3? viewportPosition = null, Action? onComplete = null);
    void SpawnFlyingObjects(
        SingleRewardData? singleRewardData,
        Vector3? viewportPosition = null,
        Action? onComplete = null
    );
    bool IsFlyingObjectReward(SingleRewardData? singleRewardData);

    /// <summary>Has the rewards fly at the end of the navigation that carries these parameters.</summary>
    void AddToParameters(
        IEnumerable<SingleRewardData> rewards,
        Parameters parameters,
        Vector3? viewportPosition = null
    );

    /// <summary>Keeps the flying camera on until the handle is disposed.</summary>
    IDisposable RegisterUsingCamera();
}
