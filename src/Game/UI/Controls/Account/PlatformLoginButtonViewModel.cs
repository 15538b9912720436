namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A sign-in button in its platform's colours.</summary>
public sealed class PlatformLoginButtonViewModel : ViewModel<PlatformLoginButtonModel>
{
    public Button? button;
    public Image? backgroundImage;
    public Image? logoImage;
    public LocaliseText? nameLocText;
    public Label? nameText;
    public SceneObject? connectedContainer;

    [Inject]
    IErrorService errorService = null!;

    protected override void OnStart()
    {
        // The platform has answered, so the failures to look up a host are out of date.
        if (errorService.DoesNameResolutionFailureErrorsExist())
            errorService.DismissAllNameResolutionErrors(includingCurrent: true);

        Forward(button, model => model.OnPressed);
    }

    protected override void OnModelChanged(PlatformLoginButtonModel model)
    {
        backgroundImage?.Colour = model.BackgroundColour;
        logoImage?.Sprite = model.LogoSprite;
        logoImage?.SetActive(model.LogoSprite is not null);
        nameLocText?.Set(model.NameLocString);
        nameText?.Colour = model.TextColour;
        connectedContainer?.SetActive(model.Connected);
        button?.Interactable = model.Interactable;
    }
}
