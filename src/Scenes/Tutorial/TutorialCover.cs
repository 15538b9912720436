using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Takes the tutorial's popups and hands out of sight for as long as what it is on is shown over them.</summary>
sealed class TutorialCover : Component
{
    [Inject]
    IFtuePopupController popups = null!;

    [Inject]
    IFtuePromptController prompts = null!;

    protected override void OnEnabled() => Show(0);

    protected override void OnDisabled() => Show(1);

    void Show(float alpha)
    {
        foreach (var overlay in new object[] { popups, prompts }.OfType<Component>())
            overlay.OrNull()?.Opacity(alpha);
    }
}
