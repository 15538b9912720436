/*
 * Posts its sound on forward runs only and returns a finished task, so awaiting it adds no delay.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Is heard as the tweens beside it play forwards.</summary>
sealed class SoundTween(SoundEvent sound) : BaseTween
{
    public override Task Play(bool forward)
    {
        if (forward)
            sound.Post(this);
        return Task.CompletedTask;
    }

    public override Task SetState(bool forward) => Play(forward);

    /// <summary>
    /// Unlike SetState, which posts when forward, snapping stays silent.
    /// </summary>
    public override void Snap(bool forward) { }

    public override void ClearState() { }
}
