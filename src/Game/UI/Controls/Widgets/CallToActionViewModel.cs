/*
 * Draws a badge from one of two streams, a count or a plain mark, and the count wins if the model
 * has both. The chosen stream is combined with the suppression state of a tag holder, so a change
 * in either repaints the badge. One serial subscription carries it, and ends when the model
 * changes or is cleared.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Shows a badge, unless the UI tag that it sits under suppresses badges.</summary>
public sealed class CallToActionViewModel : ViewModel<CallToActionModel>
{
    const int LargestCount = 99;

    public SceneObject? panel;
    public Label? text;
    public ButtonVisual? buttonVis;
    public BaseUITagHolder? uiTagHolder;

    readonly SerialDisposable subscription = new();

    public CallToActionViewModel() => subscription.AddTo(this);

    public static IReadOnlyDictionary<string, CallToActionModel> StaticTestData =>
        new Dictionary<string, CallToActionModel>
        {
            ["Example"] = new() { Show = Observable.Return(true) },
            ["99"] = new() { Amount = Observable.Return(99) },
        };

    /// <summary>
    /// Without a holder this yields a single false, since CombineLatest emits nothing until both
    /// sides have a value.
    /// </summary>
    IObservable<bool> IsSuppressed =>
        (uiTagHolder ??= this.GetComponentInParent<BaseUITagHolder>())?.UITagConfigEntryObservable.Select(entry =>
            entry.HideCtas
        ) ?? Observable.Return(false);

    protected override void OnModelChanged(CallToActionModel model)
    {
        // Ends the old stream before subscribing, as the new one may emit at once and the old
        // could then paint over it.
        subscription.Disposable = null;
        subscription.Disposable =
            model
                .Amount?.CombineLatest(IsSuppressed, (amount, suppressed) => suppressed ? 0 : amount)
                .Subscribe(ShowCount)
            ?? model.Show?.CombineLatest(IsSuppressed, (show, suppressed) => show && !suppressed).Subscribe(ShowMark);
    }

    protected override void OnModelCleared()
    {
        subscription.Disposable = null;
        panel?.SetActive(false);
    }

    void ShowCount(int amount)
    {
        if (amount > 0)
            buttonVis?.TweenButtonActive();
        else
            buttonVis?.TweenButtonDefault();
        // An amount of 120 reads 99; 0, which also stands for a suppressed count, hides the panel
        // below.
        text?.Text = $"{Math.Min(amount, LargestCount)}";
        panel?.SetActive(amount > 0);
    }

    void ShowMark(bool show)
    {
        text?.Text = "!";
        panel?.SetActive(show);
        if (show)
            buttonVis?.TweenButtonActive();
    }
}
