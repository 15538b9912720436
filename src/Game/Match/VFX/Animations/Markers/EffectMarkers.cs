namespace QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

/// <summary>The time until which a timeline holds back the next play.</summary>
public sealed class FinishBlockingMarker()
    : NotificationMarker("finish_blocking", NotificationOptions.Retroactive | NotificationOptions.Once);

/// <summary>From here on the match may move to its next state while the effect plays on.</summary>
public sealed class ForgetMeMarker()
    : NotificationMarker("forget_me", NotificationOptions.Retroactive | NotificationOptions.Once);

/// <summary>Has the receiving view move to its next model.</summary>
public sealed class UpdateModelMarker() : NotificationMarker("update_model", NotificationOptions.Retroactive);

/// <summary>Where a scoring effect waits for as long as its highlight is held.</summary>
public sealed class BlockHereMarker() : NotificationMarker("block_here", NotificationOptions.Once);

/// <summary>Where an ability line jumps ahead when it has a target but no start.</summary>
public sealed class SkipIfTargetOnlyMarker()
    : NotificationMarker("skip_if_target_only", NotificationOptions.Retroactive | NotificationOptions.Once)
{
    public float skipToTime;
}
