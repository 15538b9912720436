/*
 * Wraps the fullscreen control for a card in a match, adding the seduced effect and a tutorial
 * highlight. Transition animates a new model in or out, and OnModelChanged applies one at once;
 * both run UpdateLayout first, so the control has its card before it becomes visible.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A card in play that the player inspects.</summary>
public sealed class MatchCardFullscreenModel(CharacterModel card)
{
    public FullscreenControlModel FullscreenControlModel { get; set; } = new(card);
    public bool Show { get; set; }
    public bool IsSeduced { get; set; } = card.IsSeduced;

    /// <summary>The tutorial stages that point at this card's description.</summary>
    public FtueStagesModel FtueStagesModel { get; set; } =
        new HighlightTarget("card_description", Card: card.CharacterRef).StagesOf(card.Game.State);
}

/// <summary>Shows a card in play large.</summary>
public sealed class MatchCardFullscreenViewModel : AnimatedViewModel<MatchCardFullscreenModel>
{
    public FullscreenControlViewModel fullscreenControl = null!;
    public SceneObject? seduceVfx;
    public SceneObject? ftueHighlight;

    readonly SerialDisposable tutorialHighlight = new();

    /// <summary>
    /// Optional, so the screen also works without a tutorial service; the stages are then given
    /// null for the completed ones.
    /// </summary>
    [Inject(Optional = true)]
    IFtueService? ftueService = null;

    public bool Animating => fullscreenControl.Animating;

    protected override async Task Transition(MatchCardFullscreenModel newModel)
    {
        UpdateLayout(newModel);
        await fullscreenControl.ShowAnim(newModel.Show);
        // Stored after the animation, so Model still returns the earlier model while the new one
        // is moving in or out.
        StoreModel(newModel);
    }

    protected override void OnModelChanged(MatchCardFullscreenModel model)
    {
        UpdateLayout(model);
        fullscreenControl.Show(model.Show);
    }

    protected override void OnDestroyed() => tutorialHighlight.Dispose();

    void UpdateLayout(MatchCardFullscreenModel model)
    {
        fullscreenControl.Model = model.FullscreenControlModel;
        // The serial disposable drops the previous subscription as it takes the new one. Otherwise
        // the stages of a card shown before would go on switching the same highlight.
        if (ftueHighlight is not null)
            tutorialHighlight.Disposable = model
                .FtueStagesModel.MakeActiveObservable(ftueService?.CompletedMatchStages)
                .Subscribe(ftueHighlight.SetActive);
        seduceVfx?.SetActive(model.IsSeduced);
    }
}
