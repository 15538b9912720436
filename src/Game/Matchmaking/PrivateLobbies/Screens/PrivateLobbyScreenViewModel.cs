/*
 * Shows the choice held in a PrivateLobbyScreenModel and reports presses and typed text through
 * the callbacks in that model. Nothing here changes the choice itself: the callbacks' owner has to
 * supply a model with the new state. Transition plays the tweens when visibility changes, while
 * OnModelChanged snaps them to their end. Both draw through UpdateLayout.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.PrivateLobbies.Screens;

/// <summary>The choice between creating a private lobby and joining one by its code.</summary>
public sealed class PrivateLobbyScreenModel(bool show)
{
    public bool Show { get; set; } = show;
    public bool IsJoining { get; set; }
    public string LobbyCode { get; set; } = "";
    public bool CodeIsValid { get; set; }
    public Action? OnCreateLobbyPressed { get; set; }
    public Action? OnJoinLobbyPressed { get; set; }
    public Action<string>? OnLobbyCodeChanged { get; set; }

    /// <summary>
    /// Derived from IsJoining, so exactly one of the two holds. Setting this to false selects
    /// joining.
    /// </summary>
    public bool IsCreating
    {
        get => !IsJoining;
        set => IsJoining = !value;
    }
}

/// <summary>The panel that collects that choice. The location screen acts on it.</summary>
public sealed class PrivateLobbyScreenViewModel : AnimatedViewModel<PrivateLobbyScreenModel>
{
    public CanvasGroup? canvasGroup;
    public Button? createLobbyButton;
    public Button? joinLobbyButton;
    public Colour buttonSelectedColour = new(0, 1, 0, 1);
    public Colour buttonUnselectedColour = Colour.White;
    public InputField? codeInputField;
    public List<SceneObject> codeInvalid = [];
    public LocaliseText? instructionLocText;
    public List<BaseTween> enterTweens = [];
    public LocalisedString? createInstructionLocString;
    public LocalisedString? joinInstructionLocString;

    protected override async Task Transition(PrivateLobbyScreenModel newModel)
    {
        UpdateLayout(newModel);
        // Worked out before StoreModel, while Model is still the previous one. Without a previous
        // model the object's own active state counts: an active panel told to show plays no
        // tweens.
        var changes = newModel.Show != (Model?.Show ?? SceneObject.ActiveSelf);
        StoreModel(newModel);
        if (!changes)
            return;

        // The object is active while the tweens run, even when they hide it. Afterwards the
        // current Model decides, not newModel, so a panel asked to show again during the wait
        // stays active.
        this.SetActive(true);
        await Wait.All(enterTweens.Select(tween => tween.SetState(newModel.Show)));
        this.SetActive(Model?.Show == true);
    }

    protected override void OnStart()
    {
        Forward(createLobbyButton, model => model.OnCreateLobbyPressed);
        Forward(joinLobbyButton, model => model.OnJoinLobbyPressed);
        // Model is read at each change, so the text goes to the callback of the model in force at
        // that moment.
        codeInputField?.Changed.Subscribe(code => Model?.OnLobbyCodeChanged?.Invoke(code)).AddTo(this);
    }

    protected override void OnModelChanged(PrivateLobbyScreenModel model)
    {
        UpdateLayout(model);
        this.SetActive(model.Show);
        enterTweens.ForEach(tween => tween.Snap(model.Show));
    }

    void UpdateLayout(PrivateLobbyScreenModel model)
    {
        canvasGroup?.Interactable = model.Show;
        canvasGroup?.BlocksRaycasts = model.Show;
        codeInputField?.SetActive(model.IsJoining);
        ShowChoice(createLobbyButton, model.IsCreating);
        ShowChoice(joinLobbyButton, model.IsJoining);
        instructionLocText?.Set(model.IsJoining ? joinInstructionLocString : createInstructionLocString);
        // An empty field is not reported as wrong: "" shows no notice, while "AB" with CodeIsValid
        // false does.
        codeInvalid.ForEach(notice => notice.SetActive(model.LobbyCode.Length > 0 && !model.CodeIsValid));
    }

    void ShowChoice(Button? button, bool chosen)
    {
        // The chosen button cannot be pressed again. Only the other option stays open.
        button?.Interactable = !chosen;
        button?.TargetGraphic?.Colour = chosen ? buttonSelectedColour : buttonUnselectedColour;
    }
}
