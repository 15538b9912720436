/*
 * Carries a popup's content and place in FtuePopupModel and applies them to the view's parts when
 * a model is set. OnModelChanged fills in avatars, input blocking, the tap prompt and the text,
 * then places the panel, and hasSetOnce decides whether that jumps or glides. A press on the close
 * button ends in the model's OnClosed, unless AskForTap's timer still holds it back through
 * preventClose.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>What one tutorial popup says, where it stands, and whether it must be dismissed.</summary>
public sealed class FtuePopupModel(FtuePopup? popup = null)
{
    public string? AvatarImage { get; set; }
    public bool Blocking { get; set; } = popup?.BlockUntilDismissed == true;

    /// <summary>Asks for a tap as a blocking popup does, but lets input through.</summary>
    public bool FakeBlocking { get; set; }
    public string? ContentLocString { get; set; } = popup?.ContentLocString;

    /// <summary>Seconds after which the popup is shown; it cannot be closed before.</summary>
    public float Delay { get; set; }
    public bool StayUntilNextPopup { get; set; } = popup?.StayUntilNextPopup == true;
    /// <summary>
    /// While Position, Pivot or Anchor is null, the panel keeps the value it has.
    /// FtuePopupController.Place fills in all three.
    /// </summary>
    public Vector2? Position { get; set; }
    public Vector2? Pivot { get; set; }
    public Vector2? Anchor { get; set; }
    /// <summary>
    /// A width of zero or less in the record becomes null, which stands for the panel's default
    /// width.
    /// </summary>
    public float? Width { get; set; } = popup?.Width > 0 ? popup.Width : null;
    public Action? OnClosed { get; set; }
}

/// <summary>A tutorial popup. While it stays on screen it glides from one model's place to the next.</summary>
public sealed class FtuePopupViewModel : ViewModel<FtuePopupModel>
{
    static readonly AnimatedProperty<Vector2> Pivot = Animate.Property<RectTransform, Vector2>(
        rect => rect.Pivot,
        (rect, value) => rect.Pivot = value
    );

    public DownloadedSprite[] avatarImages = [];
    public Button? closeButton;
    public Graphic? raycastBlocker;
    public SceneObject? tapToContinue;
    public float tapToContinueDelay;
    public ServerLocaliseText? serverLocaliseText;
    public LocaliseText? locText;
    public LocalisedString? locString;
    public TextAnimateChange? animatedText;
    public RectTransform? popupTransform;
    public float tweenDuration = 1;
    public Ease movementEase = Ease.OutBack;
    public Ease sizingEase = Ease.InOutQuad;

    readonly SerialDisposable closeDelay = new();
    float? defaultPopupWidth;
    bool preventClose;
    /// <summary>
    /// False from enabling until a model has been applied. That model's place is set at once and
    /// its text isn't revealed step by step, as there is nothing on screen to change from.
    /// </summary>
    bool hasSetOnce;

    public static IReadOnlyDictionary<string, FtuePopupModel> StaticTestData { get; } =
        new Dictionary<string, FtuePopupModel> { ["Example"] = new() };

    /// <summary>
    /// A press while the text is still being revealed only completes it, so closing takes another
    /// press.
    /// </summary>
    public void OnCloseButtonPressed()
    {
        if (animatedText?.CompletelyRevealed == false)
            animatedText.SkipToEnd();
        else if (!preventClose)
            Model?.OnClosed?.Invoke();
    }

    protected override void OnStart() => closeButton?.Clicked.Subscribe(_ => OnCloseButtonPressed()).AddTo(this);

    protected override void OnEnabled() => hasSetOnce = false;

    /// <summary>
    /// Forgets the key, because ShowText skips a key that is already set and would otherwise take
    /// the same text as unchanged at the next showing.
    /// </summary>
    protected override void OnDisabled() => serverLocaliseText?.SetKey(null);

    protected override void OnDestroyed() => closeDelay.Dispose();

    protected override void OnModelChanged(FtuePopupModel model)
    {
        foreach (var avatar in avatarImages)
            avatar.SetAsset(model.AvatarImage, AssetType.Avatar);
        raycastBlocker?.Enabled = model.Blocking;
        AskForTap(model);
        ShowText(model.ContentLocString);
        if (popupTransform is not null)
            Place(popupTransform, model);
        hasSetOnce = true;
    }

    void AskForTap(FtuePopupModel model)
    {
        var asks = model.Blocking || model.FakeBlocking;
        // The model's delay counts too, because its clock starts while the popup is still hidden:
        // a prompt delay of 0.5 and a model delay of 2 keep it from closing for 2.5 seconds. A
        // popup that asks for no tap, or has no prompt object, doesn't wait.
        var seconds = tapToContinueDelay + model.Delay;
        tapToContinue.DoTweenSetActive(asks).Forget();
        preventClose = asks && tapToContinue is not null && seconds > 0;
        // Assigning here also cancels the timer of the previous model, which could otherwise let
        // this one close too soon.
        closeDelay.Disposable = preventClose
            ? Streams.Timer(TimeSpan.FromSeconds(seconds)).Subscribe(_ => preventClose = false)
            : null;
    }

    void ShowText(string? key)
    {
        // Without a key or a server text component, the fixed locString is shown if there is one.
        // An unchanged key is left alone, since following a moving anchor sets the model
        // repeatedly and would restart the reveal each time.
        if (serverLocaliseText is null || string.IsNullOrEmpty(key))
        {
            if (locString is not null)
                locText?.Set(locString);
        }
        else if (key != serverLocaliseText.GetKey())
        {
            serverLocaliseText.SetKey(key);
            if (hasSetOnce)
                animatedText?.RevealText(tweenDuration).Forget();
        }
    }

    void Place(RectTransform panel, FtuePopupModel model)
    {
        // Taken before the first model can change the width, so that a reused view whose next
        // model has none returns to its own width and not to that of the popup before.
        defaultPopupWidth ??= panel.SizeDelta.X;
        // Tweens still heading for the last place would compete with the new ones over the same
        // properties. WithTarget in Move ties them to the panel, under which they are ended here.
        Tween.KillAll(panel);
        Move(Pivot, model.Pivot, movementEase);
        Move(Animate.AnchorMin, model.Anchor, movementEase);
        Move(Animate.AnchorMax, model.Anchor, movementEase);
        Move(Animate.AnchoredPosition, model.Position, movementEase);
        Move(Animate.SizeDelta, panel.SizeDelta with { X = model.Width ?? defaultPopupWidth.Value }, sizingEase);

        void Move(AnimatedProperty<Vector2> property, Vector2? target, Ease ease)
        {
            if (target is not { } value)
                return;

            if (hasSetOnce)
                panel.TweenTo(property, value, tweenDuration).WithEase(ease).WithTarget(panel);
            else
                property.Set(panel.SceneObject, value);
        }
    }
}
