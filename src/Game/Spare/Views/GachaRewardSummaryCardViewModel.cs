/*
 * Moves a summary card through three looks by two sets of tweens: hidden, face down once the spawn
 * tweens have played, and face up once the reveal tweens have too. Transition plays only the first
 * set, so the caller must call Reveal to turn the card over. A click passes the full card view to
 * the model's action.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Gacha.Controls;

/// <summary>One tile of a pack's summary.</summary>
public sealed class GachaRewardSummaryCardModel(GachaCardModel card)
{
    public GachaRewardSummaryCardModel(SingleRewardData reward)
        : this(new GachaCardModel(reward)) { }

    public GachaCardModel GachaCardModel { get; } = card;
    public Action<FullCardViewModel?>? OnFullscreenPressed { get; set; }
}

/// <summary>A card that appears face down and is then turned over. Given a model directly, it is face up at once.</summary>
public sealed class GachaRewardSummaryCardViewModel : AnimatedViewModel<GachaRewardSummaryCardModel>
{
    public GachaCardViewModel gachaCardViewModel = null!;
    public UIInputHandler? inputHandler;
    public List<BaseTween> spawnTweens = [];
    public List<BaseTween> revealTweens = [];
    public SoundEvent? onFullscreenPressedAudio;

    public FullCardViewModel? FullCardViewModel => gachaCardViewModel.CardViewModel;

    public Task Reveal() => Wait.All(revealTweens.Select(tween => tween.Play(true)));

    public void Hide() => Snap(shown: false);

    /// <summary>Makes the card appear face down.</summary>
    protected override Task Transition(GachaRewardSummaryCardModel newModel)
    {
        // Both sets must be back at their start before the spawn tweens play, or a card used
        // before would appear already turned over.
        Hide();
        gachaCardViewModel.Model = newModel.GachaCardModel;
        return Wait.All(spawnTweens.Select(tween => tween.Play(true)));
    }

    protected override void OnStart() => inputHandler?.ClickAction.Subscribe(_ => OpenFullscreen()).AddTo(this);

    protected override void OnModelChanged(GachaRewardSummaryCardModel model)
    {
        gachaCardViewModel.Model = model.GachaCardModel;
        // A model set directly skips the animation by snapping both sets to their end.
        Snap(shown: true);
    }

    void Snap(bool shown)
    {
        foreach (var tween in spawnTweens.Concat(revealTweens))
            tween.Snap(shown);
    }

    void OpenFullscreen()
    {
        // A press before a model is set makes no sound and opens nothing.
        if (Model is null)
            return;

        onFullscreenPressedAudio?.Post(this);
        Model.OnFullscreenPressed?.Invoke(FullCardViewModel);
    }
}
