/*
 * Shows a chapter of lore as locked, ready to claim or open, and handles the step from the second
 * to the third. A press on the unlock button reaches Unlock, which hides both cover and lore and
 * invokes the model's claim action. OnModelChanged then shows the status of the next model, and
 * plays the opening timeline if that is claimed. The field isOpening links the two calls.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A chapter of lore, which stays covered until it has been claimed.</summary>
public sealed class LoreContentViewModel : ViewModel<LoreContentModel>
{
    public Button? unlockButton;
    public SceneObject? lockedOverlay;
    public SceneObject? lockedTextObject;
    public SceneObject? claimableTextObject;
    public SceneObject? quoteContentObject;
    public SceneObject? loreContentObject;
    public SceneObject? loreContentContainer;
    public ButtonVisual? buttonVisual;
    public ServerLocaliseText? quoteText;
    public ServerLocaliseText? descriptionText;
    public LocaliseText? lockedLocText;
    public LocaliseText? chapterText;
    public LocalisedString? lockedLocString;
    public LocalisedString? chapterString;

    /// <summary>Celebrates a chapter that the player has just opened.</summary>
    public TimelinePlayer? openingDirector;

    /// <summary>
    /// Set by Unlock and cleared by the next model change, whatever its status, so a chapter that
    /// was already claimed when first shown is not celebrated.
    /// </summary>
    bool isOpening;

    public static IReadOnlyDictionary<string, LoreContentModel> StaticTestData =>
        new Dictionary<string, LoreContentModel>
        {
            ["Example"] = new()
            {
                Quote = "This is an example quote.",
                Content = "This is an example content.",
                Level = 1,
                Status = LoreStatusType.Claimed,
            },
        };

    protected override void OnStart() => unlockButton?.Clicked.Subscribe(_ => Unlock()).AddTo(this);

    protected override void OnModelChanged(LoreContentModel model)
    {
        loreContentContainer?.SetActive(model.Status == LoreStatusType.Claimed);
        lockedLocText?.Set(lockedLocString, model.Level);
        chapterText?.Set(chapterString, model.Level);
        ShowText(quoteText, model.Quote);
        ShowText(descriptionText, model.Content);

        var claimable = model.Status == LoreStatusType.Claimable;
        unlockButton?.Interactable = claimable;
        if (claimable)
            buttonVisual?.TweenButtonActive();
        else
            buttonVisual?.SetButtonInactive();

        ShowState(model, model.Status);
        // The layout is settled before the timeline starts, as the lines above have just switched
        // objects on and off.
        Layout.Flush();
        if (isOpening && model.Status == LoreStatusType.Claimed)
            openingDirector?.Play();
        isOpening = false;
    }

    static void ShowText(ServerLocaliseText? text, string? key)
    {
        text?.SetKey(key);
        text?.SetActive(!string.IsNullOrEmpty(key));
    }

    void Unlock()
    {
        if (Model is not { } model)
            return;

        // The flags and the blank state come before the callback: if it brings a new model at
        // once, OnModelChanged must find isOpening set, and a ShowState after it would hide what
        // that model had shown.
        model.IsNewlyUnlocked = isOpening = true;
        ShowState(model, status: null);
        model.OnClaimPressed?.Invoke();
    }

    /// <summary>Without a status, as while a claim is under way, neither the cover nor the lore shows.</summary>
    void ShowState(LoreContentModel model, LoreStatusType? status)
    {
        // Null matches neither status, so covered and the comparisons below are all false. A
        // locked chapter keeps its button visible, though only a claimable one makes it pressable.
        var covered = status is LoreStatusType.Locked or LoreStatusType.Claimable;
        unlockButton?.SetActive(covered);
        lockedOverlay?.SetActive(covered);
        lockedTextObject?.SetActive(status == LoreStatusType.Locked);
        claimableTextObject?.SetActive(status == LoreStatusType.Claimable);
        loreContentObject?.SetActive(status == LoreStatusType.Claimed && !string.IsNullOrEmpty(model.Content));
        quoteContentObject?.SetActive(status == LoreStatusType.Claimed && !string.IsNullOrEmpty(model.Quote));
    }
}
