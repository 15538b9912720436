/*
 * Binds a component to one script at a time, passing each new line to OnNewLine and each global
 * dismissal to DismissCurrentLine until another script is used or the component is destroyed.
 */
namespace QuillmoorGames.Velk.Game.DialogueSystem;

/// <summary>Follows one script and shows its lines.</summary>
public abstract class BaseDialogueSystem : Component
{
    static readonly Subject<Unit> GlobalDismissSubject = new();

    readonly CompositeDisposable following = [];

    public BaseDialogueScript? DialogueScript { get; private set; }

    /// <summary>Ends the current line of every system.</summary>
    public static void GlobalDismiss() => GlobalDismissSubject.OnNext(Unit.Default);

    public void UseScript(BaseDialogueScript dialogueScript)
    {
        following.Clear();
        DialogueScript = dialogueScript;
        // DialogueScript is set first because subscribing delivers a line already being spoken at
        // once. Nulls between lines are filtered out.
        dialogueScript.OnLineChanged.WhereNotNull().Subscribe(OnNewLine).AddTo(following);
        GlobalDismissSubject.Subscribe(_ => DismissCurrentLine()).AddTo(following);
    }

    public void SkipAll() => DialogueScript?.SkipToEnd();

    public abstract void DismissCurrentLine();

    protected abstract void OnNewLine(DialogueLine line);

    protected override void OnDestroyed() => following.Dispose();
}
