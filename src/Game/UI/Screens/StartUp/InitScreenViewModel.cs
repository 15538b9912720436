/*
 * Spreads one start-up model over the parts of the start screen, in a single pass on each model
 * change. The model's properties can be set only at creation, so a new state arrives as a new
 * model. The popup buttons and the account choice have models of their own, which are passed on
 * from here.
 */
using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>How far the start-up has come, and what it needs from the player.</summary>
public sealed class InitScreenModel
{
    public LocalisedString? StatusText { get; init; }
    public bool AccountRequired { get; init; }
    public AccountRetrievalModel? AccountRetrievalModel { get; init; }
    public LoginStatusScreenModel? LoginStatusModel { get; init; }
    public bool DisableInput { get; init; }
    public bool ShowLoginInProgressPopup { get; init; }
    public bool ShowLoginFailedPopup { get; init; }
    public bool ShowSpinner { get; init; }
}

/// <summary>The start screen: a status line, the choice of how to sign in, and the two popups of signing in.</summary>
public sealed class InitScreenViewModel : ViewModel<InitScreenModel>
{
    public CanvasGroup? canvasGroup;
    public LocaliseText? statusLocText;
    public AccountRetrievalViewModel? accountRetrieval;
    public LoginStatusScreenViewModel? loginStatus;
    public SceneObject? spinner;
    public SceneObject? loggingInPopup;
    public SceneObject? loginFailedPopup;

    protected override void OnModelChanged(InitScreenModel model)
    {
        var (inProgress, failed) = (model.ShowLoginInProgressPopup, model.ShowLoginFailedPopup);
        spinner?.SetActive(model.ShowSpinner);
        // Each popup needs its own flag set and the other clear, so the two are never switched on
        // together.
        loggingInPopup?.SetActive(inProgress && !failed);
        loginFailedPopup?.SetActive(failed && !inProgress);
        canvasGroup?.Interactable = !model.DisableInput;
        loginStatus?.Model = model.LoginStatusModel;
        // Both a null text and an empty one hide the status line.
        statusLocText?.SetActive(model.StatusText is { IsEmpty: false });
        statusLocText?.Set(model.StatusText);

        var offersChoice = model.AccountRequired && !(inProgress && failed);
        accountRetrieval.DoTweenSetActive(offersChoice).Forget();
        // Handed over only while the choice is offered, so the panel keeps its last content while
        // it is being hidden.
        if (offersChoice)
            accountRetrieval?.Model = model.AccountRetrievalModel;
    }
}
