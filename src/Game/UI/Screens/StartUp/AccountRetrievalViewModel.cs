using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The ways in which a player without an account on this device can get one.</summary>
public sealed class AccountRetrievalModel
{
    public bool ShowPlatformLogins { get; init; }
    public PlatformLoginButtonContainerModel? PlatformLoginButtonContainerModel { get; init; }
    public Action? OnNewPlayerPressed { get; init; }
    public bool IsCreatingNewAccount { get; set; }
}

/// <summary>The choice between a platform's sign-in and a new account.</summary>
public sealed class AccountRetrievalViewModel : ViewModel<AccountRetrievalModel>
{
    public SceneObject? platformLoginContainer;
    public PlatformLoginButtonContainerViewModel? platformLoginButtons;
    public Button? newPlayerButton;

    protected override void OnStart() =>
        newPlayerButton
            ?.Clicked.Subscribe(_ =>
            {
                Model?.OnNewPlayerPressed?.Invoke();
                Model?.IsCreatingNewAccount = true;
            })
            .AddTo(this);

    protected override void OnModelChanged(AccountRetrievalModel model)
    {
        platformLoginContainer?.SetActive(model.ShowPlatformLogins);
        platformLoginButtons?.Model = model.PlatformLoginButtonContainerModel;
    }
}
