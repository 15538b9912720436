/*
 * Steps through a list of dialogue lines and publishes the current one to its observers. The
 * cursor starts at -1, before the first line, and a separate flag tells whether the line under it
 * has ended. Spoken lines stay in the list, so the cursor remains valid while the dynamic script
 * appends lines or drops waiting ones.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.DialogueSystem;

/// <summary>A queue of lines, and a cursor on the one that is being spoken.</summary>
public class BaseDialogueScript
{
    readonly BehaviorSubject<DialogueLine?> currentLine = new(null);
    bool lineCompleted;

    public int CurrentIndex { get; private set; } = -1;
    public int Length => Lines.Count;
    public bool LineCompleted => lineCompleted || CurrentIndex < 0;
    /// <summary>
    /// An empty script is complete from the start, since -1 reaches Length - 1.
    /// </summary>
    public bool IsComplete => CurrentIndex >= Length - 1 && LineCompleted;

    /// <summary>The line being spoken, or null between lines.</summary>
    public IObservable<DialogueLine?> OnLineChanged => currentLine;

    protected List<DialogueLine> Lines { get; } = [];

    public void GoToNextLine()
    {
        // Judged before the cursor moves. With two lines, calls take it from -1 to 0 and 1; a
        // third leaves it at 1 and publishes null.
        lineCompleted = CurrentIndex >= Length - 1;
        CurrentIndex = Math.Min(CurrentIndex + 1, Length - 1);
        if (lineCompleted)
            ClearCurrentLine();
        else
            UpdateCurrentLine();
    }

    /// <summary>
    /// Without continuing, the ended line stays published until something moves the cursor.
    /// </summary>
    public void CompleteLine(bool continueIfPossible = true)
    {
        lineCompleted = true;
        if (continueIfPossible)
            GoToNextLine();
    }

    /// <summary>
    /// Lines in between are not published; only the last is, already marked as completed.
    /// </summary>
    public void SkipToEnd()
    {
        (lineCompleted, CurrentIndex) = (true, Length - 1);
        UpdateCurrentLine();
    }

    void UpdateCurrentLine()
    {
        if (Lines.ElementAtOrDefault(CurrentIndex) is not { } line)
            return;

        GameLogger.Debug($"CurrentLineIndex: {CurrentIndex}\nLine: {line.ContentLocString}\nSpeaker: {line.SpeakerId}");
        currentLine.OnNext(line);
    }

    void ClearCurrentLine()
    {
        if (currentLine.Value is null)
            return;

        GameLogger.Debug("CurrentLineIndex: null");
        currentLine.OnNext(null);
    }
}

/// <summary>A script to which lines are added while it runs.</summary>
public sealed class DynamicDialogueScript : BaseDialogueScript
{
    /// <param name="clearQueue">Drops the lines that are waiting, but never the one being spoken.</param>
    /// <param name="goNextIfCompleted">Speaks at once if nobody is speaking.</param>
    public void PostNewLine(DialogueLine line, bool clearQueue, bool goNextIfCompleted)
    {
        GameLogger.Debug("[Dialogue] New Line Posted!\nID: " + line.Id);
        // With five lines and the cursor at 1, this removes the three from index 2. It must come
        // before Add, or the new line would go too.
        if (clearQueue)
            Lines.RemoveRange(CurrentIndex + 1, Length - CurrentIndex - 1);
        Lines.Add(line);
        // Advances by one, so lines still waiting are spoken before the new one.
        if (goNextIfCompleted && LineCompleted)
            GoToNextLine();
    }

    public void PostFtueSpeech(FtueSpeech? ftueSpeech, bool overrideCurrent, bool forceShow)
    {
        if (ftueSpeech is null)
            return;

        if (ftueSpeech.SpeechAudio is { Line: null or "" } audio)
            audio.Line = ftueSpeech.ContentLocString;
        var line = new DialogueLine
        {
            Id = ftueSpeech.ContentLocString,
            SpeakerId = ftueSpeech.SpeakerId,
            ContentLocString = ftueSpeech.ContentLocString,
            SpeechAudio = ftueSpeech.SpeechAudio,
            AutoDismiss = ftueSpeech.AutoDismiss,
            CustomDisplayDuration = ftueSpeech.CustomDisplayDuration,
            IsSkippable = ftueSpeech.IsSkippable,
        };
        // Despite the parameter names, a line being spoken is not interrupted: only waiting lines
        // are dropped, and the new one follows it.
        PostNewLine(line, overrideCurrent, forceShow);
    }
}
