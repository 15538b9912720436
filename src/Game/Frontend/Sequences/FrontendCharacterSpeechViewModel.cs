/*
 * Runs each line through Transition: place the speaker, type the text, store the model, then wait
 * for a tap. Type reports whether it typed anything, and only then is a tap asked for. The skip
 * button cancels the typing but not the line, so the tap is still needed. A newer line may arrive
 * during any wait, so latestLine tells an older run whether it is still the current one.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

/// <summary>The speech bubble of a cut-scene: it types a line beside its speaker, then waits for a tap.</summary>
public sealed class FrontendCharacterSpeechViewModel : AnimatedViewModel<FrontendCharacterSpeechModel>
{
    public Label? speechText;
    public SceneObject? speechContainer;
    public SceneObject? characterLeftObject;
    public SceneObject? characterRightObject;
    public Image? characterImageLeft;
    public Image? characterImageRight;
    public CharacterSpeakerMapping? characterSpeakerMapping;
    public SpeechTimingConfig speechTimingConfig = new();
    public SceneObject? tapToContinue;
    public SoundEvent? continueAudio;

    /// <summary>Shown while a line is typed; it reveals the rest at once.</summary>
    public Button? skipButton;

    /// <summary>
    /// Without the service each text is empty, as TextOf falls back to an empty string.
    /// </summary>
    [Inject(Optional = true)]
    IServerLocalisationService? serverLocalisationService = null;

    readonly LatestRun typing = new();
    FrontendCharacterSpeechModel? latestLine;

    /// <summary>True from the start of a line until the player has read it.</summary>
    public bool CurrentlyPlaying { get; private set; }

    public Label? TextComponent => speechText;

    /// <summary>
    /// The prompt is hidden by the release itself, and only for a subscriber, as the side effect is
    /// part of the stream.
    /// </summary>
    public IObservable<Unit> TappedToContinueObservable =>
        Pointers.Releases.Take(1).Do(_ => tapToContinue.OrNull()?.SetActive(false));

    protected override async Task Transition(FrontendCharacterSpeechModel newModel)
    {
        PlaceSpeaker(latestLine = newModel);
        CurrentlyPlaying = true;
        var wasTyped = await Type(newModel.SpeechLocString);
        // A newer line now owns the bubble, or the bubble is gone, so this run must not store its
        // model or touch the buttons.
        if (latestLine != newModel || IsDestroyed)
            return;

        StoreModel(newModel);
        skipButton?.SetActive(false);
        if (wasTyped)
        {
            tapToContinue?.SetActive(true);
            await TappedToContinueObservable.FirstValue(DestroyToken);
            continueAudio?.Post(this);
        }
        // With no newer line this gives false. If one came during the wait for the tap, the flag
        // keeps the value that the newer run gave it.
        CurrentlyPlaying = latestLine != newModel && CurrentlyPlaying;
    }

    protected override void OnCreated()
    {
        // A line may have begun before this runs, in which case its skip button must stay visible.
        skipButton?.SetActive(CurrentlyPlaying);
        skipButton?.Clicked.Subscribe(_ => typing.Cancel()).AddTo(this);
    }

    protected override void OnModelChanged(FrontendCharacterSpeechModel model)
    {
        PlaceSpeaker(model);
        speechContainer?.SetActive(!string.IsNullOrEmpty(model.SpeechLocString));
        speechText?.Text = TextOf(model.SpeechLocString);
        skipButton?.SetActive(false);
    }

    string TextOf(string? key) => serverLocalisationService?.GetString(key) ?? "";

    void PlaceSpeaker(FrontendCharacterSpeechModel line)
    {
        if (characterSpeakerMapping is not null)
        {
            // A speaker with no entry clears both images, so the portrait of the one before does
            // not linger.
            var portrait = characterSpeakerMapping.GetDataForId(line.SpeakerId)?.Image;
            characterImageLeft?.Sprite = portrait;
            characterImageRight?.Sprite = portrait;
        }
        characterLeftObject?.SetActive(!line.RightSideSpeaker);
        characterRightObject?.SetActive(line.RightSideSpeaker);
    }

    /// <summary>False when there was nothing new to type.</summary>
    async Task<bool> Type(string? key)
    {
        var token = typing.Begin();
        speechContainer?.SetActive(!string.IsNullOrEmpty(key));
        // An empty line, or one whose text is already on show, returns false, so Transition goes
        // on without asking for a tap.
        if (speechText is null || string.IsNullOrEmpty(key) || TextOf(key) == speechText.Text)
            return false;

        tapToContinue?.SetActive(false);
        skipButton?.SetActive(true);
        await speechTimingConfig.AnimateText(speechText, TextOf(key), cancellationToken: token);
        return true;
    }
}
