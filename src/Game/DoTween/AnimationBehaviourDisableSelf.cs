namespace QuillmoorGames.Velk.Game.DoTween;

/// <summary>Deactivates an animator's object once the state has played through.</summary>
public sealed class AnimationBehaviourDisableSelf : IStateBehaviour
{
    public void OnStateUpdate(Animator animator, float normalisedTime)
    {
        if (normalisedTime >= 1)
            animator.SetActive(false);
    }
}
