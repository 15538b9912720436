/*
 * Changes the caption of a coin by fading it out, playing the flip and fading the new words in.
 * PushModel only stores a model; OnUpdate picks it up when no flip is running and starts
 * Transition, which holds the transitioning flag until the last fade is over.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The caption of the turn coin; without one the coin keeps what it says.</summary>
public sealed record TurnCoinModel(LocalisedString? PromptLocString);

/// <summary>A coin that flips whenever its caption changes.</summary>
public sealed class TurnCoinViewModel : HudViewModel<TurnCoinModel>
{
    public ClipPlayer? animComponent;
    public AnimationClip? flipAnimClip;
    public Label? buttonText;
    public EasingUtils.CurveParams textFadeCurve = new();
    public ParticleSystem? dustParticles;
    public ParticleSystem? lensFlareParticles;

    /// <summary>
    /// Holds one model, not a queue: of several pushed during a flip, the last one wins.
    /// </summary>
    TurnCoinModel? nextModel;
    bool transitioning;

    /// <summary>Shows a model once the coin is idle, unless a later one is pushed first.</summary>
    public void PushModel(TurnCoinModel model) => nextModel = model;

    public void PlayDustCloudVfx() => dustParticles?.Play();

    public void PlayLensFlareVfx() => lensFlareParticles?.Play();

    protected override void OnUpdate()
    {
        if (nextModel is not { } next || transitioning)
            return;

        // Cleared before the transition starts, so a model pushed meanwhile is kept for the next
        // flip.
        nextModel = null;
        Transition(next).Forget();
    }

    protected override void OnModelChanged(TurnCoinModel model)
    {
        // Drops the binding of the old caption, which could otherwise go on writing to the label.
        Subscriptions.Clear();
        buttonText?.Localise(model.PromptLocString).AddTo(Subscriptions);
    }

    protected override async Task Transition(TurnCoinModel newModel)
    {
        // Returns before the flag is set, so a missing or unchanged caption leaves the coin idle.
        if (newModel.PromptLocString is null || newModel.PromptLocString == Model?.PromptLocString)
            return;

        transitioning = true;
        await FadeCaption(t => 1 - t);
        if (animComponent is { } player && flipAnimClip is not null)
        {
            player.Play(flipAnimClip);
            await Wait.While(() => player.IsPlaying, DestroyToken);
        }
        // The caption is swapped while it is faded out, so the words do not change in sight.
        Model = newModel;
        await FadeCaption(t => t);
        transitioning = false;
    }

    Task FadeCaption(Func<float, float> alpha) =>
        buttonText is { } text
            ? EasingUtils.Ease(textFadeCurve, t => text.Colour = text.Colour.WithAlpha(alpha(t)), DestroyToken)
            : Task.CompletedTask;
}
