namespace QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

/// <summary>The stages of revealing a card from a pack.</summary>
public enum GachaPhase
{
    PreReveal,
    Reveal,
    Removal,
}

/// <summary>Marks the start of a stage of a card's reveal.</summary>
public sealed class SetGachaPhaseMarker() : NotificationMarker("set_gacha_phase", NotificationOptions.Once)
{
    public GachaPhase GachaPhase { get; init; }
}

/// <summary>Marks where the parts of a container effect begin.</summary>
public sealed class ContainerStartMarker() : NotificationMarker("container_start_marker");

/// <summary>Marks where the parts of a container effect end.</summary>
public sealed class ContainerEndMarker() : NotificationMarker("container_end_marker");
