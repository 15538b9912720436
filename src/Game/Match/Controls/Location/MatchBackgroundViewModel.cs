/*
 * Shows a location's image layers and plays its ambient sound. With a tween, Transition changes
 * the sound at once and starts a fade that it does not wait for; OnModelChanged cancels any fade
 * and sets everything directly. PlayAmbience and SetBackground remember what is current and skip a
 * repeat, so a new model for the same location does not restart the sound.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A location's painted backdrop and its ambient sound.</summary>
public sealed class MatchBackgroundModel
{
    public MatchBackgroundModel() { }

    public MatchBackgroundModel(LocationData? location, bool frontend)
    {
        var layers = location?.BackgroundLayers;
        // The override applies only in the frontend and only on top of existing layers; otherwise
        // the location's own layers are used.
        if (frontend && layers is not null && location?.FrontendBackgroundOverride is { } overrides)
            layers = ImageSerializationLayerOverride.Apply(layers, overrides);

        ImageLayerContainerModel = location is null ? new() : new(layers, raycastTarget: false);
        AudioId = location?.Id;
    }

    public ImageLayerContainerModel? ImageLayerContainerModel { get; init; }
    public string? AudioId { get; init; }
}

/// <summary>The backdrop of the match and of the hub, which cross-fades when the location changes.</summary>
public sealed class MatchBackgroundViewModel : AnimatedViewModel<MatchBackgroundModel>
{
    public ImageLayerContainerViewModel? imageLayerContainerViewModel;
    public BaseTween? backgroundTween;

    readonly LatestRun crossFade = new();

    [Inject]
    IAudioService audioService = null!;

    string? currentAudioId;
    ImageLayerContainerModel? currentImageLayerModel;

    protected override Task Transition(MatchBackgroundModel newModel)
    {
        if (backgroundTween is null)
        {
            Model = newModel;
            return Task.CompletedTask;
        }

        PlayAmbience(newModel.AudioId);
        AnimateBackground(backgroundTween, newModel.ImageLayerContainerModel).Forget();
        StoreModel(newModel);
        return Task.CompletedTask;
    }

    protected override void OnModelChanged(MatchBackgroundModel model)
    {
        // Comes before the new layers are set, so that a fade still under way cannot put its own
        // layers over them afterwards.
        crossFade.Cancel();
        backgroundTween?.Snap(true);
        PlayAmbience(model.AudioId);
        SetBackground(model.ImageLayerContainerModel);
    }

    protected override void OnDestroyed()
    {
        crossFade.Cancel();
        // Stops the current sound, or does nothing if none was started.
        PlayAmbience(null);
    }

    void PlayAmbience(string? audioId)
    {
        if (audioId == currentAudioId)
            return;

        audioService.StopLocationId(currentAudioId);
        audioService.StartLocationId(audioId);
        currentAudioId = audioId;
    }

    void SetBackground(ImageLayerContainerModel? layers)
    {
        if (layers == currentImageLayerModel)
            return;

        currentImageLayerModel = layers;
        imageLayerContainerViewModel?.Model = layers;
    }

    async Task AnimateBackground(BaseTween fade, ImageLayerContainerModel? layers)
    {
        if (layers == currentImageLayerModel)
            return;

        var token = crossFade.Begin();
        // The result is true if the wait was cancelled, and the layers are then left alone.
        // Otherwise they are swapped while the backdrop is faded out, so the change itself is not
        // seen.
        if (!await fade.SetState(false).WaitAsync(token).SuppressCancellation())
        {
            SetBackground(layers);
            await fade.SetState(true).WaitAsync(token).SuppressCancellation();
        }

        // The object may be gone by now, since its destruction also cancels the fade and lets this
        // method run on.
        if (this.Exists())
            fade.Snap(true);
    }
}
