/*
 * Switches the listed objects on and off with its own, and plants a Guard on each, so that a
 * listed object enabled by other code goes off again while the leader is inactive in the
 * hierarchy.
 */
namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Keeps other objects active only while this one is.</summary>
public sealed class SetObjectActivenessOnEnable : Component
{
    public List<SceneObject> other = [];

    protected override void OnCreated()
    {
        foreach (var target in other)
            Disposable.Create(target.Add(new Guard(SceneObject)).Remove).AddTo(this);
    }

    protected override void OnEnabled() => other.ForEach(target => target.SetActive(true));

    protected override void OnDisabled() => other.ForEach(target => target.SetActive(false));

    sealed class Guard(SceneObject leader) : Component
    {
        protected override void OnEnabled()
        {
            if (!leader.ActiveInHierarchy)
                this.SetActive(false);
        }
    }
}
