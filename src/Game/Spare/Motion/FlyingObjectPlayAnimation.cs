namespace QuillmoorGames.Velk.Game.UI.FlyingObjects;

/// <summary>Plays a clip on its icon for as long as that is in the air.</summary>
public sealed class FlyingObjectPlayAnimation : Component
{
    public AnimationClip? clip;

    protected override void OnEnabled() => this.GetComponent<ClipPlayer>()?.Play(clip);

    protected override void OnDisabled() => this.GetComponent<ClipPlayer>()?.Stop();
}
