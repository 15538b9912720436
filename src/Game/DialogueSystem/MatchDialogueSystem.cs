namespace QuillmoorGames.Velk.Game.DialogueSystem;

/// <summary>Shows each line in the bubble of its speaker, and moves on when that bubble is done.</summary>
public sealed partial class MatchDialogueSystem : BaseDialogueSystem
{
    public SpeechTimingConfig speechTimingConfig = new();

    DialogueLine? currentLine;

    /// <summary>Of two entries with one id, the first speaks.</summary>
    public List<SpeakerEntry> Speakers { get; } = [];

    /// <summary>Makes a bubble the one of that speaker, whoever it spoke for before.</summary>
    public void AssignSpeaker(string speakerId, MatchSpeechViewModel bubble)
    {
        var index = Speakers.FindIndex(speaker => speaker.SpeakerId == speakerId);
        if (index < 0)
            index = Speakers.FindIndex(speaker => speaker.MatchSpeechViewModel == bubble);
        if (index >= 0)
        {
            Speakers[index] = new(speakerId, bubble);
            return;
        }

        GameLogger.Debug($"Adding speaker {speakerId} to MatchDialogueSystem.Speakers");
        Speakers.Add(new(speakerId, bubble));
    }

    public override void DismissCurrentLine()
    {
        // The line is over now, so the end of its bubble's wait must not advance the script a second time.
        currentLine = null;
        DismissAll();
        DialogueScript?.CompleteLine();
    }

    public void DismissAll()
    {
        foreach (var speaker in Speakers.ToList())
            speaker.MatchSpeechViewModel.OrNull()?.Dismiss().Forget();
    }

    protected override void OnNewLine(DialogueLine line) => Speak(line).Forget(GameLogger.Exception);

    protected override void OnUpdate()
    {
        if (currentLine is { IsSkippable: true, AutoDismiss: false } && Pointers.WasPressed)
            DismissAll();
    }

    async Task Speak(DialogueLine line)
    {
        currentLine = line;
        DismissAll();
        if (Speakers.Find(speaker => speaker.SpeakerId == line.SpeakerId)?.MatchSpeechViewModel.OrNull() is { } bubble)
        {
            bubble.SpeechTimingConfig = speechTimingConfig;
            await bubble.TransitionToModel(new(line));
            if (line.AutoDismiss)
                await bubble.Dismiss();
        }

        if (currentLine == line)
            DialogueScript?.CompleteLine();
    }

    /// <summary>A speaker and the bubble that shows their lines.</summary>
    public sealed record SpeakerEntry(string? SpeakerId, MatchSpeechViewModel MatchSpeechViewModel);
}

/// <summary>Makes the bubble on its object that of a fixed speaker.</summary>
public sealed class RegisterSpeakerForMatchSpeech : Component
{
    public string speakerId = "";

    [Inject]
    void Initialise(MatchDialogueSystem sceneSystem)
    {
        // A cut-scene in the match brings a system of its own.
        var system = this.GetComponentInParent<MatchDialogueSystem>() ?? sceneSystem;
        if (this.GetComponent<MatchSpeechViewModel>() is not { } bubble)
            return;

        system.Speakers.Add(new(speakerId, bubble));
        Disposable
            .Create(() => system.Speakers.RemoveAll(speaker => speaker.MatchSpeechViewModel == bubble))
            .AddTo(this);
    }
}
