using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Frontend.Sequences;

namespace QuillmoorGames.Velk.Game.Playables.WaitForInput;

/// <summary>Holds a cut-scene until the player presses a button, taps anywhere, or has read a line of speech.</summary>
public sealed class WaitForInputMarker() : NotificationMarker("wait_for_input", NotificationOptions.Once)
{
    public Type type;

    /// <summary>Shown during a wait for normal input.</summary>
    public NamedReference<SceneObject> goNextIndicator;

    public enum Type
    {
        NormalInput,
        CharacterSpeech,
    }

    public NamedReference<Button> ButtonToCheck { get; init; }
    public NamedReference<FrontendCharacterSpeechViewModel> CharacterSpeech { get; init; }

    /// <summary>Pauses the player here until the input comes. Disposing the result ends the wait without resuming.</summary>
    public IDisposable CreateWaitingDisposable(TimelinePlayer playableDirector)
    {
        playableDirector.Pause();
        playableDirector.Time = Time;
        playableDirector.Evaluate();
        ShowIndicator(playableDirector, true);
        return MakeObservable(playableDirector).Subscribe(_ => Resume(playableDirector));
    }

    public IObservable<Unit> MakeObservable(IReferenceTable resolver) =>
        type switch
        {
            Type.NormalInput when ButtonToCheck.Resolve(resolver) is { } button => button.Clicked,
            Type.CharacterSpeech when CharacterSpeech.Resolve(resolver) is { } speech => Streams
                .EveryFrame()
                .Where(_ => !speech.CurrentlyPlaying)
                .Take(1)
                .AsUnit(),
            _ => Pointers.Releases.Take(1),
        };

    public void Resume(TimelinePlayer playableDirector)
    {
        ShowIndicator(playableDirector, false);
        playableDirector.OrNull()?.Resume();
    }

    void ShowIndicator(IReferenceTable resolver, bool show)
    {
        if (type == Type.NormalInput)
            goNextIndicator.Resolve(resolver).DoTweenSetActive(show).Forget();
    }
}
