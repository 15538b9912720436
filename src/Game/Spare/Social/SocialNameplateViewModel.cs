/*
 * Draws another player's nameplate with a notification mark and an online status, and reacts to
 * presses. A model change refreshes the visible parts; a press first opens or toggles the submenu,
 * if the model asks for one, and then runs the model's own action. The submenu's view model is
 * kept between presses, and its presence decides which of the two happens.
 */
using Nakama;
using QuillmoorGames.Velk.Game.UI.Tooltips;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Another player, and what pressing their nameplate does.</summary>
public sealed class SocialNameplateModel
{
    public SocialNameplateModel() { }

    public SocialNameplateModel(IApiUser user) => (NameplateModel, Online) = (new(user, showRank: true), user.Online);

    public NameplateModel? NameplateModel { get; init; }
    public bool HasNotification { get; init; }
    public bool Online { get; init; }
    public SubmenuTooltipModel? SubmenuTooltipModel { get; init; }
    public bool OpenSubmenuOnPressed { get; init; }
    public Action? OnPressed { get; init; }
}

/// <summary>A nameplate that says whether its player is online, and can open a menu.</summary>
public sealed class SocialNameplateViewModel : ViewModel<SocialNameplateModel>
{
    public Button? button;
    public NameplateViewModel? nameplateViewModel;
    public SceneObject? notificationIndicator;
    public LocaliseText? statusLocText;
    public LocalisedString? onlineLocString;
    public LocalisedString? offlineLocString;
    public Colour onlineColour = new(0, 1, 1, 1);
    public Colour offlineColour = new(0.5f, 0.5f, 0.5f, 1);

    [Inject]
    ITooltipService tooltipService = null!;

    /// <summary>
    /// Null until the first press that opens a menu; kept from then on, even when the model
    /// changes.
    /// </summary>
    SubmenuTooltipViewModel? submenu;

    protected override void OnStart() => button?.Clicked.Subscribe(_ => Press()).AddTo(this);

    protected override void OnModelChanged(SocialNameplateModel model)
    {
        nameplateViewModel?.Model = model.NameplateModel;
        notificationIndicator?.SetActive(model.HasNotification);
        statusLocText?.Set(model.Online ? onlineLocString : offlineLocString);
        statusLocText?.TextComponent?.Colour = model.Online ? onlineColour : offlineColour;
    }

    void Press()
    {
        // Needs both the flag and a menu model; otherwise the press goes straight to OnPressed.
        if (Model is { OpenSubmenuOnPressed: true, SubmenuTooltipModel: { } menu })
        {
            // The flags must be chosen before the submenu field is filled below, because null
            // marks the first press. That press sets Show to true and SwitchShow to false; later
            // ones set Show to null and SwitchShow to true.
            menu.Source = RectTransform;
            (menu.Show, menu.SwitchShow) = submenu is null ? (true, false) : ((bool?)null, true);
            submenu ??= tooltipService.GetTooltip<SubmenuTooltipViewModel>();
            submenu.Model = menu;
        }

        // Runs whether or not a menu was opened, so a model may use both.
        Model?.OnPressed?.Invoke();
    }
}
