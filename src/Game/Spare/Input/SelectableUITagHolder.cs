using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.UI.UITags;

/// <summary>Applies a tag to the control on its object.</summary>
public sealed class SelectableUITagHolder : BaseUITagHolder
{
    /// <summary>Switched off while the tag is hidden.</summary>
    public SceneObject? container;

    protected override void OnConfigUpdated(UITagConfigEntry entry)
    {
        this.GetComponent<Selectable>()?.Interactable = !entry.Disable;
        if (container is not null)
            DoTweenUtils.DoTweenSetActive(container, !entry.Hide).Forget();
    }
}
