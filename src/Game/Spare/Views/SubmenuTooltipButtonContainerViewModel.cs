namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of submenu entries.</summary>
public sealed class SubmenuTooltipButtonContainerModel : BaseContainerModel<SubmenuTooltipButtonModel>
{
    public SubmenuTooltipButtonContainerModel() { }

    /// <summary>Puts a divider under every entry but the last.</summary>
    public SubmenuTooltipButtonContainerModel(List<SubmenuTooltipButtonModel> models)
    {
        foreach (var (index, model) in models.Index())
            model.ShowDivider = index < models.Count - 1;
        Models = models;
    }
}

/// <summary>Shows a list of submenu entries.</summary>
public sealed class SubmenuTooltipButtonContainerViewModel
    : BaseContainerViewModel<
        SubmenuTooltipButtonViewModel,
        SubmenuTooltipButtonContainerModel,
        SubmenuTooltipButtonModel
    >;
